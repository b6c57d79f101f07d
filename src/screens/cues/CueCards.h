#pragma once

#include "cues/CueProperty.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "ui/widgets/UIElementPool.h"

#include <functional>

class Label;
class PoolCueDefinition;
class UISprite;
class UIStyledItem;

// A cue in a list: its look, rarity and level, and the cards on the way to the next.
class InteractiveCueCard : public Component {
public:
    Ref<UISprite> cueSprite, cardsFill;
    Ref<Label> nameLabel, rarityLabel, levelLabel, cardsLabel;
    Ref<UIStyledItem> glow;
    Ref<SceneObject> upgradeMark, lockMark, chosenMark, usedMark;
    FIELDS(InteractiveCueCard, Component, cueSprite, cardsFill, nameLabel, rarityLabel, levelLabel, cardsLabel, glow,
           upgradeMark, lockMark, chosenMark, usedMark)

    using OnCardClicked = std::function<void(const PoolCueDefinition&)>;
    void Init(const PoolCueDefinition& cue, OnCardClicked onClick);
    void Refresh();
    void SetChosen(bool isChosen);
    const PoolCueDefinition* Cue() const { return cue; }

    void ListOperations(OperationList& list) override;
    void OnClick();

private:
    const PoolCueDefinition* cue = nullptr;
    OnCardClicked onClick;
};

// One stat of a cue, and in green what its next level adds.
class CueStatLine : public Component {
public:
    Ref<Label> nameLabel, valueLabel, addedLabel;
    Ref<UISprite> fill, nextFill;
    FIELDS(CueStatLine, Component, nameLabel, valueLabel, addedLabel, fill, nextFill)

    void Init(const PoolCueDefinition& cue, CuProperty property, bool showsNext);
};

// All stats of a cue.
class CueStats : public Component {
public:
    UIElementPool lines;
    FIELDS(CueStats, Component, lines)

    void SetCue(const PoolCueDefinition& cue, bool showsNext);
};
