#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "play/stages/StageChallenge.h"
#include "ui/widgets/UIElementPool.h"

#include <vector>

class Label;
class PoolCueDefinition;
class SpriteEmitter;
class UISprite;
class Widget;

// One goal of a stage: its task, what it gives, and whether it is reached.
class AchievementListItem : public Component {
public:
    Ref<Label> challengeLabel, wonLabel;
    Ref<Label> skillLabel; // what has no picture, in words
    Ref<UISprite> prize;
    Ref<SceneObject> completeParts, notCompleteParts;
    bool dimsCompleted = true;        // as over
    Ref<SpriteEmitter> prizeInFlight; // where goals are being reached
    FIELDS(AchievementListItem, Component, challengeLabel, wonLabel, skillLabel, prize, completeParts,
           notCompleteParts, dimsCompleted, prizeInFlight)

    void Init(const StageChallengeSetup& challenge, int index);
    void SetComplete(bool isCompleted);

    std::string goalName; // whose row it is
};

// All goals of a stage, those that were reached just now first.
class AchievementsList : public Component {
public:
    UIElementPool pool;
    Ref<Label> countLabel, topCountLabel;
    FIELDS(AchievementsList, Component, pool, countLabel, topCountLabel)

    // With a cue, card goals that it cannot reach have no row; they count all the same.
    void Init(const std::vector<StageChallengeSetup>& list,
              const std::vector<StageChallengeSetup>& pasedChallenges, const PoolCueDefinition* usedCue);
    AchievementListItem* GetListItem(const StageChallengeSetup& challenge) const;
};
