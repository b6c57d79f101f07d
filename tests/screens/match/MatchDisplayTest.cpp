// What players read during a frame, in the pieces that the match's screen is made of.

#include "engine/TestInterface.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/TableLayout.h"
#include "multiplayer/MultiplayerProfileData.h"
#include "multiplayer/RoomInfo.h"
#include "play/PoolGameParams.h"
#include "screens/match/boards/PlayerBreakDisplay.h"
#include "screens/match/boards/PoolScoreBoard.h"
#include "screens/match/boards/SnookerScoreBoard.h"
#include "screens/match/messages/FoulMessageWidget.h"
#include "screens/match/messages/GameMessages.h"
#include "screens/match/messages/UIAnimateMessage.h"
#include "screens/match/pause/PauseMenuSimple.h"
#include "screens/match/result/MultiplayerGameDone.h"
#include "table/PoolBall.h"
#include "ui/widgets/UISprite.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

using enum MatchDisplay::GameMessages::Conotation;

// Builds each piece of the match's screen from its template, feeds it what a match would and
// checks the labels and objects found by their paths. Callbacks made by Note append words to one
// story, so a single string proves which of them ran, how often and in which order. Time passes
// only through game.Frames, which lets a test look at a piece in the middle of an animation.
// Pieces keep their state between calls, and several tests reuse one on purpose.
class MatchDisplayTest : public testing::Test {
protected:
    // The copy hangs under the game's root and belongs to the scene; the caller only borrows the
    // reference. The component has to sit on the top object of the piece.
    template<class T> T& Make(const char* piece) {
        return *Copy(*SceneTemplates::Find(piece), &game.root).template Get<T>();
    }
    static bool IsShown(const Component& piece, const char* path) {
        return piece.Owner().FindPath(path)->IsActive();
    }
    static std::string Text(const Component& piece, const char* path) {
        return piece.Owner().FindPath(path)->Get<Label>()->Text();
    }
    // The callback holds the fixture and the bare pointer to the word, so words must be literals
    // or live as long as the callback.
    std::function<void()> Note(const char* word) {
        return [this, word] { story += word; };
    }

    TestInterface game;
    std::string story;
};

TEST_F(MatchDisplayTest, AMessageCarriesPlayOnUnlessTheNextOneComes) {
    auto& messages = Make<GameMessages>("screens/match/messages/TurnMessage");
    messages.Show("your turn", "", "", Good, 0.5f, {Note("lost ")}, {Note("lost ")});
    // A message without a second text has a label of its own; with one, title and reason are
    // written apart. Either way the text is put in capitals, and a reason gets dashes around it.
    EXPECT_EQ(Text(messages, "Message/Alone"), "YOUR TURN");
    EXPECT_FALSE(IsShown(messages, "Message/Reason"));
    game.Frames(20);
    // Coming after 20 frames, this replaces the first message, whose callbacks then never run. Its
    // own first callback shows a third message from inside the running one, so its last callback
    // is dropped too. Only the third gets to its end, which gives "shown next ".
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

    // Under an inactive parent no animation can carry play on. Show must then run both lists at
    // once and in order, despite the 5 it is given, or the match would wait forever; so the story
    // is checked without letting a frame pass.
    messages.Owner().Parent()->SetActive(false);
    messages.Show("unseen", "", "", Good, 5, {Note("on ")}, {Note("done")});
    EXPECT_EQ(story, "shown next on done");
}

TEST_F(MatchDisplayTest, AFoulGoesByItselfAndALineWaitsToBeHidden) {
    auto& foul = Make<FoulMessageWidget>("screens/match/messages/FoulMessage");
    EXPECT_FALSE(IsShown(foul, "Message"));
    foul.Play();
    game.Frames(60);
    EXPECT_TRUE(IsShown(foul, "Message"));
    game.Frames(90);
    EXPECT_FALSE(IsShown(foul, "Message"));

    auto& line = Make<UIAnimateMessage>("screens/match/messages/CenterMessage");
    line.ShowLabel("Free ball", {Note("read")});
    game.Frames(30);
    EXPECT_EQ(Text(line, "Timeline/Message/Title"), "Free ball");
    EXPECT_EQ(story, "");
    game.Frames(120);
    EXPECT_EQ(story, "read");
    // Unlike the foul, the line stays up after its callback has run, until someone hides it.
    EXPECT_TRUE(line.Owner().IsActive());
}

TEST_F(MatchDisplayTest, TheBoardShowsWhatEachPlayerHasToPot) {
    auto& board = Make<PoolScoreBoard>("screens/match/boards/PoolBoard");
    board.Init("Ann", "Bo", 0, 0, {}, {});
    board.Set8BallPottedBallsDisplayActive(true);
    board.SetActive(true);
    board.SetActivePlayer(1);
    // Until the types are decided, neither row of balls may show, even with the display switched
    // on.
    EXPECT_FALSE(IsShown(board, "Player 1/Player/Balls/Solids"));

    PoolBalls balls;
    for (const PoolBallType type :
         {PoolBallType::PoolBall3, PoolBallType::PoolBall8, PoolBallType::PoolBall9}) {
        balls.push_back(&game.app.scene.Make("Ball").Add<PoolBall>());
        balls.back()->myType = type;
    }
    PoolBall& potted = *balls.front();
    // The potted ball is still in the list, so it is passed apart to be counted as gone: its place
    // shows instead of the ball. Ball 10 was never in the list, so its place is empty as well.
    board.UpdatePottedBallsDisplay(balls, potted, nullptr); // the body has not left yet
    board.SetBallsType(1);
    EXPECT_TRUE(IsShown(board, "Player 1/Player/Balls/Solids/Place 3"));
    EXPECT_FALSE(IsShown(board, "Player 1/Player/Balls/Solids/Ball 3"));
    EXPECT_TRUE(IsShown(board, "Player 2/Player/Balls/Stripes/Ball 9"));
    EXPECT_TRUE(IsShown(board, "Player 2/Player/Balls/Stripes/Place 10"));
    EXPECT_TRUE(IsShown(board, "Player 2/Player/Balls/Stripes/Ball 8"));
}

TEST_F(MatchDisplayTest, ARowOfSnookerBallsCanSpellThemOut) {
    using enum PoolBallType;
    auto& row = *Make<PlayerBreakDisplay>("screens/match/boards/Break").ballContainer;
    row.container->SetSize(308, 30);
    row.allBalls = true;
    std::vector<SnookerBallDisplay::BallSetting> balls{{RedBall, 3}, {BlackBall, 3}, {YellowBall, 1}};
    // Show spells out 3 + 3 + 1 balls as seven entries of one ball each. It counts down the
    // caller's own list while doing so, so red and black are at 0 afterwards and the list cannot
    // be used again as it was.
    row.Show(balls);
    ASSERT_EQ(row.mySettings().size(), 7);
    EXPECT_EQ(row.mySettings()[5].ballType, BlackBall);
    EXPECT_EQ(balls[0].count + balls[1].count, 0);
    const SceneObject& first = *row.Owner().Children()[1];
    // The row fills the container from its left edge at -154, and a ball's position is its middle.
    // A ball 30 wide would thus stand at -139.
    EXPECT_FLOAT_EQ(first.transform.LocalPosition().x, (row.ballTemplate->Width() - 308) / 2);
}

TEST_F(MatchDisplayTest, TheMenuIsAsLargeAsItsButtonsAndClosesBeforeTheyAct) {
    auto& menu = Make<PauseMenuSimple>("screens/match/pause/PauseMenu");
    menu.initPosWidget = &game.Make<Widget>(2, 2, {-900, 100});
    menu.finalPosWidget = &game.Make<Widget>(2, 2, {-600, 100});
    menu.SetOnOpen(Note("open "));
    menu.SetButtons({{"close menu", {}}, {"restart", {}}, {"leave", Note("left")}});
    for (int i = 0; i < 2; i++) {
        menu.Show();
        game.Frames(30);
        EXPECT_EQ(menu.buttonsPool.usedCount(), 3);
        // The back grows with the buttons in use: 96 for each of the three and 44 around them, 332
        // in all.
        EXPECT_EQ(menu.backSprite->Height(), 3 * 96 + 44);
        EXPECT_FLOAT_EQ(menu.anim->GetTransform().Position().x, -600);
        // The first round presses "close menu", which has no callback and only closes; the second
        // presses "leave". The opening note is kept for both, hence "open open left".
        menu.buttonsPool.UsedObjects()[i == 0 ? 0 : 2]->Get<PauseMenuButton>()->OnClick();
        // The cover goes with the press itself, while the menu stays active until it has slid out.
        EXPECT_FALSE(IsShown(menu, "Cover"));
        EXPECT_TRUE(menu.Owner().IsActive()); // slides out
        game.Frames(30);
        EXPECT_FALSE(menu.Owner().IsActive());
    }
    EXPECT_EQ(story, "open open left");

    // Two lines and a picture of these sizes.
    menu.buttonWidget = &game.Make<Widget>(300, 80);
    menu.buttonWidget->leftAnchor.absolute = 20;
    menu.specialButtonWidget = &game.Make<Widget>(120, 120);
    menu.specialButtonsPool.Init(&game.root, &game.root.AddChild("Special"));
    // The component goes on the template before SetSpecialButtons, because the pool's buttons are
    // made from it.
    menu.specialButtonsPool.templateObject->Add<PauseMenuButtonSpecial>();
    menu.table->Get<Widget>()->topAnchor.absolute = -30;
    menu.table->padding.y = 5;
    menu.SetButtons({{"close menu", {}}, {"leave", {}}});
    menu.SetSpecialButtons({{"3", "cup", {}}});
    menu.Show();
    // The width is a button's 300 with 20 on either side; the picture, at 120, is narrower and
    // does not widen it.
    EXPECT_EQ(menu.backSprite->Width(), 340);
    EXPECT_EQ(menu.backSprite->Height(), 450);
}

TEST_F(MatchDisplayTest, TheResultIsLeftOnceAndNotBeforeItIsShown) {
    auto& result = Make<MultiplayerGameDone>("screens/match/result/Result");
    struct Case {
        int winnings;
        const char* text;
        int frames; // that the sequences take at least
    };
    for (const Case& c : {Case{0, "0", 25}, {1500, "1,500", 50}, {2000, "2k", 50}, {3000000, "3M", 50}}) {
        // One result serves all four cases, so every ShowAnim has to bring back a piece that the
        // case before has closed.
        story.clear();
        GameDoneParams params;
        params.winnerIndex = 0;
        params.winnings = c.winnings;
        params.onDone = Note("done");
        if (c.winnings == 0) params.onRematch = Note("again ");
        result.ShowAnim(params);
        EXPECT_EQ(Text(result, "Coins/Prize/Number"), c.text);
        EXPECT_EQ(IsShown(result, "Coins/Prize"), c.winnings > 0);
        game.Frames(c.frames);
        // The sequences are still running here, so both presses must be ignored rather than kept
        // for later.
        result.OnContinue();
        result.OnRematch();
        EXPECT_EQ(story, "");
        game.Frames(120);
        EXPECT_TRUE(IsShown(result, "Frame/Ways/Menu"));
        EXPECT_EQ(IsShown(result, "Frame/Ways/Rematch"), c.winnings == 0);
        // Without onRematch this press does nothing. With it, the callback runs but the result
        // stays open, so continuing still works; the second press to continue finds it closed and
        // adds nothing.
        result.OnRematch();
        result.OnContinue();
        result.OnContinue();
        EXPECT_EQ(story, c.winnings == 0 ? "again done" : "done");
        EXPECT_FALSE(result.Owner().IsActive());
    }
}

// Whoever the room gives cups sees them count up; a level and a mission show how far they have come.
TEST_F(MatchDisplayTest, TheResultShowsWhatTheMatchHasBrought) {
    auto& result = Make<MultiplayerGameDone>("screens/match/result/Result");
    GameDoneParams params;
    params.winnerIndex = 0;
    params.player1Profile = params.player2Profile = std::make_shared<MultiplayerProfileData>();
    params.gameParams = std::make_shared<PoolGameParams>();
    // The first player wins, so his cups count from 100 up to 120. The label for the 20 new ones
    // is there from the start and goes once they are counted in.
    params.gameParams->playerTrophiesAtStart = 100;
    params.gameParams->trophiesWhenWon = 20;
    params.roomInfo = std::make_shared<RoomInfo>();
    params.roomInfo->mt = 500, params.roomInfo->wt = 20, params.roomInfo->lt = -10;
    params.missionName = "Win three frames";
    params.prevMissionProgress = 0.5f, params.curMissionProgress = 1;
    params.isBoxWon = true;
    result.ShowAnim(params);
    EXPECT_EQ(Text(result, "Player 1/Known/Cups/New"), "20");
    EXPECT_EQ(Text(result, "Player 1/Known/Cups/Count"), "100(Cup)");
    EXPECT_EQ(Text(result, "Player 1/Rank/Number"), "1");
    game.Frames(60 * 4);
    EXPECT_EQ(Text(result, "Player 1/Known/Cups/Count"), "120(Cup)");
    EXPECT_EQ(Text(result, "Player 2/Known/Cups/Count"), "0(Cup)");
    EXPECT_FALSE(IsShown(result, "Player 1/Known/Cups/New"));
    EXPECT_EQ(result.missionFill->FillAmount(), 1);
    EXPECT_TRUE(IsShown(result, "Box"));

    // No frames pass after this call: the word and the way to the menu must be there as soon as it
    // returns.
    result.ShowDrawAnim(params);
    EXPECT_EQ(Text(result, "Draw"), "Draw");
    EXPECT_TRUE(IsShown(result, "Frame/Ways/Menu"));
}

} // namespace
