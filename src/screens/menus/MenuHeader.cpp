#include "screens/menus/MenuHeader.h"

#include "engine/core/Operations.h"
#include "foundation/localisation/L10NString.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/menus/AvatarDisplay.h"
#include "screens/menus/MultiplayerProfileDialog.h"
#include "screens/menus/SettingsPanel.h"
#include "screens/social/LeaderboardsLayer.h"
#include "social/FriendProfilesManager.h"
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
    if (avatar) avatar->Show("portrait-you");
}

void MenuHeader::OnFrame(float) {
    const double rank = KoruPlayerSettings::instance()->Model().rankLevelDouble;
    UITools::ChangeText(name, FriendProfilesManager::instance()->PlayerName());
    Loc::ChangeText(level, Loc::Format("Level {0}", static_cast<int>(std::floor(rank)) + 1));
    UITools::SetFill(levelProgress, static_cast<float>(rank - std::floor(rank)));
}
