/*
 * Plugs screens into the hooks that lower layers call, so that those can open a screen without
 * knowing its class. All of it happens once, in OnCreated: loot, cues and winnings first, then
 * links, then the ways out of a match. After that control comes back here just through the
 * handlers. Prizes are the one case that may have to wait, in a routine that this component runs.
 */
#include "screens/goods/GoodsEntry.h"

#include "backend/competitions/WinningsCaller.h"
#include "boxes/LootShow.h"
#include "cues/CueChoice.h"
#include "display/PoolGameScreen.h"
#include "display/WaysFromMatch.h"
#include "foundation/core/KoruUrlLink.h"
#include "foundation/switches/KoruTest.h"
#include "play/OpponentTalk.h"
#include "screens/boxes/OpenCardScreen.h"
#include "screens/boxes/UIOpenCardsLootScreen.h"
#include "screens/cues/SelectCueGameScreen.h"
#include "screens/goods/PrizesPopUpLayer.h"
#include "screens/menus/SettingsPanel.h"
#include "screens/online/AfterRoom.h"
#include "screens/online/OnlineEventsListScreen.h"
#include "screens/online/OnlineEventsProfileDialog.h"
#include "screens/online/ReplayDownload.h"
#include "screens/online/ServerChallengeScreen.h"
#include "screens/online/ServerStagesScreen.h"
#include "screens/social/LeaderboardsLayer.h"
#include "screens/store/BonusLayer.h"
#include "screens/talk/TalkScreen.h"
#include "ui/navigation/NavigationManager.h"

DESCRIBED(GoodsEntry)

void GoodsEntry::OnCreated() {
    CueChoice::Show.Set(&SelectCueGameScreen::Open);
    LootShow::Show.Set([](const Loot& loot) {
        // The switch is asked anew for each loot, so a change of it counts from the next box on.
        KoruTest::forceLegacyOpenCardScreen() ? OpenCardScreen::Open(loot)
                                              : UIOpenCardsLootScreen::Open(loot);
    });
    WinningsCaller::Show.Set([this](const LeaderboardsAdapter& winnings, std::function<void()> whenRead) {
        // The handler holds `this` and starts the routine on it, so it must not be called once
        // this component is gone.
        Start(ShowPrizes(winnings, std::move(whenRead)));
    });
    WinningsCaller::ShowLeaderboard.Set(&LeaderboardsLayer::Open);
    OpenLinks();
    OpenWaysFromMatch();
}

void GoodsEntry::OpenLinks() {
    KoruUrlLink::Screens& links = *KoruUrlLink::screens;
    links.openOnlineEvents = &OnlineEventsListScreen::Open;
    links.openUserChallenges = &ServerStagesScreen::Open;
    links.openChallenge = &ServerChallengeScreen::OpenScreen;
    // A link names the replay, event, turn and promoted player; the two fields after them stay
    // null.
    links.openReplay = [](const KoruUrlLink::Screens::Replay& replay) {
        ReplayDownload::Open(
            {replay.replayId, replay.eventId, replay.turn, replay.promotedPlayer, nullptr, nullptr});
    };
}

void GoodsEntry::OpenWaysFromMatch() {
    OpponentTalk::Show.Set([](const OpponentComment& comment, float seconds, std::function<void()> goOn) {
        TalkScreen::Tell({{{{.text = comment.text, .speaker = comment.speaker}}}}, std::move(goOn), seconds);
    });
    WaysFromMatch::ToSettings.Set(&SettingsPanel::OpenGamePage);
    WaysFromMatch::ToProfile.Set(&OnlineEventsProfileDialog::Show);
    WaysFromMatch::ToShop.Set(&BonusLayer::OfferOrOpenShop);
    WaysFromMatch::OnFromRoom.Set(&LeadOnFromRoom);
}

// A competition may end during a match, whose clock runs on.
Routine GoodsEntry::ShowPrizes(LeaderboardsAdapter winnings, std::function<void()> whenRead) {
    // Looks again with each frame until no match screen is left among the layers. The winnings and
    // `whenRead` are taken by value, because the caller's reference may be gone by the time the
    // wait ends.
    while (NavigationManager::instance()->ContainsLayer<PoolGameScreen>())
        co_await NextFrame{};
    PrizesPopUpLayer::Open(winnings, std::move(whenRead));
}
