#pragma once

#include "engine/core/Completion.h"
#include "engine/core/Component.h"
#include "engine/core/PerGame.h"
#include "engine/data/Fields.h"
#include "foundation/localisation/L10NString.h"

#include <optional>

class Label;
class UIAnimationElement;
class UISprite;

// The coach says something, over a darkened screen.
class TrainerDialogLayer : public Component {
public:
    using OnDialogComplete = std::function<void(bool)>;
    static TrainerDialogLayer* instance();

    // Without a darkness of its own it is as dark as content made it.
    void ShowOk(const L10NString& title, const L10NString& text, const L10NString& ok,
                OnDialogComplete onCompleteDialog, std::optional<float> bgAlpha = {});
    void ShowOk(const L10NString& text, const L10NString& ok, OnDialogComplete onCompleteDialog);
    void OnOk(); // whoever gets the answer pops it; without anybody it goes by itself

    Ref<Label> textLabel, okLabel, titleLabel;
    Ref<SceneObject> dialogSceneObject;
    Ref<UISprite> background;
    Ref<UIAnimationElement> inAnimation;

    void ListOperations(OperationList& list) override;
    FIELDS(TrainerDialogLayer, Component, textLabel, okLabel, titleLabel, dialogSceneObject, background,
           inAnimation)

private:
    static inline PerGame<Ref<TrainerDialogLayer>> current;
    void OnCreated() override;

    Completion<bool> onDialogComplete;
    float backgroundAlpha = 1;
};

// A short message that fades in, stays for a moment and hides itself.
class MessageDisplay : public Component {
public:
    Ref<Label> label;
    Ref<UISprite> bck;

    Routine DoShowMessage(); // the text is the label's own

    FIELDS(MessageDisplay, Component, label, bck)
};
