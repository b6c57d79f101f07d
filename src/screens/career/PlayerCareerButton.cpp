#include "screens/career/PlayerCareerButton.h"

#include "career/PlayerCareerStages.h"
#include "cues/PoolCueConfig.h"
#include "engine/core/Operations.h"
#include "foundation/analytics/Analytics.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruUrlLink.h"
#include "screens/career/CareerLine.h"
#include "screens/career/LevelDialog.h"
#include "screens/career/PracticePlayerLayer.h"
#include "screens/cues/CueCards.h"
#include "screens/menus/AvatarDisplay.h"
#include "social/FriendProfilesManager.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(PlayerCareerButton)

using Stage = PoolGameParams::StageType;

void PlayerCareerButton::ListOperations(OperationList& list) {
    list.Add("OnClick", &PlayerCareerButton::OnClick);
}

void PlayerCareerButton::Init(std::shared_ptr<StageDefinition> newStage, int newIndex,
                              OnStagePressedDelegate newOnComplete, const PoolCueDefinition* usedCue) {
    stage = std::move(newStage);
    index = newIndex;
    onComplete = std::move(newOnComplete);
    StopRoutines();
    UITools::StopAnimations(inAnimation, newInAnimation);
    UITools::ChangeText(indexLabel, stage->isOptional ? std::string(1, static_cast<char>('A' + stage->index))
                                                      : std::to_string(index + 1));
    // Eight colours, as the balls have them, come round in every group.
    UITools::ChangeSprite(ball, "stage-ball-" + std::to_string(stage->index % 8 + 1));

    if (!usedCue) usedCue = PoolCueConfig::instance()->GetUsedCue();
    const auto& score = ConfigBase::instance()->isCollectingWithStarsEnabled() && usedCue
                            ? stage->StageScoreForCue(*usedCue)
                            : stage->stageScore();
    ShowActive(stage->isActive());
    UITools::SetActive(starsContainer, stage->isActive() && stage->isPassed());
    UITools::SetActive(markerSprite, stage->isCurrent() && stage->isActive());
    UITools::SetActive(box, stage->gameParams.isGettingLootWhenPassed && stage->stageScore().boxesWon == 0);
    SetStarCount(score.stars2, score.stars);
    ShowCueToWin();
    ShowFriends();
}

void PlayerCareerButton::ShowCueToWin() {
    const PoolCueConfig& cues = *PoolCueConfig::instance();
    const auto& goals = stage->stageChallenges();
    const auto goal = std::ranges::find_if(
        goals, [&](const auto& each) { return each.isCardRewardType() && cues.GetCueForName(each.cueName); });
    UITools::SetActive(Ref<Component>(cueCard.Get()), stage->isActive() && goal != goals.end());
    if (goal != goals.end() && cueCard)
        cueCard->Init(*cues.GetCueForName(goal->cueName), goal->isCompleted());
}

void PlayerCareerButton::ShowFriends() {
    const auto last = static_cast<int>(PlayerCareerStages::instance()->stages.size()) - 1;
    const FriendProfilesManager::FriendProfile* first = nullptr;
    int count = 0;
    for (const auto& other : FriendProfilesManager::instance()->friendsProfiles())
        if (!stage->isOptional && std::min(other.maxStageReached(), last) == stage->index && ++count == 1)
            first = &other;
    UITools::SetActive(friendDisplay, first != nullptr);
    if (first && friendDisplay) friendDisplay->ShowUrlOrSprite(first->pictureUrl, "portrait-friend");
    UITools::ChangeText(friendCountLabel, count > 1 ? "+" + std::to_string(count - 1) : "");
}

void PlayerCareerButton::ShowActive(bool isActive) {
    UITools::SetActive(activeParts, isActive);
    UITools::SetActive(notActiveParts, !isActive);
    UITools::ChangeStyle(Ref<Widget>(indexLabel.Get()), isActive ? "Text.OnBall" : "Text.Disabled");
}

void PlayerCareerButton::SetLocked() {
    ShowActive(false);
    UITools::SetActive(starsContainer, false);
    UITools::SetActive(markerSprite, false);
}

void PlayerCareerButton::SetSelected(bool isSelected) { UITools::SetActive(selection, isSelected); }

void PlayerCareerButton::SetStarCount(int eliteCount, int count) {
    for (int i = 0; i < static_cast<int>(stars.size()); i++)
        UITools::ChangeStyle(stars[static_cast<size_t>(i)], i < eliteCount ? "Star.Active.Elite"
                                                            : i < count    ? "Star.Active"
                                                                           : "Star.LeadNotActive");
}

Routine PlayerCareerButton::AnimateShowStarsIncrease(int prevStars, int newStars,
                                                     OnAnimateStarsDelegate onStarAnimatedIn) {
    UITools::SetActive(starsContainer, true);
    SetStarCount(0, prevStars);
    const int end = std::min(newStars, static_cast<int>(stars.size()));
    for (int i = prevStars; i < end; i++) {
        const Ref<UIStyledItem> star = stars[static_cast<size_t>(i)];
        Widget* widget = star ? star->Owner().Get<Widget>() : nullptr;
        if (!widget) continue;
        UITools::ChangeStyle(star, "Star.Active");
        if (onStarAnimatedIn) onStarAnimatedIn(*widget, i - prevStars, newStars - prevStars);
        Start(UIAnimTools::DoFadeFromTo(widget, 0.1f, 1, starsScaleDuration));
        co_await UIAnimTools::DoScaleFromTo(widget, {topStarsScale, topStarsScale, 1}, {1, 1, 1},
                                            starsScaleDuration);
        co_await UIAnimTools::DoWaitRealTime(delayBetweenStarsDuration);
    }
}

Routine PlayerCareerButton::PlayInAnimationAndWait() {
    UITools::StopAnimations(inAnimation, newInAnimation);
    if (inAnimation) co_await inAnimation->PlayAndWaitTillOver();
}

Routine PlayerCareerButton::PlayNewInAnimationAndWait() {
    UITools::StopAnimations(inAnimation, newInAnimation);
    if (newInAnimation) co_await newInAnimation->PlayAndWaitTillOver();
}

void PlayerCareerButton::OnClick() {
    if (!stage) return;
    const auto pop = [](auto&&...) { NavigationManager::instance()->Pop(); };
    if (stage->type() == Stage::OpenLink) {
        KoruUrlLink(stage->gameParams.linkParams.openLinkUrl).Open();
        Analytics::OpenLinkEvent(stage->gameParams.linkParams.openLinkUrl).Send();
    } else if (stage->isActive()) {
        if (!stage->hasEnoughTeamMembersToPlay())
            AskForTeam();
        else if (stage->type() == Stage::Practice)
            PracticePlayerLayer::Show(stage);
        else if (stage->type() == Stage::AIChallenge && !useCareerDetailsScreen)
            LevelDialog::Show(stage);
        else if (onComplete)
            onComplete(stage);
    } else if (stage->isOptional) {
        const StageDefinition* before = stage->prevStage.stage;
        BrisaDialog::instance()->ShowOk(
            L10N("play to unlock").ToTitle(),
            Loc::Format("Pass stage {0} to unlock!", (before ? before->index : 0) + 1), L10N("ok"), pop);
    }
}

void PlayerCareerButton::AskForTeam() {
    BrisaDialog::instance()->ShowOk(
        L10N("Get Team Mates!"),
        Loc::Format("You need at least {0} to play this stage!", stage->minMyTeamMembers), L10N("ok"),
        [](auto&&...) { NavigationManager::instance()->Pop(); });
}
