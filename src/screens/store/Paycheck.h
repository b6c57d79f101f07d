#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "ui/navigation/UILayer.h"

class Label;
class SpriteEmitter;

// The gift that waits every few hours, for whoever looks for a room to play in. It is there when the gift is.
class DayJobFreeCoinsButton : public Component {
public:
    Ref<SceneObject> button;
    Ref<Label> coinText;
    FIELDS(DayJobFreeCoinsButton, Component, button, coinText)

    void ListOperations(OperationList& list) override;
    void OpenPaycheck();

private:
    void OnEnabled() override;
    void OnFrame(float) override;
};

// Hands it out, once.
class PaycheckScreen : public UILayer {
public:
    Ref<Label> amountLabel;
    Ref<SceneObject> collectButton;
    Ref<SpriteEmitter> money;
    FIELDS(PaycheckScreen, UILayer, amountLabel, collectButton, money)

    static void Show();
    void ListOperations(OperationList& list) override;
    void Callback_OnCollect();

private:
    void OnEnabled() override;
    Routine AnimateMoney();
};
