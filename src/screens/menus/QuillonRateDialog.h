#pragma once

#include "ui/navigation/UILayer.h"
#include "ui/style/UIStyledItem.h"
#include "ui/widgets/UIElementPool.h"

class QuillonRateDialog;

class PoolRateStar : public Component {
public:
    Ref<UIStyledItem> styledItem;
    FIELDS(PoolRateStar, Component, styledItem)

    void Init(int index, QuillonRateDialog& screen);
    void SetStyle(bool active);

    void ListOperations(OperationList& list) override;
    void Callback_OnClick();

private:
    int index = 0;
    Ref<QuillonRateDialog> screen;
};

// How many stars the player gives the game.
class QuillonRateDialog : public UILayer {
public:
    UIElementPool stars;
    FIELDS(QuillonRateDialog, UILayer, stars)

    static void Show();
    void OnStarPress(int star); // from 0

    void ListOperations(OperationList& list) override;
    void Callback_OnConfirm();

private:
    void OnEnabled() override;
    int rating = 0;
};

// Opens it a moment after the player has come from one screen to another, when it is time.
class PoolRateCaller : public Component {
public:
    float showDelay = 1; // seconds
    FIELDS(PoolRateCaller, Component, showDelay)

private:
    void OnStarted() override;
    void ShowRateIfAllowed(const SceneObject* hidden, const SceneObject* shown);
    Routine ShowRate();

    Subscription pushing, popping;
    RoutineHandle waiting;
};
