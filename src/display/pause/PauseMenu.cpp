#include "display/pause/PauseMenu.h"

#include "engine/core/Operations.h"
#include "engine/core/Scene.h"
#include "multiplayer/RoomInfo.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "rules/framework/MatchStart.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(PauseMenu)

void PauseMenu::ListOperations(OperationList& list) {
    list.Add("ActivatePauseMenu", &PauseMenu::ActivatePauseMenu);
    list.Add("OnClose", &PauseMenu::OnClose);
    list.Add("OnRestart", &PauseMenu::OnRestart);
    list.Add("OnLeave", &PauseMenu::OnLeave);
    list.Add("OnCueShopSelect", &PauseMenu::OnCueShopSelect);
}

PoolStarter* PauseMenu::Starter() const { return GetScene().Find<PoolStarter>(); }

void PauseMenu::ActivatePauseMenu() {
    const bool isOnline = Starter()->gameParams->matchType == PoolGameParams::MatchType::Multiplayer;
    type = isOnline ? MenuType::MultiPlayer : MenuType::SinglePlayer;
    const bool isSingle = type == MenuType::SinglePlayer;
    UITools::SetActive(singleplayerPopUp, isSingle);
    UITools::SetActive(multiplayerPopUp, !isSingle);
    anim->transformToChange = &(isSingle ? singleplayerPopUp : multiplayerPopUp)->Owner();
    Owner().SetActive(true);
    anim->PlayBetween(*initMenuPos, *finalMenuPos);
}

void PauseMenu::OnClose() { Start(DoClose()); }

// On real time: the game may stand still meanwhile.
Routine PauseMenu::DoClose() {
    anim->PlayBetween(*finalMenuPos, *initMenuPos);
    co_await RealSeconds{anim->duration};
    Owner().SetActive(false);
}

void PauseMenu::OnRestart() {
    PoolStarter& starter = *Starter();
    const PoolGameParams& params = *starter.gameParams;
    if (params.matchType == PoolGameParams::MatchType::Multiplayer) {
        BrisaDialog::instance()->Tell(L10N("restart unavailable").ToTitle(),
                                      L10N("Restart is not available in multiplayer"));
        return;
    }
    OnClose();
    const auto& room = params.multiplayerParams.roomInfo;
    if (!room || !room->isOffline) {
        starter.match->OnRestart();
        if (!starter.match->TellOwnerOfEnd(false)) return;
    }
    starter.RestartGame();
}

void PauseMenu::OnLeave() {
    PoolMatch& match = *Starter()->match;
    if (match.TryOnPauseButtonLeavePress()) return;
    match.OnLeave();
    if (match.TellOwnerOfEnd(false)) NavigationManager::instance()->Pop();
}

void PauseMenu::OnCueShopSelect() {
    if (cueShop) return NavigationManager::instance()->PushModal(cueShop.Get());
    OnClose();
    MatchStart::OfferCues(Starter()->match);
}
