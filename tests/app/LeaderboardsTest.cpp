#include "app/PlayedGame.h"
#include "engine/widgets/Label.h"
#include "foundation/requests/KoruServerConstants.h"
#include "screens/menus/MenuHeader.h"
#include "screens/menus/MultiplayerProfileDialog.h"
#include "screens/social/LeaderboardEntry.h"
#include "screens/social/LeaderboardsLayer.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <gmock/gmock.h>

namespace {

using namespace ProtoModels;

class Leaderboards : public testing::Test {
protected:
    PlayedGame game;
    template<class Layer> static Layer* Top() {
        return NavigationManager::instance()->TopLayer()->Get<Layer>();
    }
    void Tap(Vector2 point) {
        game.Tap(point);
        game.Frames(30);
    }
    static std::vector<std::string> Lines(const LeaderboardsLayer& screen) {
        std::vector<std::string> lines;
        for (const auto& object : screen.leadItems.UsedObjects()) {
            const auto& line = *object->Get<LeaderboardEntry>();
            const auto& label = UITools::IsActiveSelf(line.person)  ? line.rankLabel
                                : UITools::IsActiveSelf(line.range) ? line.rangeName
                                                                    : line.gapLabel;
            lines.push_back(label->Text());
        }
        return lines;
    }
    static std::shared_ptr<Lead::Leaderboard::Ranking> Player(int place) {
        auto player = std::make_shared<Lead::Leaderboard::Ranking>();
        player->leaderboardIndex = place;
        player->playerId = "p" + std::to_string(place);
        player->name = "Ann";
        return player;
    }
};

TEST_F(Leaderboards, HaveADoorWhereThereIsAServerAndSayWhenItCannotBeReached) {
    Tap({792, 48}); // the tab
    const SceneObject* rooms = NavigationManager::instance()->TopLayer();
    EXPECT_FALSE(game.GetScene().Find<MenuHeader>()->leaderboards->IsActive()) << "nobody could answer";
    *KoruServerConstants::otherUrlBase = "http://127.0.0.1:1/";
    Tap({485, 48});
    Tap({792, 48});
    Tap({1136, 660});
    auto* screen = Top<LeaderboardsLayer>();
    ASSERT_TRUE(screen);
    EXPECT_TRUE(UITools::IsActiveSelf(screen->retryButton));
    Tap({60, 660}); // back
    EXPECT_EQ(NavigationManager::instance()->TopLayer(), rooms);
}

TEST_F(Leaderboards, TellWhomTheyLeaveOut) {
    Lead lead;
    auto& board = lead.leaderboards.AddNew();
    for (const int place : {0, 1, 2, 7, 8})
        board.rankings.Add(Player(place));
    board.player = Player(7);
    board.totalInLead = 50;
    lead.leaderboards.AddNew(); // nobody there
    LeaderboardsLayer::Open(std::make_shared<LeaderboardsAdapter>(lead));
    game.Frames(30);
    auto* screen = Top<LeaderboardsLayer>();
    ASSERT_TRUE(screen);
    EXPECT_THAT(Lines(*screen),
                testing::ElementsAre("1", "2", "3", "4 players", "8", "9", "41 more players"));

    Tap({300, 400}); // a row
    ASSERT_TRUE(Top<MultiplayerProfileDialog>());
    NavigationManager::instance()->Pop();
    game.Frames(30);
    EXPECT_EQ(Lines(*screen).size(), 7u) << "the answer is still there";
    Tap({330, 564}); // the second leaderboard
    EXPECT_THAT(Lines(*screen), testing::IsEmpty());
}

TEST_F(Leaderboards, HeadRangesWithWhatTheyPay) {
    CombinationLeads leads;
    auto& board = leads.segmentedLeaderboards.AddNew();
    board.totalInLead = 5;
    const auto add = [&](const char* name, std::vector<int> places, bool pays) {
        auto& range = board.rankRange.AddNew();
        range.name = name;
        if (pays) range.prizes = std::make_shared<Lead::Leaderboard::Prize>();
        for (const int place : places)
            range.players.Add(Player(place));
    };
    add("First", {0}, true);
    board.rankRange[0]->prizes->prize_cash = 25; // no coins at all
    add("Best", {1, 2}, true);
    add("Nobody", {}, true);
    add("Others", {3, 4}, false);
    LeaderboardsLayer::Open(std::make_shared<LeaderboardsAdapter>(leads));
    EXPECT_THAT(Lines(*Top<LeaderboardsLayer>()), testing::ElementsAre("1", "Best", "2", "3", "4", "5"));
    const auto& first = *Top<LeaderboardsLayer>()->leadItems.UsedObjects().front()->Get<LeaderboardEntry>();
    EXPECT_EQ(first.prizeLabel->Text(), "prize 25 (Cash)");
}

} // namespace
