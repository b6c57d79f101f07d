#pragma once

#include "cues/CueProperty.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "ui/widgets/UIElementPool.h"

#include <functional>

class ChalkDefinition;
struct DisplayPropertiesForParam;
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
    Ref<SceneObject> upgradeMark, lockMark, chosenMark, usedMark, newMark;
    FIELDS(InteractiveCueCard, Component, cueSprite, cardsFill, nameLabel, rarityLabel, levelLabel,
           cardsLabel, glow, upgradeMark, lockMark, chosenMark, usedMark, newMark)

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

// One stat of a cue: what chalk and training add, in green what its next level does, and a mark where another
// cue stands.
class CueStatLine : public Component {
public:
    Ref<Label> nameLabel, valueLabel, addedLabel;
    Ref<UISprite> fill, bonusFill, nextFill, mark;
    FIELDS(CueStatLine, Component, nameLabel, valueLabel, addedLabel, fill, bonusFill, nextFill, mark)

    void Init(const PoolCueDefinition& cue, CuProperty property, bool showsNext, const ChalkDefinition* chalk,
              const PoolCueDefinition* other);
    // On its way from one level to another; `part` from 0 to 1.
    void ShowBetween(const DisplayPropertiesForParam& from, const DisplayPropertiesForParam& to, float part);
};

// All stats of a cue.
class CueStats : public Component {
public:
    UIElementPool lines;
    FIELDS(CueStats, Component, lines)

    void SetCue(const PoolCueDefinition& cue, bool showsNext, const ChalkDefinition* chalk = nullptr,
                const PoolCueDefinition* other = nullptr);
};
