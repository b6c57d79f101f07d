#include "screens/goods/GoodsEntry.h"

#include "backend/competitions/WinningsCaller.h"
#include "boxes/LootShow.h"
#include "cues/CueChoice.h"
#include "foundation/core/KoruUrlLink.h"
#include "foundation/switches/KoruTest.h"
#include "screens/boxes/OpenCardScreen.h"
#include "screens/boxes/UIOpenCardsLootScreen.h"
#include "screens/cues/SelectCueGameScreen.h"
#include "screens/goods/PrizesPopUpLayer.h"
#include "screens/online/OnlineEventsListScreen.h"
#include "screens/online/ReplayDownload.h"
#include "screens/online/ServerChallengeScreen.h"
#include "screens/online/ServerStagesScreen.h"
#include "screens/social/LeaderboardsLayer.h"

DESCRIBED(GoodsEntry)

void GoodsEntry::OnCreated() {
    CueChoice::Show.Set(&SelectCueGameScreen::Open);
    LootShow::Show.Set([](const Loot& loot) {
        KoruTest::forceLegacyOpenCardScreen() ? OpenCardScreen::Open(loot)
                                              : UIOpenCardsLootScreen::Open(loot);
    });
    WinningsCaller::Show.Set(&PrizesPopUpLayer::Open);
    WinningsCaller::ShowLeaderboard.Set(&LeaderboardsLayer::Open);
    KoruUrlLink::Screens& links = *KoruUrlLink::screens;
    links.openOnlineEvents = &OnlineEventsListScreen::Open;
    links.openUserChallenges = &ServerStagesScreen::Open;
    links.openChallenge = &ServerChallengeScreen::OpenScreen;
    links.openReplay = [](const KoruUrlLink::Screens::Replay& replay) {
        ReplayDownload::Open(
            {replay.replayId, replay.eventId, replay.turn, replay.promotedPlayer, nullptr, nullptr});
    };
}
