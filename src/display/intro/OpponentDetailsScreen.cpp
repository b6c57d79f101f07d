/*
 * Opens a modal screen with the numbers of one player, from a button that holds his profile.
 * OnClick hands the profile to Show, which finds the screen, pushes it and lets Init fill a row
 * for each number that applies. Which numbers there are, and their order, is set by
 * displayedStats, and ValueOf turns each into text.
 */
#include "display/intro/OpponentDetailsScreen.h"

#include "display/boards/PoolVSScoreBoardPlayer.h"
#include "engine/core/Operations.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/localisation/L10NString.h"
#include "multiplayer/MIntro.h"
#include "multiplayer/MIntroMultiplayerProfileData.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <utility>

DESCRIBED(OpponentDetailsScreenStat)
DESCRIBED(OpponentDetailsScreen)
DESCRIBED(OpponentDetailsButton)

void OpponentDetailsScreenStat::Init(const std::string& name, const std::string& value) const {
    Loc::ChangeText(statName, Loc::Format("{0}:", L10N(name).ToSentence()));
    UITools::ChangeText(statValue, value);
}

std::string OpponentDetailsScreen::StatsDescription::ValueOf(const MultiplayerProfileData& player) const {
    const auto coins = [](int64_t amount) { return KoruFormat::FormatPriceLong(amount) + " (coins)"; };
    switch (type) {
    case Type::CashWon:
        return coins(player.totalCoinsWon());
    case Type::TimesPlayedRoom:
        return KoruFormat::FormatScore(player.totalPlaysRoom());
    case Type::TimesWonRoom:
        return KoruFormat::FormatScore(player.totalWinsRoom());
    case Type::TotalCashRoom:
        return coins(player.totalPrizeRoom());
    case Type::TotalTimesPlayed:
        return KoruFormat::FormatScore(player.numPlayedGames());
    case Type::TotalTimesWon:
        return KoruFormat::FormatScore(player.numWins());
    }
    // With no default above, a compiler can warn of a Type that has no case. A value outside the
    // enum gives an empty text.
    return {};
}

void OpponentDetailsScreen::Show(const std::shared_ptr<MultiplayerProfileData>& profile) {
    auto* screen = NavigationManager::instance()->GetObject<OpponentDetailsScreen>();
    // Init reads the profile without a check, so an empty one has to stop here, before the screen
    // is pushed.
    if (!screen || !profile) return;
    NavigationManager::instance()->PushModal(&screen->Owner());
    screen->Init(profile);
}

void OpponentDetailsScreen::Init(const std::shared_ptr<MultiplayerProfileData>& profile) {
    const auto* opponent = dynamic_cast<const MIntroMultiplayerProfileData*>(profile.get());
    // The local player's room numbers are taken as known. For others they need a roomIntro with a
    // version above 0; without it the room rows are left out instead of showing numbers nobody
    // sent.
    const bool isRoomKnown = profile->isLocalPlayer() || (opponent && opponent->intro->roomIntro &&
                                                          opponent->intro->roomIntro->version > 0);
    stats.ClearPool(false);
    // isRoomStat goes by the order of the enum: the types from CashWon to TotalCashRoom stand
    // before TotalTimesPlayed. A new room type has to go before it too.
    for (const StatsDescription& each : displayedStats)
        if (each.show && (isRoomKnown || !each.isRoomStat()))
            if (auto* row = stats.NextElement<OpponentDetailsScreenStat>())
                row->Init(each.name, each.ValueOf(*profile));
    // A player with fewer rows than the one before would otherwise keep some of the other's
    // numbers.
    stats.HideUnused();
    if (player) player->SetPlayerProfile(profile, true, "", true);
    UITools::ChangeText(nameLabel, profile->playerName());
}

void OpponentDetailsButton::ListOperations(OperationList& list) {
    list.Add("OnClick", &OpponentDetailsButton::OnClick);
}

void OpponentDetailsButton::Init(std::shared_ptr<MultiplayerProfileData> profile, bool canOpen) {
    profileData = std::move(profile);
    // Tests the member, since the parameter is empty after the move. Without a profile the button
    // stays hidden even if canOpen is true.
    Owner().SetActive(canOpen && profileData);
}

void OpponentDetailsButton::OnClick() { OpponentDetailsScreen::Show(profileData); }
