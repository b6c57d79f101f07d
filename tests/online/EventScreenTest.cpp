/*
 * Plays through the online screens against a TestBackend that runs along with the test, from the
 * lists of events and challenges to matches, uploads and replays. The fixture fills a server with
 * samples and joins a ServedScreens game to it, and the tests then call the handlers of the
 * screens directly and wait with PlayUntil for what the server has to answer. The server outlives
 * the game, so a test can drop one game and make another to see what has been stored. Screens are
 * reached through NavigationManager, whose top layer decides what Top returns.
 */
#include "backend/SampleTables.h"
#include "backend/challenges/ServerChallenge.h"
#include "backend/competitions/WinningsCaller.h"
#include "backend/events/OnlineEvent.h"
#include "display/PoolGameScreen.h"
#include "display/replay/ReplayScreen.h"
#include "engine/widgets/Label.h"
#include "online/ServedScreens.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "screens/goods/PrizesPopUpLayer.h"
#include "screens/online/DifficultyRatingDialog.h"
#include "screens/online/OnlineEventScreen.h"
#include "screens/online/OnlineEventsListScreen.h"
#include "screens/online/OnlineEventsProfileDialog.h"
#include "screens/online/OnlineEventsSendingScoreDialog.h"
#include "screens/online/PageRow.h"
#include "screens/online/ReplayDownload.h"
#include "screens/online/RunsList.h"
#include "screens/online/ServerChallengeScreen.h"
#include "screens/online/ServerStageButton.h"
#include "screens/online/ServerStagesScreen.h"
#include "table/PoolBall.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace {

class OnlineScreens : public testing::Test {
protected:
    // The order of these three matters: members are destroyed from last to first, so the game goes
    // before the server it was given, and the server before the folder its path lies in.
    const TestFolder folder;
    TestBackend server{folder.path / "server"};
    std::unique_ptr<ServedScreens> game;

    void SetUp() override {
        // The clock is set before the samples are added and before a game asks, so both meet the
        // same fixed time.
        server.now = [] { return 1'767'323'045; }; // that of the test's clock
        server.AddSamples();
        game = std::make_unique<ServedScreens>(server);
    }
    // Null when there is no layer at all, and also when the top one is of another kind, so a test
    // can ask both whether a screen has come and whether it is covered.
    template<class Layer> static Layer* Top() {
        SceneObject* top = NavigationManager::instance()->TopLayer();
        return top ? top->Get<Layer>() : nullptr;
    }
    static int BallsOnTable() {
        // PoolGameScreen must be on top, as the result of Top is used unchecked; where it may
        // still be coming, callers test Top<PoolGameScreen>() first. Before there is a match the
        // count is 0, so it can be polled. The white counts too: one ball to clear gives 2.
        const PoolMatch* match = Top<PoolGameScreen>()->starter()->match.Get();
        return match ? static_cast<int>(
                           std::ranges::count_if(match->balls, [](const auto& ball) { return ball->inGame; }))
                     : 0;
    }
};

TEST_F(OnlineScreens, AnEventIsChosenLookedAtAndPlayed) {
    OnlineEventsListScreen::Open();
    auto& list = *Top<OnlineEventsListScreen>();
    ASSERT_TRUE(game->PlayUntil([&] { return list.events->pages.usedCount() == 3; }));
    EXPECT_EQ(list.titleLabel->Text(), "ONLINE EVENTS\n(1 LIVE NOW!)");
    // Pages count from zero: 0 has ended, 1 is live, and 2 has not begun.
    EXPECT_EQ(list.events->Current(), 1); // after the one that has ended
    const auto page = [&](size_t i) {
        return list.events->pages.UsedObjects()[i]->Get<OnlineEventsListItem>();
    };
    // A question now lies over the list, so Top finds no list until OnOk has put it away.
    page(2)->OnClick(); // too early
    EXPECT_FALSE(Top<OnlineEventsListScreen>());
    BrisaDialog::instance()->OnOk();
    game->Frames(2);
    ASSERT_TRUE(game->PlayUntil([&] { return page(1)->placePool.usedCount() == 3; }));

    page(1)->OnClick();
    auto* event = Top<OnlineEventScreen>();
    ASSERT_TRUE(event);
    ASSERT_TRUE(game->PlayUntil([&] { return event->leaderboard->playerEntryPool.usedCount() > 8; }));
    EXPECT_EQ(event->infoPanels->pages.usedCount(), 3);
    event->OnPlay();
    ASSERT_TRUE(Top<PoolGameScreen>());
    EXPECT_TRUE(game->PlayUntil([] { return BallsOnTable() == 6; }));

    // The week of the competition ends meanwhile.
    WinningsCaller::Show(LeaderboardsAdapter::CreateTestSegmentedLeaderboard(), {});
    // The prizes must hold back as long as the match is on top, and come once Pop has left it.
    game->Frames(60);
    EXPECT_TRUE(Top<PoolGameScreen>());
    NavigationManager::instance()->Pop();
    game->Frames(2);
    EXPECT_TRUE(Top<PrizesPopUpLayer>());
}

// One ball, straight in from where the white lies.
ProtoModels::Snooker::Challenge OneBall() {
    ProtoModels::Snooker::Challenge challenge = BallsToClear("One ball", 1, 0);
    const auto lay = [](const auto& ball, float x, float z) { ball->position->x = x, ball->position->z = z; };
    // From (0.75, 0.115) to (1.05, 0.415) is 0.3 along both axes, a line at 45 degrees. With the
    // first aim adjusted to the ball, a test needs no aiming of its own, just the strength of the
    // strike.
    lay(challenge.cueBall, 0.75f, 0.115f);
    lay(challenge.balls[0], 1.05f, 0.415f);
    challenge.adjustFirstAimToBall = true;
    return challenge;
}

TEST_F(OnlineScreens, WhoClearsAnEventReadsHisPlaceAndOthersSeeIt) {
    // Opens the list, enters the live event and returns its screen once the leaderboard is filled.
    // The checks are EXPECT because ASSERT returns without a value, which a lambda that returns
    // the screen can't do.
    const auto board = [&](ServedScreens& device) {
        OnlineEventsListScreen::Open();
        auto& events = *Top<OnlineEventsListScreen>()->events;
        EXPECT_TRUE(device.PlayUntil([&] { return events.pages.usedCount() == 3; }));
        events.pages.UsedObjects()[1]->Get<OnlineEventsListItem>()->OnClick();
        auto* event = Top<OnlineEventScreen>();
        EXPECT_TRUE(device.PlayUntil([&] { return event->leaderboard->playerEntryPool.usedCount() > 8; }));
        return event;
    };
    board(*game); // the server makes them for the first who asks
    {
        // The record is read, changed and written back under one lock, and the block ends it
        // before another game turns to the server.
        const std::lock_guard lock(server.mutex);
        const auto event = server.store.Read<ProtoModels::OnlineEvent>("online event", "1");
        event->data[0]->data_string = ProtoIO::SerializeToByte64(OneBall());
        server.store.Write("online event", "1", *event);
    }
    // Assigning alone would build the second game while the first still lives; setting null first
    // keeps the two from sharing NavigationManager's instance.
    game = nullptr;
    game = std::make_unique<ServedScreens>(server);
    board(*game)->OnPlay();
    // Cut before the strike, so that the sending that follows the cleared table fails and the
    // retry button comes. It is set back to 0 before OnRetry.
    server.cut = 100;
    game->Strike(0.7f); // the white stops
    const auto* sent = game->GetScene().Find<OnlineEventsSendingScoreDialog>();
    ASSERT_TRUE(sent);
    // A button switched on inside a dialog that is still hidden doesn't count, hence both
    // conditions.
    ASSERT_TRUE(
        game->PlayUntil([&] { return sent->IsActive() && UITools::IsActiveSelf(sent->retryButton); }));
    server.cut = 0;
    game->GetScene().Find<OnlineEventsSendingScoreDialog>()->OnRetry();
    ASSERT_TRUE(game->PlayUntil([&] { return sent->places.usedCount() == 2; }));
    // Just the beginning is compared, and the whole text is printed if it differs.
    EXPECT_TRUE(sent->textLabel->Text().starts_with("Congratulations! You rank")) << sent->textLabel->Text();
    ASSERT_TRUE(game->PlayUntil([&] { return sent->titleLabel->Text() == "Upload Success"; }));

    game = nullptr;
    game = std::make_unique<ServedScreens>(server);
    auto* event = board(*game);
    const auto& lines = event->leaderboard->playerEntryPool.UsedObjects();
    // The uploaded run is known by its watch button and not by its rank, so the sample scores may
    // change without breaking this.
    const auto run = std::ranges::find_if(lines, [](const auto& line) {
        return UITools::IsActiveSelf(line->template Get<LeaderboardEntry>()->watch);
    });
    ASSERT_NE(run, lines.end());
    auto& line = *(*run)->Get<LeaderboardEntry>();
    EXPECT_EQ(line.nameLabel->Text(), "Guest"); // who has not chosen one is "You" to himself alone
    EXPECT_FALSE(line.ratingLabel->IsActive()) << "events know none";
    EXPECT_EQ(line.likesLabel->Text(), "0");
    line.OpenProfile();
    EXPECT_TRUE(Top<ReplayDownload>());
    // Top is asked first because the download layer may still be there, and BallsOnTable can't do
    // without the match. Two balls, the white and one more, show that the table of the changed
    // event was laid.
    EXPECT_TRUE(game->PlayUntil([] { return Top<PoolGameScreen>() && BallsOnTable() == 2; }));
    auto* likes = game->GetScene().Find<ReplayLikes>();
    likes->LikeThisReplay();
    EXPECT_TRUE(game->PlayUntil([&] { return UITools::IsActiveSelf(likes->isLikedMark); }));

    NavigationManager::instance()->Pop();
    // What follows the slash in the key is the replay's own id: "a/b" would give "b". There must
    // be a stored replay, which the upload above has seen to.
    const std::string address = server.store.All("replay").begin()->first;
    ReplayDownload::Open({address.substr(address.find('/') + 1), "1"}); // as from a message
    EXPECT_TRUE(game->PlayUntil([] { return Top<PoolGameScreen>() && BallsOnTable() == 2; }));
    EXPECT_EQ(game->GetScene().Find<ReplayScreen>()->nameLabel->Text(), "Guest"); // he has typed no name
    game->GetScene().Find<ReplayScreen>()->ShowProfile();
    const auto* profile = Top<OnlineEventsProfileDialog>();
    ASSERT_TRUE(profile);
    EXPECT_TRUE(game->PlayUntil([&] { return UITools::IsActiveSelf(profile->noResult); }));

    // One step from the profile to the replay and one from there to the event, whose screen has
    // stayed below all the while, so the pointer from before still holds.
    NavigationManager::instance()->Pop();
    NavigationManager::instance()->Pop();
    ASSERT_TRUE(Top<OnlineEventScreen>());
    event->OnPlay();
    game->Frames(120); // slower than the first, and the runs to watch have come
    game->Strike(0.7f);
    sent = game->GetScene().Find<OnlineEventsSendingScoreDialog>();
    ASSERT_TRUE(game->PlayUntil([&] { return sent->places.usedCount() == 2; }));
    game->Frames(600);
    // The slower run stands below the earlier one, so the first place is the run to watch.
    sent->places.UsedObjects()[0]->Get<LeaderboardEntry>()->OpenProfile();
    EXPECT_TRUE(Top<ReplayDownload>()) << "whom he could not beat";
    EXPECT_TRUE(game->PlayUntil([] { return Top<PoolGameScreen>() && BallsOnTable() == 2; }));
    NavigationManager::instance()->Pop();
    EXPECT_TRUE(Top<OnlineEventScreen>());
}

TEST_F(OnlineScreens, AChallengeOfAnotherPlayerIsLikedRatedAndPlayed) {
    ServerStagesScreen::Open();
    auto& list = *Top<ServerStagesScreen>();
    ASSERT_TRUE(game->PlayUntil([&] { return list.buttonPool.usedCount() == 4; }));
    auto* card = list.buttonPool.UsedObjects().front()->Get<ServerStageButton>();
    EXPECT_EQ(card->titleLabel->Text(), "Harbour lights");
    EXPECT_EQ(card->difficultyRatingLabel->Text(), "EASY");

    // The first loading has to fail, so that Retry is tried as well.
    server.cut = 100;
    card->OnView();
    auto* screen = Top<ServerChallengeScreen>();
    ASSERT_TRUE(screen);
    ASSERT_TRUE(game->PlayUntil([&] { return UITools::IsActiveSelf(screen->error); }));
    server.cut = 0;
    screen->Retry();
    ASSERT_TRUE(game->PlayUntil([&] { return UITools::IsActiveSelf(screen->loadedParts); }));
    const ServerChallenge& challenge = *ServerChallenges::instance()->All().front();
    // The second like must add nothing: the challenge stays liked, and the server holds 42 in the
    // end.
    screen->OnLike();
    screen->OnLike();
    screen->OnRate();
    auto* rating = Top<DifficultyRatingDialog>();
    ASSERT_TRUE(rating);
    game->Frames(2);
    // The buttons count from zero and the ratings from one, so button 3 gives rating 4.
    rating->buttonPool.UsedObjects()[3]->Get<DifficultyRatingButton>()->OnClick();
    // Both answers are awaited before the server's own record is read.
    ASSERT_TRUE(game->PlayUntil([&] { return challenge.Data().isLiked && challenge.Data().isRated; }));
    EXPECT_EQ(challenge.Data().rating, 4);
    EXPECT_EQ(server.store.Read<ServerChallenges::Body>("challenge", "1")->likes, 42);

    screen->PlayChallenge();
    ASSERT_TRUE(Top<PoolGameScreen>());
    EXPECT_TRUE(game->PlayUntil([] { return BallsOnTable() == 5; }));
    NavigationManager::instance()->Pop(); // he leaves
    Top<ServerChallengeScreen>()->GoBack();
    ASSERT_TRUE(Top<ServerStagesScreen>());
    EXPECT_EQ(list.buttonPool.usedCount(), 4) << "the list is as he left it";
    // The card is the same object as before the match, so this also shows that the list was
    // brought up to date without being made anew. He left without a result, hence the dash.
    EXPECT_EQ(card->playersLabel->Text(), "Players: 230 [FFFF00], you[-]");
    ServerStagesScreen::ShowTab("played");
    EXPECT_EQ(list.buttonPool.usedCount(), 1);
}

TEST_F(OnlineScreens, TheStagesOfOneMakerBeginWithHisFirstPage) {
    { // twelve newer ones of somebody else
        const std::lock_guard lock(server.mutex);
        const auto stage = server.store.Read<ServerChallenges::Body>("challenge", "1");
        stage->creator = 7;
        // One record is written under the ids 5 to 16, which with the four samples makes 16
        // stages: a first page of 15 and a second of 1.
        for (stage->challenge_id = 5; stage->challenge_id <= 16; stage->challenge_id++)
            server.store.Write("challenge", std::to_string(stage->challenge_id), *stage);
    }
    ServerStagesScreen::Open();
    const auto& list = *Top<ServerStagesScreen>();
    const auto shows = [&](int stages) {
        return game->PlayUntil([&] { return list.buttonPool.usedCount() == stages; });
    };
    ASSERT_TRUE(shows(15));
    Top<ServerStagesScreen>()->OnNextPressed();
    ASSERT_TRUE(shows(1));
    // The newer ones fill the first page, so what is left for the second is a stage by the maker
    // of the samples.
    list.buttonPool.UsedObjects().front()->Get<ServerStageButton>()->OnView();
    auto* stageScreen = Top<ServerChallengeScreen>();
    ASSERT_TRUE(game->PlayUntil([&] { return UITools::IsActiveSelf(stageScreen->loadedParts); }));
    stageScreen->OpenMoreFromPlayer();
    // His four stages fit on one page. If the list stayed on its second page when the maker is
    // chosen, none of them would show.
    EXPECT_TRUE(shows(4));
    // Back must bring the second page with its 1 stage, and not the first with 15.
    Top<ServerStagesScreen>()->GoBack();
    EXPECT_TRUE(shows(1)) << "where he was";
}

} // namespace
