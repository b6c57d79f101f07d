/*
 * Fills one player's card and runs the clock and highlight of his turn. Init clears the card for
 * its next use, SetPlayer and ApplyCard write name and cue, and SetPlayerProfile adds what a
 * profile knows and decides between coins, week progress and cups. A turn changes at once through
 * SetActive, or through SetActiveWithAnimation, whose routine ends in SetActive. While enabled,
 * the card listens to the local profile and repeats SetPlayerProfile with the flags kept in shown.
 */
#include "display/boards/PoolVSScoreBoardPlayer.h"

#include "cues/PoolCueConfig.h"
#include "cues/PoolCueProperties.h"
#include "display/boards/SimpleLeadRankDisplay.h"
#include "display/intro/OpponentDetailsScreen.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/localisation/L10NString.h"
#include "multiplayer/LocalPlayerMultiplayerProfileData.h"
#include "people/AvatarDisplay.h"
#include "people/DetailedLeaderboardInfo.h"
#include "people/MultiplayerRankDisplay.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/ProfileData.h"
#include "ui/tools/UITools.h"

#include <cmath>

DESCRIBED(PoolVSScoreBoardPlayer)

void PoolVSScoreBoardPlayer::Init() {
    // Comes first, since a routine still waiting for its animation would later call SetActive and
    // undo the reset.
    StopAll();
    SetActiveTimeRemaining(false);
    SetActive(false);
}

void PoolVSScoreBoardPlayer::Init(SceneObject& place, UIFlipHorizontalLayout::Orientation orientation) {
    if (Owner().Parent() != &place) Owner().SetParent(&place);
    if (flipLayout) flipLayout->SetOrientation(orientation);
    GetTransform().SetLocalPosition({});
    Init();
    // Otherwise a change of the local profile could fill the card with the player who had it
    // before.
    playerProfile = nullptr;
    UITools::SetActive(coinsContainer, false);
}

void PoolVSScoreBoardPlayer::StopAll() {
    UITools::StopAnimations(animateToActive, animateFromActive, timeLabelInAnimation);
    StopRoutines();
}

// -- Who it is

void PoolVSScoreBoardPlayer::SetPlayer(const std::string& name, const PoolCueProperties* cue) {
    UITools::ChangeTextUpper(nameLabel, name);
    SetPlayerRelatedItemsActive(true);
    UITools::SetActive(coinsContainer, false);
    if (cue && cue->cue) ApplyCard(*cue);
}

void PoolVSScoreBoardPlayer::ApplyCard(const PoolCueProperties& cue) {
    SetPlayerRelatedItemsActive(true);
    Loc::ChangeText(cueNameLabel, L10N(cue.cueName()).ToUpper());
    // Levels count from 0, so level 0 reads as 1.
    UITools::ChangeText(cueLevelLabel, cue.level + 1);
    for (const ChangeWithCardType& change : cardTypeSpecific)
        change.Apply(cue.cue->cardDefinition.type);
}

void PoolVSScoreBoardPlayer::SetPlayerProfile(std::shared_ptr<MultiplayerProfileData> profile,
                                              bool coinsActive, const std::string& pid,
                                              bool showLeaderboardRanking, bool showPlayerStats) {
    playerProfile = std::move(profile);
    // Kept so that OnProfileDataChanged can repeat this call with the same choices.
    shown = {.coins = coinsActive, .ranking = showLeaderboardRanking, .stats = showPlayerStats, .pid = pid};
    if (opponentDetailsButton) opponentDetailsButton->Init(playerProfile, showPlayerStats);
    const bool isRanked = showLeaderboardRanking && !pid.empty() && !hideLeaderboardRanking;
    UITools::SetActive(leaderboardRanking, isRanked);
    if (!playerProfile) {
        UITools::SetActive(rankDisplay, false);
        UITools::SetActive(coinsContainer, coinsActive);
        return;
    }
    const MultiplayerProfileData& player = *playerProfile;
    // This switches the coins on too, so the decision about them has to follow it.
    SetPlayerRelatedItemsActive(true);
    if (rankDisplay) rankDisplay->Init(player.rankLevel());
    UITools::ChangeTextUpper(nameLabel, player.playerName());
    const int64_t coins = useCoinsBeforeFee ? player.totalCoinsOwnedBeforeFee() : player.totalCoinsOwned();
    SetCoins(coins);
    UITools::SetActive(coinsContainer, coinsActive && !useTrophies && coins >= 0); // below 0: nobody knows
    // Hidden until its answer comes, so that coins can stand there in the meantime and stay if
    // nothing is known.
    if (weekProgress) weekProgress->Hide();
    if (weekProgress && coinsActive && player.isLocalPlayer())
        weekProgress->Show([self = Ref(this)](bool isKnown) {
            // The card may be gone when the answer comes, hence the look at self.
            if (!self || !isKnown) return;
            UITools::SetActive(self->coinsContainer, false);
            UITools::SetActive(self->leaderboardRanking, false); // it would name the same place
        });
    if (avatar) avatar->Show(player);
    if (isRanked && leaderboardRanking) // whoever has no place reads his name there, unless it stands above
        leaderboardRanking->InitWithPlayerId(pid, nameLabel ? " " : player.playerName());
    UITools::SetActive(trophyContainer, useTrophies);
    if (useTrophies)
        UITools::ChangeText(trophyLabel,
                            Text::Format("{0}(Cup)", KoruPlayerSettings::instance()->trophies()));
}

void PoolVSScoreBoardPlayer::SetCoins(int64_t coins) {
    Loc::ChangeText(coinsLabel, Loc::Format(coinsTemplate(), KoruFormat::FormatPriceLong(coins)));
}

void PoolVSScoreBoardPlayer::SetPlayerRelatedItemsActive(bool active) {
    UITools::SetActive(rankDisplay, active);
    UITools::SetActive(cueNameLabel, active);
    UITools::SetActive(cueLevelContainer, active);
    UITools::SetActive(nameLabel, active);
    UITools::SetActive(coinsContainer, active);
}

void PoolVSScoreBoardPlayer::SetWaitingActive(bool active) {
    UITools::SetActive(waitingWidgetsToHide, false);
    if (active) waitingStyle.Apply();
}

// -- The player of this device

void PoolVSScoreBoardPlayer::OnEnabled() {
    auto& changed = KoruPlayerSettings::instance()->profileData().onDataChanged;
    // Removed first, so that being enabled twice does not leave two entries and refill the card
    // twice per change.
    changed.Remove(this, &PoolVSScoreBoardPlayer::OnProfileDataChanged);
    changed.Add(this, &PoolVSScoreBoardPlayer::OnProfileDataChanged);
    if (initWithLocalPlayerOnEnable) ShowLocalPlayer();
}

void PoolVSScoreBoardPlayer::OnDisabled() {
    KoruPlayerSettings::instance()->profileData().onDataChanged.Remove(
        this, &PoolVSScoreBoardPlayer::OnProfileDataChanged);
    StopAll();
}

void PoolVSScoreBoardPlayer::ShowLocalPlayer() {
    SetActiveTimeRemaining(false);
    const auto profile = std::make_shared<LocalPlayerMultiplayerProfileData>();
    const PoolCueProperties cue = PoolCueConfig::instance()->GetUsedCueProperties();
    // The cue lives only in this method; SetPlayer reads it during the call and keeps no pointer
    // to it.
    SetPlayer(profile->playerName(), &cue);
    // With an empty id no place on the leaderboards is shown, though the flag for it is on.
    SetPlayerProfile(profile, true, "", true);
}

void PoolVSScoreBoardPlayer::OnProfileDataChanged(ProfileData&) {
    // The id goes in as a copy, because SetPlayerProfile overwrites shown and goes on reading its
    // argument.
    if (playerProfile && playerProfile->isLocalPlayer())
        SetPlayerProfile(playerProfile, shown.coins, std::string(shown.pid), shown.ranking, shown.stats);
}

// -- The turn

void PoolVSScoreBoardPlayer::SetActive(bool active) {
    isActive_ = active;
    const auto& change = active ? animateToActive : animateFromActive;
    if (change) change->SetToEndState();
    (active ? activeStyle : notActiveStyle).Apply();
}

void PoolVSScoreBoardPlayer::SetActiveWithAnimation(bool active) {
    // The clock stays hidden until the next SetTimeRemaining brings it back.
    SetActiveTimeRemaining(false);
    StopAll();
    // This asks the component, not the turn. isActive_ keeps its value here, so SetActivePlayer of
    // the board tries again at its next call.
    if (!IsActive()) return;
    isActive_ = active; // the next change of turn may come before the end
    Start(DoSetActive(active));
}

Routine PoolVSScoreBoardPlayer::DoSetActive(bool active) {
    (active ? activeStyle : notActiveStyle).Apply();
    const auto& change = active ? animateToActive : animateFromActive;
    if (change) co_await change->PlayAndWaitTillOver();
    // Settles the end state, also where no animation is set.
    SetActive(active);
}

void PoolVSScoreBoardPlayer::SetActiveTimeRemaining(bool active) {
    UITools::SetActive(timeFillSprite, active);
    UITools::SetActive(timeLabelContainer, active);
}

void PoolVSScoreBoardPlayer::SetTimeRemaining(float timeRemaining, float prevTimeRemaining, float normTime,
                                              bool forceLabelChange) {
    SetActiveTimeRemaining(true);
    UITools::SetFill(timeFillSprite, normTime);
    // The bar moves with each call, the number only with a new whole second: 7.9 to 7.2 changes
    // nothing, 7.2 to 6.9 writes 6.
    if (std::floor(timeRemaining) == std::floor(prevTimeRemaining) && !forceLabelChange) return;
    UITools::StopAnimations(timeLabelInAnimation);
    // The stopped animation may have left the label half faded or scaled.
    UITools::ResetAlphaScale(timeLabelContainer);
    UITools::ChangeText(timeLabel, static_cast<int>(std::floor(timeRemaining)));
    // Compares the exact time, not the number written: 5.9 writes 5 without the animation, 4.9
    // writes 4 with it.
    if (timeRemaining <= 5) UITools::PlayAnimation(timeLabelInAnimation);
}
