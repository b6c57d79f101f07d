#include "screens/goods/GoodsEntry.h"

#include "backend/competitions/WinningsCaller.h"
#include "boxes/LootShow.h"
#include "screens/boxes/UIOpenCardsLootScreen.h"
#include "screens/goods/PrizesPopUpLayer.h"

DESCRIBED(GoodsEntry)

void GoodsEntry::OnCreated() {
    *LootShow::provided = &UIOpenCardsLootScreen::Open;
    *WinningsCaller::show = &PrizesPopUpLayer::Open;
}
