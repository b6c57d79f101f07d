#pragma once

#include "engine/core/Component.h"
#include "engine/core/Curve.h"
#include "engine/data/Fields.h"
#include "foundation/localisation/L10NString.h"
#include "play/display/InGameAchievementsMenu.h"
#include "ui/animation/UIAnimationElement.h"
#include "ui/widgets/UIElementPool.h"

class UISprite;
class Widget;

// One goal with its bar.
class InGameAchievementItem : public Component {
public:
    struct StageChallengeState {
        float fill = 0; // from 0 to 1
        L10NString description;
        bool isComplete = false;
        int numberOfCompleted = 0, numberNeeded = 0;
        static StageChallengeState Of(const StageChallenge& goal);
    };

    Ref<Widget> mainContainer;
    Ref<Label> descriptionLabel, completedLabel;
    Ref<UISprite> fillSprite, mark;
    Ref<UIAnimationElement> inAnimation, completedAnimation, hideAnimation;
    float fillDuration = 0.5f;
    FIELDS(InGameAchievementItem, Component, mainContainer, descriptionLabel, completedLabel, fillSprite,
           mark, inAnimation, completedAnimation, hideAnimation, fillDuration)

    void Init(const StageChallengeState& state);
    Routine ShowStateChange(StageChallengeState from, StageChallengeState to, float delay,
                            float showDuration);
};

// The goals of a frame against somebody. After a turn those come up that have moved.
class InGameAchievementsMenu : public Component, public MatchDisplay::InGameAchievementsMenu {
public:
    UIElementPool achievementAnimationListPool;
    float minDisplayDifference = 0.2f;  // a goal that has moved less stays away
    float animationDelayForLine = 0.1f; // seconds from one row to the next
    float animationShowDuration = 1.2f; // seconds that a row stays
    FIELDS(InGameAchievementsMenu, Component, achievementAnimationListPool, minDisplayDifference,
           animationDelayForLine, animationShowDuration)

    void Init(const std::vector<std::shared_ptr<StageChallenge>>& goals) override;
    void UpdateStageChallenges() override;
    int CountNotCompleted() const override;
    void ShowAll() override;
    bool IsShowingAll() const override { return isList; }
    void HideAchievements() override;
    void Hide() override;

private:
    using State = InGameAchievementItem::StageChallengeState;
    struct StageChallengeData {
        std::shared_ptr<StageChallenge> stageChallenge;
        State lastDisplayedState;
        bool wasRecalled = false; // a reached goal comes up once more, after the next turn
    };
    void Show(StageChallengeData& goal, float showDuration);

    std::vector<StageChallengeData> stageChallengesData;
    bool isList = false; // what is shown, and not news
};
