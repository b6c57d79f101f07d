#include "screens/online/SelectCardsBeforeMatchScreen.h"

#include "engine/core/Operations.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/requests/KoruServerConstants.h"
#include "multiplayer/MultiplayerRooms.h"
#include "people/DetailedLeaderboardInfo.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/WalletManager.h"
#include "screens/goods/Purse.h"
#include "screens/online/PoolMultiplayerLobbyLayer.h"
#include "screens/online/RoomDoor.h"
#include "ui/navigation/HeaderTypeController.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(SelectCardsBeforeMatchScreen)

namespace {

L10NString Amount(std::string_view pattern, int coins) {
    return Loc::Format(L10N(pattern).ToSentence(), KoruFormat::FormatWinnings(coins, 1'000'000, 1'000));
}

} // namespace

void SelectCardsBeforeMatchScreen::Show(RoomInfo& room) {
    auto* screen = NavigationManager::instance()->GetObject<SelectCardsBeforeMatchScreen>();
    if (!screen) return;
    screen->roomInfo = &room;
    NavigationManager::instance()->Push(screen, true);
}

void SelectCardsBeforeMatchScreen::ListOperations(OperationList& list) {
    UILayer::ListOperations(list);
    list.Add("Callback_StartGame", &SelectCardsBeforeMatchScreen::Callback_StartGame);
}

void SelectCardsBeforeMatchScreen::OnEnabled() {
    HeaderTypeController::Show(HeaderTypeController::HeaderType::None); // it has its own
    if (!roomInfo) return;
    PoolMultiplayerLobbyLayer::ShowTable(*roomInfo, true);
    Loc::ChangeText(winsLabel, Amount("win {0:coin_amount} (coins)", roomInfo->prize));
    Loc::ChangeText(feeLabel, Amount("fee {0:coin_amount} (coins)", roomInfo->fee));
    Loc::ChangeText(roomNameLabel, roomInfo->L10NRoomName());
    UITools::SetActive(rankProgressBar, !KoruServerConstants::instance()->Address().empty());
    if (rankProgressBar) rankProgressBar->show(roomInfo->prize);
}

void SelectCardsBeforeMatchScreen::Callback_StartGame() {
    if (!roomInfo || !RoomDoor::IsReachable(*roomInfo)) return;
    const SingleCurrencyPrice fee{roomInfo->fee, CurrencyType::coins};
    if (!KoruPlayerSettings::instance()->walletManager->CanBuyItemWithPrice(fee)) return ShowShopFor(fee);
    RoomDoor::AskName(*roomInfo, [self = Ref(this)] {
        if (self) self->GoTolobby();
    });
}

void SelectCardsBeforeMatchScreen::GoTolobby() {
    NavigationManager::instance()->Pop(false, false); // from the match one comes back to the rooms
    RoomDoor::FindMatch(*roomInfo);
}
