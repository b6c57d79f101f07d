/*
 * Checks that a list of 65 shots can be scrolled to its end, that it follows the running shot, and
 * that its head describes the run being shown. The fixture fills the list and lets some frames
 * pass before a test looks at positions. IsSeen then compares a row with the scroll window in
 * world coordinates, which works wherever the content has been moved to.
 */
#include "display/replay/ReplayScreen.h"

#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "screens/match/TestPieces.h"

namespace {

class ShotList : public TestPieces<> {
protected:
    ShotList() {
        list.Init("You", std::vector<ReplayScreen::Shot>(65), {});
        game.Frames(20);
    }
    // Corner 0 gives the lower edge and corner 2 the upper one. Both have to lie within the
    // window, so a row that is cut off counts as not seen.
    bool IsSeen(int shot) {
        const auto row =
            list.listElementPool.UsedObjects()[static_cast<size_t>(shot)]->Get<Widget>()->WorldCorners();
        const auto window = list.scrollView->GetPanel().WorldCorners();
        return row[0].y >= window[0].y && row[2].y <= window[2].y;
    }

    // Built after the game of the base class, into which Make copies the piece, and before the
    // constructor's body, which already fills it.
    ReplayScreen& list = Make<ReplayScreen>("screens/match/replay/Shots");
};

TEST_F(ShotList, ReachesTheLastShot) {
    EXPECT_TRUE(IsSeen(0) && IsSeen(4));
    EXPECT_FALSE(IsSeen(20));
    list.scrollView->OnScroll(-12); // twelve notches
    game.Frames(5);
    EXPECT_TRUE(IsSeen(14));
    // Far more than the list is long. The scrolling has to stop at the end, with the last row
    // still wholly in view.
    list.scrollView->OnScroll(-1000);
    game.Frames(5);
    EXPECT_TRUE(IsSeen(64));
}

TEST_F(ShotList, FollowsTheShotThatRuns) {
    list.SetActive(40, 0);
    game.Frames(20);
    EXPECT_TRUE(IsSeen(40));
    // Row 41 is visible once the list has gone to row 40, so the position must stay exactly the
    // same and not merely close.
    const Vector3 place = list.scrollView->GetTransform().LocalPosition();
    list.SetActive(41, 0); // is in view already
    game.Frames(20);
    EXPECT_EQ(list.scrollView->GetTransform().LocalPosition(), place);
}

TEST_F(ShotList, TellsWhoseRunItIs) {
    EXPECT_FALSE(IsShown(list, "Column/Head/Owner"));
    auto ranking = std::make_shared<ReplayScreen::Ranking>();
    ranking->playerId = "somebody";
    ranking->score = "1250";
    ranking->score2 = "95.5";
    ranking->leaderboardIndex = 2;
    list.ShowRanking(ranking, "");
    EXPECT_EQ(Text(list, "Column/Head/Owner/Texts/Run/Score"), "1,250 PTS");
    // 95.5 seconds are 1 minute and 35 seconds, with the fraction dropped. The place counts from
    // zero, so index 2 reads "3rd".
    EXPECT_EQ(Text(list, "Column/Head/Owner/Texts/Run/Time"), "01:35");
    EXPECT_EQ(Text(list, "Column/Head/Owner/Texts/Standing/Place"), "3rd");
    EXPECT_EQ(Text(list, "Column/Head/Owner/Texts/Standing/Rank"), "no rank");
    // A time that is no number is shown as it came. The ranking is shared and changed in place,
    // and ShowRanking is called again to bring the change to the labels.
    ranking->score2 = "soon"; // from elsewhere
    list.ShowRanking(ranking, "Gold");
    EXPECT_EQ(Text(list, "Column/Head/Owner/Texts/Run/Time"), "soon");
    ranking->playerId = ""; // the player's own, where there are no lists
    ranking->leaderboardIndex = -1;
    list.ShowRanking(ranking, "");
    EXPECT_FALSE(IsShown(list, "Column/Head/Owner/Texts/Standing"));
}

} // namespace
