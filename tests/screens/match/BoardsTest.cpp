// The boards along the upper edge: who plays, how long, and how the frame stands.

#include "display/boards/FrameVerdict.h"
#include "display/boards/PlayerBallsBreakDisplay.h"
#include "display/boards/PlayerBreakDisplay.h"
#include "display/boards/PoolScoreBoard.h"
#include "display/boards/PoolVSScoreBoard.h"
#include "display/boards/SimpleLeadRankDisplay.h"
#include "display/boards/SimplifiedScoreDisplay.h"
#include "display/boards/SnookerScoreBoard.h"
#include "display/boards/StageProgressControl.h"

#include "display/balls/UIPoolBall.h"
#include "display/messages/MultiplayerSpeechBubble.h"
#include "multiplayer/MultiplayerProfileData.h"
#include "people/AvatarDisplay.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/stages/PoolChallenges.h"
#include "rules/snooker/SnookerGameType.h"
#include "screens/match/TestPieces.h"
#include "table/PoolBall.h"
#include "ui/widgets/UIRemoteImage.h"
#include "ui/widgets/UISprite.h"
#include "ui/widgets/UIStack.h"

#include <gmock/gmock.h>

namespace {

using enum PoolBallType;
using testing::ElementsAre;
using testing::HasSubstr;

// A match that makes no players, table or balls of its own, so a test can fill in just the parts
// that a board reads.
class SilentMatch : public PoolMatch {
public:
    FIELDS(SilentMatch, Component)
    void CreateChallengeBotPlayer() override {}
    void CreatePlayer1() override {}
    void CreatePlayer2() override {}
    // Hands out the cue ball whatever is asked for, so cueBall must be set before anything calls
    // this.
    PoolBall& CreateBall(float) override { return *cueBall; }
    void BuildTable() override {}
};

// A game whose score is whatever the test writes into scores. The seat is used as an index without
// a check, so it has to be 0 or 1.
class ScoredGame : public PoolGameType {
public:
    FIELDS(ScoredGame, Component)
    std::array<int, 2> scores{};
    int GetScoreForPlayer(int seat) const override { return scores[static_cast<size_t>(seat)]; }
};

// Counts as a human player, for the test in which the verdict speaks to the player by name.
class FriendsSeat : public PoolPlayerBase {
public:
    bool isHumanPlayer() const override { return true; }
};

class ScoreBoards : public TestPieces<> {
protected:
    // The copy is switched on here, so a test doesn't depend on whether its template was saved
    // active.
    template<class T> T& Make(const char* piece) {
        SceneObject& made = Copy(*SceneTemplates::Find(piece), &game.root);
        made.SetActive(true);
        return *made.template GetBelow<T>();
    }
    template<class T = Widget> static T& Part(const Component& piece, const char* path) {
        return *piece.Owner().FindPath(path)->Get<T>();
    }

    // Puts together a frame that can be asked for its balls and scores but isn't played. Game,
    // match, starter and ui are linked by hand. The cue ball is just one of match.balls; a test
    // that needs match.cueBall sets it itself.
    ScoredGame& Lay(std::initializer_list<PoolBallType> types) {
        SceneObject& object = game.app.scene.Make("Match");
        object.SetActive(false); // it is only asked
        auto& frame = object.Add<ScoredGame>();
        auto& match = object.Add<SilentMatch>();
        frame.match = &match;
        match.starter = &object.Add<PoolStarter>();
        match.ui = &object.Add<PoolMatchUI>();
        for (const PoolBallType type : types) {
            match.balls.push_back(&game.app.scene.Make("Ball").Add<PoolBall>());
            match.balls.back()->myType = type;
            match.balls.back()->inGame = true;
            // The shot's state at its start lists the same balls as the match, so both ways of
            // looking at the table agree.
            frame.currentHit->stateAtStart.state.push_back({.ball = match.balls.back(), .isInGame = true});
        }
        return frame;
    }
};

TEST_F(ScoreBoards, FadeOverWhenTheTurnChanges) {
    auto& board = Make<PoolScoreBoard>("screens/match/boards/PoolBoard");
    board.Init("Ann", "Bo", 0, 0, {}, {});
    const Widget &panel1 = Part(board, "Player 1/Panel"), &panel2 = Part(board, "Player 2/Panel");
    board.SetActivePlayer(0);
    EXPECT_EQ(panel1.Alpha(), 1);
    EXPECT_EQ(panel2.Alpha(), 0);
    board.SetActivePlayer(1);
    game.Frames(7);
    // The second call comes in the middle of the fade and must not start it again. One frame later
    // the panel is near half; after a new start it would still be close to 1.
    board.SetActivePlayer(1); // every turn says so again
    game.Frames(1);
    EXPECT_NEAR(panel1.Alpha(), 0.5f, 0.2f);
    game.Frames(20);
    EXPECT_EQ(panel1.Alpha(), 0);
    EXPECT_EQ(panel2.Alpha(), 1);
    // The waiting player's side is dimmed, not hidden.
    EXPECT_NEAR(Part(board, "Player 1/Player").Alpha(), 0.62f, 0.01f);
}

TEST_F(ScoreBoards, WhatAPlayerSaysStaysThreeSecondsOfRealTime) {
    auto& board = Make<SnookerScoreBoard>("screens/match/boards/SnookerBoard");
    board.Init("Ann", "Bo", 0, 0, {}, {}, false);
    // At a tenth of the speed a message timed by the game clock would stay ten times as long and
    // still be there at the end.
    GameClock::Current().SetScale(0.1f);
    board.ShowMessage(1, "Nice shot!");
    game.Frames(120);
    // The new text starts the time again. Counted from the first message, 290 frames have passed
    // at the next check, yet it still shows; 190 frames after the second it is gone.
    board.ShowMessage(1, "Well played!");
    game.Frames(170);
    EXPECT_TRUE(IsShown(board, "Message 2"));
    EXPECT_FALSE(IsShown(board, "Message 1"));
    game.Frames(20);
    EXPECT_FALSE(IsShown(board, "Message 2"));
}

TEST_F(ScoreBoards, ABreakShowsFromTwoKindsOfBallsOn) {
    auto& board = Make<SnookerScoreBoard>("screens/match/boards/SnookerBoard");
    board.Init("Ann", "Bo", 0, 0, {}, {}, false);
    PlayerBreak visit;
    // Three reds are three pots but one kind of ball, so the break gets no line yet.
    visit.turns.resize(3);
    for (PlayerTurn& turn : visit.turns)
        turn.pottedBallType = {RedBall};
    board.SetPlayerBreak(0, visit);
    EXPECT_FALSE(IsShown(board, "Break 1/Line"));
    EXPECT_TRUE(IsShown(board, "Match/Series"));
    // Leaves two turns, a red and a black.
    visit.turns.pop_back();
    visit.turns[1].pottedBallType = {BlackBall};
    board.SetPlayerBreak(0, visit);
    EXPECT_TRUE(IsShown(board, "Break 1/Line"));
    EXPECT_FALSE(IsShown(board, "Break 2/Line"));
    EXPECT_FALSE(IsShown(board, "Match/Series")); // the break needs its place
    // 1 for the red and 7 for the black make 8. The brackets belong to the color tags around the
    // number.
    EXPECT_THAT(Text(board, "Break 1/Line/Points"), HasSubstr("]8["));
    // A foul takes the line away, though the pots are still in the visit.
    visit.isFoul = true;
    board.SetPlayerBreak(0, visit);
    EXPECT_FALSE(IsShown(board, "Break 1/Line"));
}

TEST_F(ScoreBoards, TheLatestPictureCounts) {
    // Stands in for the network: it notes the addresses asked for and loads nothing. It holds the
    // download weakly, so latest expires as soon as the avatar lets go of it.
    struct Downloads : ImageDownloads {
        std::shared_ptr<Download> Begin(const std::string& url, EncodingType,
                                        std::function<void(std::shared_ptr<Texture>)>) override {
            asked.push_back(url);
            const auto made = std::make_shared<Download>();
            latest = made;
            return made;
        }
        std::vector<std::string> asked;
        std::weak_ptr<Download> latest;
    };
    const auto downloads = std::make_shared<Downloads>();
    *ImageDownloads::current = downloads;
    auto& avatar = Make<AvatarDisplay>("ui/Portrait");
    avatar.ShowUrlOrSprite("https://example.com/a.png", "portrait-mara");
    EXPECT_FALSE(IsShown(avatar, "Picture"));
    EXPECT_FALSE(downloads->latest.expired());
    // An empty name cancels the download by releasing it and shows the default picture.
    avatar.Show("");
    EXPECT_TRUE(downloads->latest.expired()); // and can't come late
    EXPECT_EQ(Part<UISprite>(avatar, "Picture").SpriteName(), "Avatar");
    // An address of a local file must not reach the downloads. The list of what was asked stays as
    // it was, and the avatar shows its sign for a missing photo.
    avatar.ShowUrl("file:///etc/passwd");
    EXPECT_THAT(downloads->asked, ElementsAre("https://example.com/a.png"));
    EXPECT_TRUE(IsShown(avatar, "Photo/Missing"));
}

TEST_F(ScoreBoards, TheBoardShowsWhatEachPlayerHasToPot) {
    auto& board = Make<PoolScoreBoard>("screens/match/boards/PoolBoard");
    board.Init("Ann", "Bo", 0, 0, {}, {});
    board.Set8BallPottedBallsDisplayActive(true);
    board.SetActive(true);
    board.SetActivePlayer(1);
    EXPECT_FALSE(IsShown(board, "Player 1/Player/Balls/Solids"));

    PoolBalls balls;
    for (const PoolBallType type :
         {PoolBallType::PoolBall3, PoolBallType::PoolBall8, PoolBallType::PoolBall9}) {
        balls.push_back(&game.app.scene.Make("Ball").Add<PoolBall>());
        balls.back()->myType = type;
    }
    PoolBall& potted = *balls.front();
    // The 3 is still in balls, but as the potted ball it must already show as an empty place.
    board.UpdatePottedBallsDisplay(balls, potted, nullptr); // the body has not left yet
    board.SetBallsType(1);
    EXPECT_TRUE(IsShown(board, "Player 1/Player/Balls/Solids/Place 3"));
    EXPECT_FALSE(IsShown(board, "Player 1/Player/Balls/Solids/Ball 3"));
    EXPECT_TRUE(IsShown(board, "Player 2/Player/Balls/Stripes/Ball 9"));
    EXPECT_TRUE(IsShown(board, "Player 2/Player/Balls/Stripes/Place 10"));
    EXPECT_TRUE(IsShown(board, "Player 2/Player/Balls/Stripes/Ball 8"));
    // Now some other ball is the potted one. The 3 is in the list and shows again, so each update
    // works from its arguments and not from earlier pots.
    board.UpdatePottedBallsDisplay(balls, game.app.scene.Make("Ball").Add<PoolBall>(), nullptr);
    EXPECT_TRUE(IsShown(board, "Player 1/Player/Balls/Solids/Ball 3")); // it has come back
}

TEST_F(ScoreBoards, ARowOfSnookerBallsCanSpellThemOut) {
    using enum PoolBallType;
    auto& row = *Make<PlayerBreakDisplay>("screens/match/boards/Break").ballContainer;
    row.container->SetSize(308, 30);
    // Gives each ball an entry of its own instead of one entry with a count: 3 + 3 + 1 = 7. Reds
    // take 0 to 2, blacks 3 to 5 and the yellow 6.
    row.allBalls = true;
    std::vector<SnookerBallDisplay::BallSetting> balls{{RedBall, 3}, {BlackBall, 3}, {YellowBall, 1}};
    row.Show(balls);
    ASSERT_EQ(row.mySettings().size(), 7);
    EXPECT_EQ(row.mySettings()[5].ballType, BlackBall);
    // Show counts the caller's own list down while it spells it out, so the list can't be used for
    // a second call.
    EXPECT_EQ(balls[0].count + balls[1].count, 0);
    const SceneObject& first = *row.Owner().Children()[1];
    // The row is 308 wide around its middle, so the left edge is at -154 and the first ball's
    // center half a ball further in. A ball 30 wide would be at -139.
    EXPECT_FLOAT_EQ(first.transform.LocalPosition().x, (row.ballTemplate->Width() - 308) / 2);
}

// -- Versus

TEST_F(ScoreBoards, AChangeOfTurnDuringAnotherMarksTheRightSide) {
    auto& board = Make<PoolVSScoreBoard>("screens/match/boards/VersusBoard");
    // There are no sides before Show has made them.
    EXPECT_FALSE(board.GetPlayer(0));
    board.Show(2);
    const PoolVSScoreBoardPlayer &own = *board.GetPlayer(0), &other = *board.GetPlayer(1);
    board.SetActivePlayer(0);
    game.Frames(5);
    // Comes five frames into the first change. The mark moves to the other side at once, while the
    // panels need some frames to follow and must end up on the same side.
    board.SetActivePlayer(1);
    EXPECT_FALSE(own.isActive());
    EXPECT_TRUE(other.isActive());
    game.Frames(40);
    EXPECT_EQ(Part(own, "Panel").Alpha(), 0);
    EXPECT_EQ(Part(other, "Panel").Alpha(), 1);
    EXPECT_GT(other.Owner().FindPath("Player/Portrait")->transform.LocalPosition().x, 100); // mirrored

    // Showing one side hides the second but keeps its object, so GetPlayer(1) can still be read.
    // The turn is forgotten as well.
    board.Show(1);
    EXPECT_FALSE(board.GetPlayer(1)->Owner().IsActive());
    EXPECT_FALSE(board.GetPlayer(0)->isActive());
}

TEST_F(ScoreBoards, TheVersusClockShowsWholeSecondsAndTheLastOnesPop) {
    auto& board = Make<PoolVSScoreBoard>("screens/match/boards/VersusBoard");
    board.Show(2);
    const PoolVSScoreBoardPlayer& side = *board.GetPlayer(0);
    struct Case {
        float now, before;
        const char* text;
        bool pops;
    };
    // Writes 7 first, which shows in the next step whether the label was touched.
    board.SetTimeRemaining(0, 7, 8, 0.5f, true);
    // The label changes when a whole second is crossed. From 5.9 to 5.1 none is, so the 7 stays.
    // From 6 to 5.9 it becomes 5, rounded down, without a pop. From 5.1 to 4.9 it becomes 4 and
    // pops.
    for (const Case& c : {Case{5.1f, 5.9f, "7", false}, {5.9f, 6, "5", false}, {4.9f, 5.1f, "4", true}}) {
        board.SetTimeRemaining(0, c.now, c.before, 0.5f, false);
        EXPECT_EQ(side.timeLabel->Text(), c.text);
        EXPECT_EQ(side.timeLabelInAnimation->isPlaying(), c.pops);
    }
    // Time was set for seat 0, so the other side shows no clock.
    EXPECT_FALSE(board.GetPlayer(1)->timeFillSprite->Owner().IsActive());
}

TEST_F(ScoreBoards, OnlyTheLeaderboardPlaceAskedForLastCounts) {
    // Keeps the callbacks by player instead of answering, so the test decides when and in which
    // order the answers come.
    struct Positions : LeaderboardPositionInfoManager {
        void GetPlayerPostion(const std::string& pid, OnAnswer onAnswer) override { waiting[pid] = onAnswer; }
        std::map<std::string, OnAnswer> waiting;
    };
    const auto positions = std::make_shared<Positions>();
    *LeaderboardPositionInfoManager::instance = positions;
    const auto placed = [](int index) {
        auto position = std::make_shared<LeaderboardPositionInfoManager::PlayerPosition>();
        position->leadPositions.AddNew().leaderboardIndex = index;
        return position;
    };
    auto& side = Make<PoolVSScoreBoardPlayer>("screens/match/boards/VersusSide");
    SimpleLeadRankDisplay& place = *side.leaderboardRanking;
    side.SetPlayerProfile(std::make_shared<MultiplayerProfileData>(), false, "", true);
    EXPECT_FALSE(place.Owner().IsActive()); // nobody to ask for
    place.Owner().SetActive(true);
    place.InitWithPlayerId("ann", "Ann");
    // Asked for before the first answer is there, so the answer for ann comes too late and must
    // change nothing.
    place.InitWithPlayerId("bo", "Bo");
    positions->waiting["ann"](placed(0));
    EXPECT_EQ(place.myLabel->Text(), "Bo");
    EXPECT_FALSE(place.myLabel->Owner().IsActive()); // still loading
    positions->waiting["bo"](placed(4));
    // The index counts from 0, so 4 is the fifth place.
    EXPECT_EQ(place.myLabel->Text(), "5th place");
    place.InitWithPlayerId("cy", "Cy");
    // Without a position the name is shown instead, and the label must not stay hidden as it is
    // while loading.
    positions->waiting["cy"](nullptr);
    EXPECT_EQ(place.myLabel->Text(), "Cy");
    EXPECT_TRUE(place.myLabel->Owner().IsActive());
}

// -- How a frame stands

std::string Told(const NeededBalls::BallSettings& balls) {
    // Writes each entry as count x points: two reds and two blacks read "2x1 2x7 ".
    std::string text;
    for (const auto& ball : balls)
        text += std::to_string(ball.count) + "x" + std::to_string(GetScoreForBallType(ball.ballType)) + " ";
    return text;
}

TEST_F(ScoreBoards, KnowTheBallsThatAPlayerStillNeeds) {
    const ScoredGame& colors = Lay({CueBall, BrownBall, BlueBall, PinkBall, BlackBall});
    EXPECT_EQ(Told(NeededBalls::GetBallSettingsForScore(colors, 0, 0, 44)), "1x4 1x5 1x6 1x7 ");
    // Balls are taken in their order until the points are enough. For 10 points 4 + 5 = 9 is one
    // short, so the pink is needed, too.
    EXPECT_EQ(Told(NeededBalls::GetBallSettingsForScore(colors, 10)), "1x4 1x5 1x6 ");
    // From 10 to 16 there are 6 points to make: 4 is too little, 4 + 5 is enough.
    EXPECT_EQ(Told(NeededBalls::GetBallSettingsToGetToScore(colors, 10, 16)), "1x4 1x5 ");
    EXPECT_EQ(Told(NeededBalls::GetBallSettingsToGetToScore(colors, 16, 16)), "");

    ScoredGame& reds = Lay({CueBall, RedBall, RedBall, YellowBall, BlackBall});
    EXPECT_EQ(Told(NeededBalls::GetBallSettingsForScore(reds, 0, 0, 25)), "2x1 2x7 ");
    // Each red brings a black with it, so two of them make 2 * (1 + 7) = 16. For 17 the yellow has
    // to follow.
    EXPECT_EQ(Told(NeededBalls::GetBallSettingsToGetToScore(reds, 0, 17)), "2x1 2x7 1x2 ");
    // The visit's last pot was a red, so a color is due before the next red, and the black alone
    // is enough.
    reds.currentHit->playerBreak.turns.resize(1); // a color is on
    reds.currentHit->playerBreak.turns[0].pottedBallType = {RedBall};
    EXPECT_EQ(Told(NeededBalls::GetBallSettingsForScore(reds, 0, 0, 14)), "1x7 ");
}

TEST_F(ScoreBoards, SayWhenAFrameIsAboutToBeDecided) {
    struct Case {
        std::initializer_list<PoolBallType> balls;
        std::array<int, 2> scores;
        int player;
        const char* text;
    };
    using Balls = std::initializer_list<PoolBallType>;
    // These two are worth 6 + 7 = 13 points. The whole list is worth 1 + 7 for the red and its
    // black and 27 for the colors, 35 in all.
    const Balls two = {PinkBall, BlackBall},
                all = {RedBall, YellowBall, GreenBall, BrownBall, BlueBall, PinkBall, BlackBall};
    // At 58:50 the pink makes it 64, and 14 ahead is more than the 7 left, so one pot wins. At
    // 50:50 the pink leads by 6 and the black is needed, too. A lead of 38 is 3 more than the 35
    // left, which takes one snooker. The text speaks to seat 0, even where player is 1.
    for (const Case& c : {Case{all, {0, 0}, 0, ""},
                          {two, {50, 50}, 0, "[FFFF00]2[-] Pots To Win"},
                          {two, {50, 63}, 0, ""}, // all that is left brings a draw
                          {two, {58, 50}, 0, "[FFFF00]Win Shot[-]"},
                          {two, {40, 60}, 0, "Opponent Won, You Need 2 Snookers"},
                          {{BlackBall}, {60, 40}, 0, "You Won, Opponent Needs 2 Snookers"},
                          {all, {38, 0}, 1, "Opponent Needs 1 Snookers"},
                          {all, {0, 38}, 1, "You Need 1 Snookers"}}) {
        const ScoredGame& frame = Lay(c.balls);
        TableScoreList left;
        // The first ball of each list is the ball on, so the order within the lists matters.
        const PoolBallType on = c.balls.begin()[0];
        left.GetMaxPointsLeftOnTableListed(frame.match->balls, on, false);
        const FrameVerdict verdict{.left = left,
                                   .redsScore = GetMaxPointsLeftOnTable(frame.match->balls, RedBall, false),
                                   .scores = c.scores,
                                   .player = c.player,
                                   .snookersToWin = 2};
        // snookersToWin is 2: from two snookers on the frame is called won, while with one the
        // text says just who needs it.
        EXPECT_EQ(verdict.Text(), c.text) << c.scores[0] << ":" << c.scores[1];
    }
}

TEST_F(ScoreBoards, NameWhoNeedsSnookers) {
    // The message is about the one who isn't at the table. With seat 0 there it is the opponent;
    // with seat 1 it is you, or the first of the names.
    const auto told = [](int player, const FrameVerdict::Names& names = {}) {
        return FrameVerdict::ForPots({}, player, names); // who is at the table is safe
    };
    EXPECT_EQ(told(0), "Opponent Needs Snookers");
    EXPECT_EQ(told(1), "You Need Snookers");
    EXPECT_EQ(told(0, {"Ann", "Bo"}), "Bo Needs Snookers");
    EXPECT_EQ(told(1, {"Ann", "Bo"}), "Ann Needs Snookers");

    // With a color on there is always a pot to name.
    const std::vector<SnookerBallDisplay::BallSetting> two{{PinkBall, 1}, {BlackBall, 1}};
    // There are 13 points left. A lead of 14 is out of reach and 12 behind can be made up with
    // both balls. At 13 behind they bring no more than a draw, so nothing is said.
    const auto stands = [&](int lead) { return FrameVerdict::ForLead(lead, 13, two, 0, {}); };
    EXPECT_EQ(stands(14), "Opponent Needs Snookers");
    EXPECT_EQ(stands(-12), "[FFFF00]2[-] Pots To Win");
    EXPECT_EQ(stands(-13), "");
    EXPECT_EQ(stands(-14), "You Need Snookers");
    EXPECT_EQ(FrameVerdict::ForLead(7, 7, {}, 0, {}), ""); // the black may still bring a draw
}

TEST_F(ScoreBoards, SpeakToWhoHasChosenNoName) {
    auto& standing =
        *Make<SnookerScoreBoard>("screens/match/boards/SnookerBoard").GetBelow<SimplifiedScoreDisplay>();
    PoolMatch& match = *Lay({CueBall, BlackBall}).match;
    // A second game on the same object, linked to the same match. This one keeps points for each
    // player, which the display reads.
    auto& frame = match.Owner().Add<SnookerGameType>();
    frame.match = &match;
    match.cueBall = match.balls.front();
    match.players.push_back(&match.Owner().Add<FriendsSeat>());
    // The black is worth 7, so seat 0 can't make up 20 points by potting.
    frame.GetScoreObjectForPlayer(1)->points = 20;
    PoolGameParams& params = *match.starter->gameParams;
    params.player2Name = "Bo";
    for (const auto& [name, told] : {std::pair{"You", "You Need Snookers"}, {"Ann", "Ann Needs Snookers"}}) {
        // The name is changed between two calls on the same frame, so SetScores has to read it
        // each time. "You" as a name also decides between Need and Needs.
        params.player1Name = name;
        standing.SetScores(frame);
        EXPECT_EQ(standing.verdictLabel->Text(), told);
    }
}

TEST_F(ScoreBoards, EveryLeadAndAllThatIsLeftCanBeReadWhole) {
    const auto& board = Make<SnookerScoreBoard>("screens/match/boards/SnookerBoard");
    for (const auto& [path, word] :
         {std::pair{"Standing/Left", " Left"}, {"Standing/Way 1/Lead", " Behind"}}) {
        Label& label = *board.Owner().FindPath(path)->Get<Label>();
        // 147 is the highest break in snooker without a foul before it. Digits may differ in
        // width, so the longest text need not belong to the largest number and all of them are
        // tried.
        for (int points = 0; points <= 147; points++) {
            label.SetText(std::to_string(points) + word);
            EXPECT_LE(label.NaturalWidth(), static_cast<float>(label.Width())) << label.Text();
        }
    }
}

TEST_F(ScoreBoards, ALevelWithMovesShowsNoCueBallsOfTheStageBefore) {
    auto& board = Make<StageProgressControl>("screens/match/boards/StageBoard");
    // Counts by the objects' own switches, so it makes no difference whether something above them
    // is hidden.
    const auto shown = [&] {
        return std::ranges::count_if(board.Owner().FindPath("Whites")->Children(),
                                     &SceneObject::IsActiveSelf);
    };
    const auto stage = std::make_shared<Challenge>();
    stage->numCueBalls = 4;
    board.Init(stage, "Stage", MatchDisplay::StageStars::None);
    board.Show({.cueBallsLeft = 3});
    // All four places stay, though one ball has been used.
    EXPECT_EQ(shown(), 4);
    // The same board and stage again, but counted in moves. The four whites of before must be
    // cleared, not just left alone.
    board.Init(stage, "Level", MatchDisplay::StageStars::None);
    board.Show({.movesLeft = 9});
    EXPECT_EQ(shown(), 0);
}

TEST_F(ScoreBoards, TheLastGoalMakesRoomForTheNextTarget) {
    auto& board = Make<StageProgressControl>("screens/match/boards/StageBoard");
    const auto stage = std::make_shared<Challenge>();
    stage->challenges.resize(3);
    board.Init(stage, "Stage", MatchDisplay::StageStars::None);
    board.ShowGoals({});
    auto& row = *board.Owner().FindPath("Goals")->Get<UIStack>();
    const auto shown = [&] {
        // The row needs frames to arrange its parts, so what is shown is read after two of them.
        game.Frames(2);
        std::vector<Widget*> parts;
        for (const auto& part : row.Owner().Children())
            if (part->IsActiveSelf()) parts.push_back(part->Get<Widget>());
        return parts;
    };
    // Three parts have two gaps between them. Starting at minus one gap evens out the one added
    // with each part: -g + 3 * (w + g) = 3w + 2g.
    float room = -row.gap; // for the goals alone
    for (const Widget* goal : shown())
        room += static_cast<float>(goal->Width()) + row.gap;
    row.SetWidth(static_cast<int>(room));
    EXPECT_EQ(shown().size(), 3);
    // The row is now exactly as wide as its three goals, so the target fits in only if goals give
    // way. At least one part must remain beside it.
    board.ShowNextTarget("Difficult!");
    const std::vector<Widget*> parts = shown();
    ASSERT_GT(parts.size(), 1);
    EXPECT_LT(parts.size(), 4);
    EXPECT_EQ(parts.front()->Owner().name, "Next");
    // An empty text takes the target away, and the goals that made room come back.
    board.ShowNextTarget("");
    EXPECT_EQ(shown().size(), 3);
}

TEST_F(ScoreBoards, AnEmptyTableLeavesTheBarsEmpty) {
    auto& standing =
        *Make<SnookerScoreBoard>("screens/match/boards/SnookerBoard").GetBelow<SimplifiedScoreDisplay>();
    ScoredGame& frame = Lay({CueBall});
    standing.SetScores(frame);
    // No points made and none left: the share of nothing must come out as 0.
    EXPECT_EQ(standing.displays[0].fillSprite->FillAmount(), 0);
    frame.scores = {30, 10};
    standing.SetScores(frame);
    // With 30:10 and nothing left the leader's bar is full, not three quarters of the 40 points
    // made.
    EXPECT_EQ(standing.displays[0].fillSprite->FillAmount(), 1);
    EXPECT_EQ(Text(standing, "Way 2/Lead"), "[FFFFFF]20[-] Behind");
}

TEST_F(ScoreBoards, ARunAtEightBallFillsItsPlaces) {
    auto& display = Make<PlayerBallsBreakDisplay>("screens/match/boards/BallsBreak");
    ScoredGame& frame = Lay({CueBall});
    frame.currentHit->playerIndexThatHasStripes = 1;
    const auto places = [&] {
        std::vector<float> x;
        for (const auto& place : display.ballsPool.UsedObjects())
            x.push_back(place->transform.LocalPosition().x);
        return x;
    };
    // Adds one shot with one pot to the score. Shots by the same seat in a row form a visit, so
    // the order of these calls matters.
    const auto pot = [&](int player, PoolBallType type) {
        auto shot = std::make_shared<GameScore::PlayerShot>();
        shot->playerIndex = player;
        shot->potted.push_back({type, {}});
        frame.gameScore.AddShot(std::move(shot));
    };
    display.SetFromEightBall(frame, 0);
    // Seat 1 has the stripes, so seat 0 plays solids. Nothing is potted yet and all eight places
    // are there.
    EXPECT_EQ(places().size(), 8);
    EXPECT_EQ(display.displayLabel->Text(), "Solids");
    const float first = places()[0];

    pot(0, PoolBall1);
    // Seat 1's pot ends the first visit of seat 0. The 2 and the 3 form the current one, which
    // gives the two in a row below.
    pot(1, PoolBall9);
    pot(0, PoolBall2);
    pot(0, PoolBall3);
    display.orientation = PlayerBallsBreakDisplay::Orientation::Right;
    display.SetFromEightBall(frame, 0);
    EXPECT_EQ(places().size(), 7); // without the one of an earlier visit
    // Turned to the right, the row is mirrored: the first place has the same distance from the
    // middle on the other side, though there is one place less.
    EXPECT_EQ(places()[0], -first);
    EXPECT_EQ(display.displayLabel->Text(), "2X In Row");
    // With these the seven solids are down, 1 to 7, and the next pot can win.
    for (const PoolBallType type : {PoolBall4, PoolBall5, PoolBall6, PoolBall7})
        pot(0, type);
    display.SetFromEightBall(frame, 0);
    EXPECT_EQ(display.displayLabel->Text(), "Win Shot!");
}

TEST(TimerColors, TheFirstFullerBandCounts) {
    const Color red{1, 0, 0, 1}, white{1, 1, 1, 1}, green{0, 1, 0, 1};
    // The second band names just a limit and one color, so time makes no difference there.
    const std::vector<TimerColors::ColorDef> bands{{0.25f, red, white, true, 2}, {0.5f, green}};
    EXPECT_EQ(TimerColors::GetColor({}, 1, 0), (Color{0, 1, 1, 1}));
    EXPECT_EQ(TimerColors::GetColor(bands, 0.1f, 0), red);
    EXPECT_EQ(TimerColors::GetColor(bands, 0.1f, 1.5f), white); // stays there for a while
    // The share must be below a limit to take its band, so 0.25 falls to the second one, and 0.9,
    // above both limits, stays with the last.
    EXPECT_EQ(TimerColors::GetColor(bands, 0.25f, 0), green);
    EXPECT_EQ(TimerColors::GetColor(bands, 0.9f, 0), green);
}

} // namespace

// The two classes that use FIELDS are named here, after the unnamed namespace has been closed.
DESCRIBED(SilentMatch)
DESCRIBED(ScoredGame)
