#include "screens/goods/GoodsEntry.h"

#include "backend/competitions/WinningsCaller.h"
#include "boxes/LootShow.h"
#include "foundation/core/KoruUrlLink.h"
#include "screens/boxes/UIOpenCardsLootScreen.h"
#include "screens/goods/PrizesPopUpLayer.h"
#include "screens/online/OnlineEventsListScreen.h"

DESCRIBED(GoodsEntry)

void GoodsEntry::OnCreated() {
    LootShow::Show.Set(&UIOpenCardsLootScreen::Open);
    WinningsCaller::Show.Set(&PrizesPopUpLayer::Open);
    KoruUrlLink::screens->openOnlineEvents = &OnlineEventsListScreen::Open;
}
