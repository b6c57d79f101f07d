/*
 * Keeps the menus' header up to date with the player's name, level, leaderboard place and the
 * league's remaining time. What seldom changes is set when the header is enabled, and the place is
 * asked from the server then; texts and widths are renewed in each frame. The answer is merely
 * stored in `place`, and OnFrame brings it to the label.
 */
#include "screens/menus/MenuHeader.h"

#include "backend/competitions/KoruPrizesBackend.h"
#include "engine/core/Operations.h"
#include "engine/widgets/InterfaceRoot.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/localisation/L10NString.h"
#include "foundation/requests/KoruServerConstants.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "foundation/switches/KoruTest.h"
#include "multiplayer/LocalPlayerMultiplayerProfileData.h"
#include "people/AvatarDisplay.h"
#include "people/LeaderboardPositionDisplay.h"
#include "people/MultiplayerRankDisplay.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/menus/MultiplayerProfileDialog.h"
#include "screens/menus/SettingsPanel.h"
#include "screens/social/LeaderboardsLayer.h"
#include "social/FriendProfilesManager.h"
#include "social/LeaderboardPositionInfoManager.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <cmath>

DESCRIBED(MenuHeader)

void MenuHeader::ListOperations(OperationList& list) {
    list.Add("ShowSettings", &MenuHeader::ShowSettings);
    list.Add("ShowProfile", &MenuHeader::ShowProfile);
    list.Add("ShowLeaderboards", &MenuHeader::ShowLeaderboards);
}

void MenuHeader::ShowSettings() { SettingsPanel::Open(); }

void MenuHeader::ShowProfile() { MultiplayerProfileDialog::Open(nullptr); }

void MenuHeader::ShowLeaderboards() { LeaderboardsLayer::Open(); }

void MenuHeader::OnEnabled() {
    if (avatar) avatar->Show(LocalPlayerMultiplayerProfileData());
    UITools::SetActive(avatar, KoruTest::isMultiplayerProfileAvailable());
    // ShowLeague reads this state in each frame, so hiding the leaderboards also hides the
    // league's label.
    UITools::SetActive(leaderboards,
                       KoruTest::useLeaderboards() && !KoruServerConstants::instance()->Address().empty());
    AskForPlace();
}

// Two requests in a row: first the player's id, then his place. The header may be gone when either
// answer comes, so both check `self`. Until the second one arrives the former place stays.
void MenuHeader::AskForPlace() {
    KoruServerRequestsBackend::instance()->ExecuteGetPlayerId([self = Ref(this)](const std::string& pid) {
        const auto places = *LeaderboardPositionInfoManager::instance;
        if (!self || pid.empty() || !places) return;
        places->GetPlayerPostion(pid, [self](const auto& found) {
            if (!self) return;
            // No answer and an empty list of positions both clear the place, so an old one is not
            // shown on.
            const bool isRanked = found && !found->leadPositions.empty();
            self->place =
                isRanked ? LeaderboardPositionDisplay::NameOf(*found->leadPositions[0]).ToString() : "";
        });
    });
}

void MenuHeader::OnFrame(float) {
    const double rank = KoruPlayerSettings::instance()->Model().rankLevelDouble;
    UITools::ChangeText(name, FriendProfilesManager::instance()->PlayerName());
    // Ranks count from zero and levels from one: a rank of 3.25 shows level 4, with the bar a
    // quarter full.
    const int number = static_cast<int>(std::floor(rank)) + 1;
    // With ranks switched off the place stands alone, and the label is empty if there is none.
    Loc::ChangeText(level, !MultiplayerRankDisplay::AreRanksShown() ? Loc::StrNotLoc(place)
                           : place.empty()                          ? Loc::Format("Level {0}", number)
                                           : Loc::Format("Level {0}, {1}", number, place));
    UITools::SetFill(levelProgress, static_cast<float>(rank - std::floor(rank)));
    // The purse starts after the wider of the two texts. Widths of 150 and 120 put it at 252; from
    // 214 on it stays at 316, so a long name can't push it further.
    if (purse && name && level)
        purse->leftAnchor.absolute =
            102 + std::min(214.0f, std::max(name->NaturalWidth(), level->NaturalWidth()));
    ShowLeague();
}

// Checked in each frame, because the window's width and the competition's state can change while
// the header is shown.
void MenuHeader::ShowLeague() {
    constexpr float roomy = 1200;
    const KoruPrizesBackend& league = *KoruPrizesBackend::instance();
    const bool isShown = UITools::IsActiveSelf(leaderboards) && league.HasActiveCompTimestamp() &&
                         InterfaceRoot::Current() && InterfaceRoot::Current()->Width() >= roomy;
    UITools::SetActive(leagueLabel, isShown);
    if (isShown)
        Loc::ChangeText(
            leagueLabel,
            Loc::Format("league:{0}", KoruFormat::FormatTimeSpan(league.TimeToCompEnd())).ToSentence());
}
