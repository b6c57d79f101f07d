#pragma once

#include "display/ChangeWithCardType.h"
#include "ui/animation/UIAnimationElement.h"
#include "ui/layout/UIFlipHorizontalLayout.h"

#include <memory>

class AvatarDisplay;
class DetailedLeaderboardInfo;
class Label;
class MultiplayerProfileData;
class MultiplayerRankDisplay;
class OpponentDetailsButton;
class PoolCueProperties;
class ProfileData;
class SimpleLeadRankDisplay;
class UISprite;
class Widget;

// One player of a versus match: who he is, what he plays with and what he says, and the clock of his turn.
// Cards of results and lobbies are made of it, too.
class PoolVSScoreBoardPlayer : public Component {
public:
    bool initWithLocalPlayerOnEnable = false;
    bool useTrophies = false; // the player's own cups in place of coins
    bool hideLeaderboardRanking = false;
    bool useCoinsBeforeFee = false;
    bool useCoinSymbolInCoins = false;

    Ref<Widget> trophyContainer, coinsContainer, cueLevelContainer, timeLabelContainer;
    Ref<Label> trophyLabel, nameLabel, coinsLabel, cueNameLabel, cueLevelLabel, timeLabel;
    Ref<SimpleLeadRankDisplay> leaderboardRanking;
    Ref<DetailedLeaderboardInfo> weekProgress; // in place of coins, once it is known
    Ref<AvatarDisplay> avatar;
    Ref<OpponentDetailsButton> opponentDetailsButton;
    Ref<MultiplayerRankDisplay> rankDisplay;
    Ref<UISprite> timeFillSprite;
    Ref<UIAnimationElement> timeLabelInAnimation; // at each of the last seconds
    UIStyledItem::StyleSet activeStyle, notActiveStyle;
    Ref<UIAnimationElement> animateToActive, animateFromActive; // the turn comes, and goes
    Ref<UIFlipHorizontalLayout> flipLayout;
    Ref<Widget> belowBoard; // coins and places, where the table lies when it is seen from above
    std::vector<Ref<Widget>> waitingWidgetsToHide;
    UIStyledItem::StyleSet waitingStyle; // while an opponent is looked for
    std::vector<ChangeWithCardType> cardTypeSpecific;

    FIELDS(PoolVSScoreBoardPlayer, Component, initWithLocalPlayerOnEnable, useTrophies,
           hideLeaderboardRanking, useCoinsBeforeFee, useCoinSymbolInCoins, trophyContainer, coinsContainer,
           cueLevelContainer, timeLabelContainer, trophyLabel, nameLabel, coinsLabel, cueNameLabel,
           cueLevelLabel, timeLabel, leaderboardRanking, weekProgress, opponentDetailsButton, avatar,
           rankDisplay, timeFillSprite, timeLabelInAnimation, activeStyle, notActiveStyle, animateToActive,
           animateFromActive, flipLayout, belowBoard, waitingWidgetsToHide, waitingStyle, cardTypeSpecific)

    // Each use begins with one of these, for the card may have served somebody else.
    void Init();
    void Init(SceneObject& place, UIFlipHorizontalLayout::Orientation orientation);

    void SetPlayer(const std::string& name, const PoolCueProperties* cue);
    void ApplyCard(const PoolCueProperties& cue);
    // The place on the leaderboards needs the player's id.
    void SetPlayerProfile(std::shared_ptr<MultiplayerProfileData> profile, bool coinsActive,
                          const std::string& pid, bool showLeaderboardRanking, bool showPlayerStats = false);
    void SetCoins(int64_t coins);
    std::string coinsTemplate() const { return useCoinSymbolInCoins ? "{0} (coins)" : "{0}"; }
    void SetPlayerRelatedItemsActive(bool active);
    void SetWaitingActive(bool active);

    bool isActive() const { return isActive_; } // at the table
    void SetActive(bool active);
    void SetActiveWithAnimation(bool active);

    void SetActiveTimeRemaining(bool active);
    // Of the turn: now, at the last call, and as a part of the whole.
    void SetTimeRemaining(float timeRemaining, float prevTimeRemaining, float normTime,
                          bool forceLabelChange);

    void StopAll();

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnProfileDataChanged(ProfileData&);
    void ShowLocalPlayer();
    Routine DoSetActive(bool active);

    std::shared_ptr<MultiplayerProfileData> playerProfile;
    struct {
        bool coins = false, ranking = false, stats = false;
        std::string pid;
    } shown; // with the profile
    bool isActive_ = false;
};
