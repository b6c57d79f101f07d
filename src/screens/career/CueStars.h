#pragma once

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/data/Fields.h"
#include "screens/career/ResultPart.h"
#include "ui/widgets/UIElementPool.h"

#include <deque>
#include <functional>

class Label;
class PoolCueDefinition;
class SwitchCueOnCueDetails;
class UISprite;
class Widget;

// A cue that stars improve: how many were won with it, and the cards on the way to its next level. Each new
// star flies into it and counts as one more.
class SelectedCueCard : public Component {
public:
    Ref<UISprite> cueSprite, fillSprite;
    Ref<Label> nameLabel, collectedStarsLabel, collectedCountLabel;
    UIElementPool starPool; // those that fly
    float starDuration = 0.25f, durationForFill = 0.25f;
    FIELDS(SelectedCueCard, Component, cueSprite, fillSprite, nameLabel, collectedStarsLabel,
           collectedCountLabel, starPool, starDuration, durationForFill)

    void Show(const PoolCueDefinition& cue, int starsToCome = 0); // as it was without these
    void AddStarAnim(const Widget& from);                         // the next of them sets off there

private:
    void OnDisabled() override;
    Routine DoFly();
    Routine DoFill(int cardsMissing);
    void ShowCount(int cardsMissing);

    const PoolCueDefinition* cue = nullptr;
    int toCome = 0;
    std::deque<Vector3> waiting; // where they set off
    bool isFlying = false;
};

// On the result of a stage: its new stars improve the cue that won them.
class CueStarsCard : public Component, public ResultPart {
public:
    Ref<SelectedCueCard> card;
    std::vector<Ref<Widget>> stars; // of the result
    float delay = 0.6f;             // seconds; they have to be there
    FIELDS(CueStarsCard, Component, card, stars, delay)

    void Show(const WinScreenParams& result) override;
    void Begin() override;

private:
    Routine DoShow();
    int from = 0, to = 0;
};

// Over the map of the career: all cues in a row. The map shows the stars of the one in the middle, and
// leaving takes it.
class SwitchCueOnCareerLayer : public Component {
public:
    Ref<SwitchCueOnCueDetails> strip;
    Ref<Label> actionLabel;
    FIELDS(SwitchCueOnCareerLayer, Component, strip, actionLabel)

    void Show(std::function<void(const PoolCueDefinition&)> onChanged, std::function<void()> onExit);
    void ListOperations(OperationList& list) override;
    void OnButton_Exit();

private:
    void Choose(const PoolCueDefinition& cue);
    const PoolCueDefinition* chosen = nullptr;
    std::function<void(const PoolCueDefinition&)> onChanged;
    std::function<void()> onExit;
};
