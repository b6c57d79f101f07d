#pragma once

#include "cues/CueAvailabilityManager.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "ui/widgets/UIElementPool.h"

class Label;
class UISprite;
class UIStyledItem;

// A cue of which cards are sold today.
class PurchasableCueContainerItem : public Component {
public:
    Ref<UISprite> cueSprite, priceIcon;
    Ref<Label> nameLabel, rarityLabel, priceLabel;
    Ref<UIStyledItem> glow;
    FIELDS(PurchasableCueContainerItem, Component, cueSprite, priceIcon, nameLabel, rarityLabel, priceLabel,
           glow)

    void Init(const TimeLimitedCue& place);
    void ListOperations(OperationList& list) override;
    void OnClick(); // to where they are sold

private:
    const PoolCueDefinition* cue = nullptr;
};

// The shop of the day in one line. It hides while there is nothing to sell.
class AvailableCuesContainer : public Component {
public:
    enum class ShowType { AllAvailable, OnlyEpic };
    friend ENUM_NAMES(ShowType, AllAvailable, OnlyEpic);

    ShowType type = ShowType::AllAvailable;
    UIElementPool cardsPool;
    Ref<Label> timeLabel;
    Ref<SceneObject> line;
    FIELDS(AvailableCuesContainer, Component, type, cardsPool, timeLabel, line)

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;
    void OnAvailabilityStatus(const CueAvailabilityManager::AvailableCuesStatus& status);

    float secondsLeft = 0;
};
