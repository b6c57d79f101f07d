// What players read during a frame, in the pieces that the match's screen is made of.

#include "engine/TestInterface.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "engine/widgets/Label.h"
#include "screens/match/FoulMessageWidget.h"
#include "screens/match/GameMessages.h"
#include "screens/match/PoolScoreBoard.h"
#include "screens/match/UIAnimateMessage.h"
#include "table/PoolBall.h"

#include <gtest/gtest.h>

namespace {

using enum MatchDisplay::GameMessages::Conotation;

// Builds single pieces of the screen from their templates and lets callbacks write into story, so
// one string shows which of them ran and in what order.
class MatchDisplayTest : public testing::Test {
protected:
    template<class T> T& Make(const char* piece) {
        return *Copy(*SceneTemplates::Find(piece), &game.root).template Get<T>();
    }
    static bool IsShown(const Component& piece, const char* path) {
        return piece.Owner().FindPath(path)->IsActive();
    }
    static std::string Text(const Component& piece, const char* path) {
        return piece.Owner().FindPath(path)->Get<Label>()->Text();
    }
    // Words are joined as they are, so they bring their own blanks. The lambda keeps the pointer
    // and not the text, which is fine for literals.
    std::function<void()> Note(const char* word) {
        return [this, word] { story += word; };
    }

    TestInterface game;
    std::string story;
};

TEST_F(MatchDisplayTest, AMessageCarriesPlayOnUnlessTheNextOneComes) {
    auto& messages = Make<GameMessages>("screens/match/TurnMessage");
    // Replaced after twenty frames, this message must run neither of its lists.
    messages.Show("your turn", "", "", Good, 0.5f, {Note("lost ")}, {Note("lost ")});
    EXPECT_EQ(Text(messages, "Message/Alone"), "YOUR TURN");
    EXPECT_FALSE(IsShown(messages, "Message/Reason"));
    game.Frames(20);
    // The first list runs before the second. Here it shows another message, which takes over, so
    // the second list of this one is dropped.
    messages.Show("foul", "ball in hand", "", Bad, 0.5f, {[&] {
                      story += "shown ";
                      messages.Show("next", "", "", Good, 0.1f, {}, {Note("next ")});
                  }},
                  {Note("lost ")});
    EXPECT_EQ(Text(messages, "Message/Title"), "FOUL");
    EXPECT_EQ(Text(messages, "Message/Reason"), "- BALL IN HAND -");
    EXPECT_TRUE(IsShown(messages, "Message/Reason"));
    game.Frames(200);
    EXPECT_EQ(story, "shown next ");

    // No frame passes from here on. A message that can't be seen has to run both lists within
    // Show, in their order, or play would wait for it.
    messages.Owner().Parent()->SetActive(false);
    messages.Show("unseen", "", "", Good, 5, {Note("on ")}, {Note("done")});
    EXPECT_EQ(story, "shown next on done");
}

TEST_F(MatchDisplayTest, AFoulGoesByItselfAndALineWaitsToBeHidden) {
    auto& foul = Make<FoulMessageWidget>("screens/match/FoulMessage");
    EXPECT_FALSE(IsShown(foul, "Message"));
    foul.Play();
    // Seen after 60 frames and gone after 150, without a call to hide it.
    game.Frames(60);
    EXPECT_TRUE(IsShown(foul, "Message"));
    game.Frames(90);
    EXPECT_FALSE(IsShown(foul, "Message"));

    auto& line = Make<UIAnimateMessage>("screens/match/CenterMessage");
    line.ShowLabel("Free ball", {Note("read")});
    game.Frames(30);
    EXPECT_EQ(Text(line, "Timeline/Message/Title"), "Free ball");
    EXPECT_EQ(story, "");
    game.Frames(120);
    EXPECT_EQ(story, "read");
    // The callback tells that the line was read, but the object stays active until someone hides
    // it.
    EXPECT_TRUE(line.Owner().IsActive());
}

TEST_F(MatchDisplayTest, TheBoardShowsWhatEachPlayerHasToPot) {
    auto& board = Make<PoolScoreBoard>("screens/match/PoolBoard");
    board.Init("Ann", "Bo", 0, 0, {}, {});
    board.Set8BallPottedBallsDisplayActive(true);
    board.SetActive(true);
    board.SetActivePlayer(1);
    EXPECT_FALSE(IsShown(board, "Panel 1"));
    EXPECT_TRUE(IsShown(board, "Player 2/Portrait/Ring"));
    EXPECT_FALSE(IsShown(board, "Player 1/Balls/Solids"));

    PoolBalls balls;
    for (const PoolBallType type :
         {PoolBallType::PoolBall3, PoolBallType::PoolBall8, PoolBallType::PoolBall9}) {
        balls.push_back(&game.app.scene.Make("Ball").Add<PoolBall>());
        balls.back()->myType = type;
    }
    PoolBall& potted = *balls.front();
    // The potted ball is still in the list, so it is handed over separately to be counted as gone.
    board.UpdatePottedBallsDisplay(balls, potted, nullptr); // the body has not left yet
    // Seat 1 gets the stripes, which leaves the solids to Player 1. The 3 was potted, so its empty
    // place shows there.
    board.SetBallsType(1);
    EXPECT_TRUE(IsShown(board, "Player 1/Balls/Solids/Place 3"));
    EXPECT_FALSE(IsShown(board, "Player 1/Balls/Solids/Ball 3"));
    EXPECT_TRUE(IsShown(board, "Player 2/Balls/Stripes/Ball 9"));
    // The 10 isn't among the balls at all and shows as a place, just like a potted one.
    EXPECT_TRUE(IsShown(board, "Player 2/Balls/Stripes/Place 10"));
    EXPECT_TRUE(IsShown(board, "Player 2/Balls/Stripes/Ball 8"));
}

TEST(TimerColors, TheFirstFullerBandCounts) {
    const Color red{1, 0, 0, 1}, white{1, 1, 1, 1}, green{0, 1, 0, 1};
    // Bands are searched from the front, so their limits have to rise.
    const std::vector<TimerColors::ColorDef> bands{{0.25f, red, white, true, 2}, {0.5f, green}};
    EXPECT_EQ(TimerColors::GetColor({}, 1, 0), (Color{0, 1, 1, 1}));
    EXPECT_EQ(TimerColors::GetColor(bands, 0.1f, 0), red);
    EXPECT_EQ(TimerColors::GetColor(bands, 0.1f, 1.5f), white); // stays there for a while
    // A limit doesn't belong to its own band: 0.1 is below 0.25 and takes the first, 0.25 itself
    // takes the second. Beyond the last limit, as with 0.9, the last band holds.
    EXPECT_EQ(TimerColors::GetColor(bands, 0.25f, 0), green);
    EXPECT_EQ(TimerColors::GetColor(bands, 0.9f, 0), green);
}

} // namespace
