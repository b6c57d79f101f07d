/*
 * Declares a dialog whose public Show calls each take a callback that receives a bool. Its labels
 * and button objects are listed as fields, so content can fill them in, and the private Show takes
 * the button objects that one form uses. There is a single callback member, so a dialog holds at
 * most one answer to report at a time.
 */
#pragma once

#include "engine/core/Component.h"
#include "engine/core/PerGame.h"
#include "engine/data/Fields.h"
#include "foundation/localisation/L10NString.h"

#include <functional>

class Label;

// The dialog with a button for signing in, which also asks players to rate the game.
class UIDialog : public Component {
public:
    using OnDialogComplete = std::function<void(bool)>;
    static UIDialog* instance();

    void ShowYesNo(const L10NString& header, const L10NString& text, const L10NString& yes,
                   const L10NString& no, OnDialogComplete onCompleteDialog);
    void ShowOk(const L10NString& header, const L10NString& text, const L10NString& ok,
                OnDialogComplete onCompleteDialog);
    void ShowSignIn(const L10NString& header, const L10NString& text, const L10NString& no,
                    OnDialogComplete onCompleteDialog);

    void OnOk();     // forgets the callback after the call
    void OnCancel(); // keeps it

    // The default is an empty function, which throws when called, so it has to be tested before
    // the call.
    void ShowRate(OnDialogComplete onCompleteDialog = {});
    void OnRateDone(bool success);

    Ref<Label> yesLabel, noLabel, okLabel, headerLabel, textLabel;
    Ref<SceneObject> yesObject, noObject, okObject, signInObject, dialogSceneObject;

    void ListOperations(OperationList& list) override;
    FIELDS(UIDialog, Component, yesLabel, noLabel, okLabel, headerLabel, textLabel, yesObject, noObject,
           okObject, signInObject, dialogSceneObject)

private:
    static inline PerGame<Ref<UIDialog>> current;
    // The dialog created last in a game takes the place of an earlier one.
    void OnCreated() override { *current = this; }
    void Show(const L10NString& header, const L10NString& text, const std::vector<Ref<SceneObject>>& buttons,
              OnDialogComplete whenDone);

    OnDialogComplete onDialogComplete;
};
