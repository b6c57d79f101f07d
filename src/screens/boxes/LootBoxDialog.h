#pragma once

#include "screens/boxes/ChestDescription.h"
#include "ui/navigation/UILayer.h"

class Label;
class UISprite;

// A box that does not open yet: what is in it, how long it takes, and what it costs to open it now.
class LootBoxDialog : public UILayer {
public:
    Ref<Label> boxNameLabel, seasonLabel, timeLabel, explanationLabel, startLabel, priceLabel;
    Ref<Label> cardCountLabel, rareCountLabel, epicCountLabel;
    Ref<UISprite> boxSprite;
    Ref<SceneObject> rareContainer, epicContainer, timeLeftContainer, buttons, startButton, openNowButton;
    FIELDS(LootBoxDialog, UILayer, boxNameLabel, seasonLabel, timeLabel, explanationLabel, startLabel,
           priceLabel, cardCountLabel, rareCountLabel, epicCountLabel, boxSprite, rareContainer,
           epicContainer, timeLeftContainer, buttons, startButton, openNowButton)

    static void Show(std::shared_ptr<ChestDescriptionBase> description);
    void ListOperations(OperationList& list) override;
    void OnStartOpening();
    void OnWantsToPurchase();
    void OnClose();

private:
    void Init();
    void Refresh();
    void OnFrame(float seconds) override;
    bool OpenNow(); // false without the money
    std::shared_ptr<ChestDescriptionBase> chest;
};
