#include "screens/career/PlayerCareerButton.h"

#include "career/PlayerCareerStages.h"
#include "cues/PoolCueConfig.h"
#include "economy/LockCondition.h"
#include "engine/core/Operations.h"
#include "foundation/analytics/Analytics.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruUrlLink.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/career/CareerLine.h"
#include "screens/career/LevelDialog.h"
#include "screens/career/PracticePlayerLayer.h"
#include "screens/cues/CueAction.h"
#include "screens/cues/CueCards.h"
#include "screens/cues/CueShopScrollingScreen.h"
#include "screens/goods/Purse.h"
#include "screens/social/SocialLogin.h"
#include "social/FriendProfilesManager.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/TrainerDialogLayer.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UIRemoteImage.h"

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
    Loc::ChangeText(nameLabel, stage->L10NStageName());
    // Eight colours, as the balls have them, come round in every group.
    UITools::ChangeSprite(ball, "stage-ball-" + std::to_string(stage->index % 8 + 1));

    if (!usedCue) usedCue = PoolCueConfig::instance()->GetUsedCue();
    const auto& score = ConfigBase::instance()->isCollectingWithStarsEnabled() && usedCue
                            ? stage->StageScoreForCue(*usedCue)
                            : stage->stageScore();
    ShowActive(stage->isActive());
    UITools::SetActive(starsContainer, stage->isActive() && stage->isPassed());
    UITools::SetActive(markerSprite, stage->isCurrent() && stage->isActive());
    const BoxDescriptor* prize = stage->BoxForPassing();
    UITools::SetActive(box, prize);
    if (prize) UITools::ChangeSprite(boxPicture, prize->spriteName);
    SetStarCount(score.stars2, score.stars);
    ShowCueToWin();
    ShowAsLink();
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

// A way out of the career says where it leads instead of its number.
void PlayerCareerButton::ShowAsLink() {
    const bool isLink = stage->type() == Stage::OpenLink, isRoom = stage->type() == Stage::MultiplayerRoom;
    const auto& link = stage->gameParams.linkParams;
    UITools::SetActive(linkLabel, isLink || isRoom);
    UITools::SetActive(indexLabel, !isLink && !isRoom);
    UITools::SetActive(Ref<Component>(displayImage.Get()), isRoom || (isLink && !link.isRemoteImage));
    UITools::SetActive(Ref<Component>(remoteDisplayImage.Get()), isLink && link.isRemoteImage);
    if (isRoom) {
        const auto& name = LockFacts::Provided().roomName;
        Loc::ChangeText(linkLabel, name ? name(stage->gameParams.roomType) : stage->L10NStageName());
    } else if (isLink) {
        Loc::ChangeText(linkLabel, L10N(link.displayText));
        if (!link.imageStyle.empty()) UITools::ChangeStyle(displayImage, link.imageStyle);
        if (remoteDisplayImage && link.isRemoteImage) remoteDisplayImage->Init(link.remoteImageUrl);
    }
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
        return Analytics::OpenLinkEvent(stage->gameParams.linkParams.openLinkUrl).Send();
    }
    const PoolCueDefinition* cue = PoolCueConfig::instance()->GetUsedCue();
    if (ConfigBase::instance()->gameName == ConfigBase::KoruGameName::Quillon && cue &&
        !cue->canBeUsedSinglePlayer())
        return ShowChangeCueDialogInteractive(*cue);
    if (stage->isActive()) {
        if (!stage->hasEnoughTeamMembersToPlay())
            AskForTeam();
        else if (stage->type() == Stage::MultiplayerRoom)
            NavigationManager::instance()->GoToOrPush(
                NavigationManager::instance()->GetObject("StartingMultiplayerRoomSelectNewScenePoolVersion"));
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
    const auto count = static_cast<int>(FriendProfilesManager::instance()->friendsProfiles().size());
    const L10NString text =
        KoruPlayerSettings::instance()->Model().hasLoggedIntoFacebook
            ? Loc::Format(
                  "{0} {1}",
                  Loc::Format("You need at least {0} to play this stage!", stage->minMyTeamMembers),
                  Loc::Format(Loc::StrPlural("You currently have {0} team mate! Grow your team?", count,
                                             "You currently have {0} team mates! Grow your team?"),
                              count))
            : L10N("You need team mates to unlock this event! Create a team?");
    BrisaDialog::instance()->ShowYesNo(L10N("Get Team Mates!"), text, L10N("my team").ToTitle(),
                                       L10N("later").ToTitle(), [](bool isYes) {
                                           NavigationManager::instance()->Pop();
                                           if (isYes) SocialLogin::OpenFriends();
                                       });
}

// The cue in his hands can't be played now: pay for what it needs, or choose another one.
void PlayerCareerButton::ShowChangeCueDialogInteractive(const PoolCueDefinition& cue) {
    using Page = CueShopScrollingScreen::CuesPool;
    const auto goToShop = [&cue] { CueShopScrollingScreen::Open(Page::Owned, &cue); };
    if (!cue.isOwned() && !cue.isBorrowed())
        return TrainerDialogLayer::instance()->ShowOk(
            Loc::Format("You have not unlocked the {0} yet! Select another cue!", cue.L10NCueName()),
            L10N("ok").ToTitle(), [](auto&&...) {
                NavigationManager::instance()->Pop();
                CueShopScrollingScreen::Open(Page::Owned, nullptr);
            });
    struct Question {
        const char *header, *text, *yes;
    };
    const Question question =
        cue.isBroken()
            ? Question{"broken cue", "Your cue is broken! Select another cue or fix it now!", "fix now {0}"}
        : !cue.hasArrived()
            ? Question{"importing cue", "Your cue is arriving! Select another cue or finish importing  now!",
                       "import now {0}"}
            : Question{"upgrading cue", "Your cue is upgrading! Select another cue or upgrade it now!",
                       "upgrade now {0}"};
    const auto action = cue.isBroken() ? RepairNow(cue) : NextCueAction(cue, "PlayerCareer");
    if (!action) return goToShop();
    BrisaDialog::instance()->ShowYesNo(L10N(question.header).ToTitle(), L10N(question.text),
                                       Loc::Format(question.yes, action->cost.ToPriceString()).ToTitle(),
                                       L10N("go to shop").ToSentence(), [goToShop, action](bool isYes) {
                                           NavigationManager::instance()->Pop();
                                           if (!isYes) return goToShop();
                                           if (!action->pay()) ShowShopFor(action->cost);
                                       });
}
