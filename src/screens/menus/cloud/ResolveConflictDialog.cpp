/*
 * Shows the save on this device and the one from the server in two panels, and reports which one
 * the player takes. Show keeps the callback, fills both panels through the same Init and pushes
 * the dialog as a modal. Both buttons end in Finish, and nothing here applies a save: that is left
 * to the callback.
 */
#include "screens/menus/cloud/ResolveConflictDialog.h"

#include "career/PlayerCareer.h"
#include "cues/PoolCueConfig.h"
#include "engine/core/Operations.h"
#include "engine/text/Format.h"
#include "people/MultiplayerRankDisplay.h"
#include "profile/KoruPlayerSettings.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <utility>

DESCRIBED(ResolveConflictDialogVersion)
DESCRIBED(ResolveConflictDialog)

void ResolveConflictDialogVersion::Init(const KoruPlayerSettings& player, const PlayerCareer& career) {
    const auto money = [&](CurrencyType currency) {
        return Text::Format("{0} ({1})", player.walletManager->CurrencyCount(currency), EnumText(currency));
    };
    UITools::ChangeText(coinsLabel, money(CurrencyType::coins));
    UITools::ChangeText(cashLabel, money(CurrencyType::korudollars));
    UITools::ChangeText(multiplayerGamesPlayedLabel,
                        Text::Format("{0} Multiplayer Games", player.MultiplayerGamesPlayed()));
    UITools::ChangeText(stagesPassedLabel, Text::Format("{0} stages passed", career.PassedStages()));
    std::string cue;
    // If several used items are cues, the last one counts. With none, the name stays empty and
    // goes into the lookup like that.
    for (const auto& used : player.Model().usedItems)
        if (used->type == static_cast<int>(ItemType::Cue)) cue = used->activeId.value_or("");
    const auto name = PoolCueConfig::instance()->GetCueForNameOrDefault(cue)->L10NCueName();
    Loc::ChangeText(cueLabel, Loc::Format("Cue: {0}", name));
    if (rankDisplay) rankDisplay->Init(player.Model().rankLevelDouble);
}

void ResolveConflictDialog::Show(Conflict conflict, Choice whenChosen) {
    onComplete = std::move(whenChosen);
    const auto* theirs = conflict->serverData.get();
    const KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    const PlayerCareer& career = *PlayerCareer::instance();
    if (localVersion) localVersion->Init(player, career);
    // The server's data is turned into a player and a career only to be displayed. Init stores
    // neither of them, so they need to last no longer than this call.
    if (remoteVersion) remoteVersion->Init(*player.CreateFromData(theirs), *career.CreateFromData(theirs));
    NavigationManager::instance()->PushModal(&Owner());
}

void ResolveConflictDialog::Finish(bool useServerVersion) {
    // The callback is taken out before it runs, so a second press cannot choose again and only
    // pops the layer. It also lets the callback call Show anew without its new choice being wiped
    // afterwards.
    if (const Choice choice = std::exchange(onComplete, nullptr))
        choice(useServerVersion);
    else
        NavigationManager::instance()->Pop();
}

void ResolveConflictDialog::ListOperations(OperationList& list) {
    list.Add("OnLocal", &ResolveConflictDialog::ButtonCallback_OnLocalVersionSelected);
    list.Add("OnServer", &ResolveConflictDialog::ButtonCallback_OnServerVersionSelected);
}
