/*
 * Checks the order in which a match, its rules, its seats and its recorder call one another. The
 * seats, the rules and the recorder append a line to one shared story, and a test compares the
 * lines told since it last looked. A strike goes from the seat through the match to the rules; the
 * end of a shot or of the time goes to the rules, which swap the players and let the match start
 * the next turn. Further tests hold that turn back with a message, and restore a recorded board.
 */
#include "play/MatchRecorder.h"
#include "play/PoolMatchUI.h"
#include "play/TestMatch.h"
#include "play/display/GameMessages.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using Story = std::vector<std::string>;

std::string Seat(const PoolPlayerBase& player) { return "seat " + std::to_string(player.playerTag); }

class AnsweringSeat : public PoolPlayerBase {
public:
    // Set by the fixture while the seat is being added. It is used without a null check, so it
    // must be there before the first turn starts.
    Story* story = nullptr;

    void StartTurn(PoolBall&, const StartTurnParams& turn) override {
        isPlaying = true;
        turnParams = turn;
        story->push_back(Seat(*this) + " aims" + (turn.canMoveCueBall ? ", cue ball in hand" : ""));
    }
    void OnOtherPlayerStartTurn(PoolBall&, const StartTurnParams&) override {
        story->push_back(Seat(*this) + " waits");
    }
    // Writes nothing to the story, so the expected lists have no line for a turn that stops.
    void StopTurn() override { isPlaying = false; }

    // Strikes along x from where the cue ball lies now. The sign picks the direction: 0.6 rolls
    // towards the object ball at x = 0.5, and -0.1 rolls away from it and touches nothing.
    void Strike(float speed) {
        HitBallParams hit;
        hit.cueBallPosition = aimingBall()->body().currentTransform.position;
        hit.newVelocity = {speed, 0, 0};
        isPlaying = false;
        MatchHitBall(hit);
    }
};

// Two players take turns at one object ball; a shot that touches nothing is a foul.
class TouchTheBallGame : public PoolGameType {
public:
    Story* story = nullptr;

    void Init(PoolMatch& poolMatch, std::shared_ptr<Challenge> challenge) override {
        PoolGameType::Init(poolMatch, challenge);
        currentHit->Init(*this);
        story->push_back("Init");
    }
    void SetUpGame(int startingPlayer) override {
        story->push_back("SetUpGame");
        // Comes before the players and StartGame, which asks the match for the active player.
        SetActivePlayerTag(startingPlayer);
        match->CreatePlayer1();
        match->CreatePlayer2();
        match->cueBall->MoveInGame(*match);
        PoolBall& ball = match->CreateBall(1);
        ball.Init(PoolBallType::PoolBall1, match.Get());
        ball.body().currentTransform.position = {0.5f, 0, 0};
        ball.MoveInGame(*match);
        match->starter->selectedTableConfig->ApplyPhysicsDefinitionsToWorld(*match->world);
    }
    void StartGame() override {
        story->push_back("StartGame");
        match->StartTurn(*match->GetActivePlayer(), true, true, {});
    }
    void OnPlayerHitBall(PoolPlayerBase& player, const HitBallParams& hit) override {
        story->push_back(Seat(player) + " strikes");
        currentHit->playerThatHit = &player;
        currentHit->hitBallParams = hit;
        match->ApplyForceToCue(hit);
    }
    // A body that carries no PoolBall yields null and is skipped, so contacts with anything but a
    // ball never count. What BallHitBall records here is what OnShotComplete later looks for in
    // the events.
    void OnCollision(KoruPhysics::Collision& collision) override {
        auto* ball = collision.body1.body->GetUserData<PoolBall>();
        auto* other = collision.body2.body->GetUserData<PoolBall>();
        if (!ball || !other) return;
        story->push_back("balls touch");
        currentHit->BallHitBall(*ball, *other, collision);
    }
    void OnShotComplete() override {
        // No recorded contact between balls means a foul. This has to be read before EndTurn,
        // which clears the hit.
        currentHit->isFoul = currentHit->events.empty();
        story->push_back(currentHit->isFoul ? "foul" : "fair shot");
        playerBreak().FinishTurn(*currentHit, currentHit->isFoul, false, TurnFinishReason::ShotComplete);
        EndTurn();
    }
    void OnTimeout() override {
        story->push_back("time is up");
        currentHit->isFoul = true;
        EndTurn();
    }
    // Starts the next turn from the completion of a message, so the turn waits for as long as the
    // message does. The lambda may run after this method has returned, hence it copies inHand and
    // positionType; the active player is looked up when it runs.
    void ContinueFromShot(ContinueFromPointOption option, PositionBoundsType positionType) override {
        const bool inHand = option == ContinueFromPointOption::StartTurnWithFoul;
        match->ui->gameMessages->Show(
            "next", "", "", MatchDisplay::GameMessages::Conotation::Good, 1, {[this, inHand, positionType] {
                match->StartTurn(*match->GetActivePlayer(), inHand, false,
                                 CueBallRepositionBounds{.boundsType = positionType});
            }},
            {});
    }
    void OnLeave() override { story->push_back("OnLeave"); }

private:
    // Shared by a finished shot and a timeout. The turn is stopped while the old player is still
    // the active one, then the tag goes from 0 to 1 or from 1 to 0. The foul flag is read after
    // Clear, so ball in hand depends on Clear leaving that flag alone.
    void EndTurn() {
        currentHit->Clear();
        match->StopTurn();
        SetActivePlayerTag((activePlayerTag() + 1) % 2);
        match->OnContinueFromPoint(currentHit->isFoul ? ContinueFromPointOption::StartTurnWithFoul
                                                      : ContinueFromPointOption::StartTurn);
    }
};

// Puts its lines in brackets, which tells them apart from those of the seats and the rules in the
// same story.
class WritingRecorder : public MatchRecorder {
public:
    explicit WritingRecorder(Story& story) : story(story) {}
    void OnMatchStart(PoolMatch&) override { story.push_back("(start)"); }
    void OnPlayerStartTurn(PoolPlayerBase&, PoolMatch&, const StartTurnParams&) override {
        story.push_back("(turn)");
    }
    void OnPlayerHitBall(PoolMatch&, const HitBallParams&) override { story.push_back("(strike)"); }
    void OnTurnComplete(PoolMatch&) override { story.push_back("(turn complete)"); }

private:
    Story& story;
};

// A message that is on the screen until somebody lets it go.
class HeldMessage : public Component, public MatchDisplay::GameMessages {
public:
    Completion<> onShown;
    // Keeps the first completion instead of running it, so that a test decides when the message is
    // over. The second one is dropped.
    void Show(const std::string&, const std::string&, const std::string&, Conotation, float,
              Completion<> onShowComplete, Completion<>) override {
        onShown = std::move(onShowComplete);
    }
};

class Turns : public testing::Test {
protected:
    // The seats and the recorder come first, because match.Init already creates the players and
    // reports the start. The rules are initialised before the match, so "Init" precedes
    // "SetUpGame" in the story.
    void SetUp() override {
        for (int seat = 0; seat < 2; seat++)
            match.seats.push_back([this](SceneObject& object) -> PoolPlayerBase& {
                return object.Add<AnsweringSeat>([this](AnsweringSeat& seat) { seat.story = &story; });
            });
        table.starter.gameParams->matchRecorder = std::make_shared<WritingRecorder>(story);
        game.Init(match, nullptr);
        match.Init(table.starter, game);
    }
    AnsweringSeat& SeatAt(int seat) { return static_cast<AnsweringSeat&>(*match.GetPlayer(seat)); }
    // Hands over the lines and leaves the story empty, so an expectation sees just what happened
    // since the previous call.
    Story Told() { return std::exchange(story, {}); }

    Story story;
    TestTable table;
    TestMatch& match = table.GetScene().Make("Match").Add<TestMatch>();
    TouchTheBallGame& game =
        table.GetScene().Make("Game").Add<TouchTheBallGame>([this](auto& added) { added.story = &story; });
};

TEST_F(Turns, GoRoundBetweenSeatsRulesAndMatch) {
    EXPECT_THAT(Told(), ElementsAre("Init", "SetUpGame", "(start)", "StartGame", "(turn)",
                                    "seat 0 aims, cue ball in hand", "seat 1 waits"));
    EXPECT_EQ(SeatAt(0).turnParams.bounds->boundsType, PositionBoundsType::FirstBreak);

    SeatAt(0).Strike(0.6f);
    EXPECT_THAT(Told(), ElementsAre("seat 0 strikes", "(strike)"));
    EXPECT_TRUE(match.IsAnyBallMoving());
    match.PlayShot();
    EXPECT_THAT(Told(), ElementsAre("balls touch"));
    match.OnShotComplete(false);
    EXPECT_THAT(Told(), ElementsAre("fair shot", "(turn complete)", "(turn)", "seat 1 aims", "seat 0 waits"));
    EXPECT_EQ(game.currentHit->continueFromPointOption, ContinueFromPointOption::StartTurn);

    SeatAt(1).Strike(-0.1f);
    match.PlayShot();
    match.OnShotComplete(false);
    EXPECT_THAT(Told(), ElementsAre("seat 1 strikes", "(strike)", "foul", "(turn complete)", "(turn)",
                                    "seat 0 aims, cue ball in hand", "seat 1 waits"));

    // Passing true reports that time ran out, though nobody has struck. It counts as a foul, so
    // seat 1 gets the cue ball in hand, and the recorder hears of no completed turn.
    match.OnShotComplete(true);
    match.OnLeaveButtonPressed();
    EXPECT_THAT(Told(), ElementsAre("time is up", "(turn)", "seat 1 aims, cue ball in hand", "seat 0 waits",
                                    "OnLeave"));
    EXPECT_TRUE(match.gameDone);
}

TEST_F(Turns, WaitForAMessageOnlyWhileThereIsOne) {
    HeldMessage& message = table.GetScene().Make("Message").Add<HeldMessage>();
    match.ui->gameMessages.Set(&message);
    // Throws away the lines that SetUp caused.
    Told();
    match.OnShotComplete(true);
    EXPECT_THAT(Told(), ElementsAre("time is up"));
    message.onShown();
    EXPECT_THAT(Told(), ElementsAre("(turn)", "seat 1 aims, cue ball in hand", "seat 0 waits"));

    // With the message gone there is nothing to wait for, so the turn starts within the same call.
    message.Destroy();
    match.OnShotComplete(true);
    EXPECT_THAT(Told(), ElementsAre("time is up", "(turn)", "seat 0 aims, cue ball in hand", "seat 1 waits"));
}

TEST_F(Turns, SeeTheSameTableAfterItIsPutBack) {
    BoardState before;
    before.RecordStatesFromMatch(match);
    before.score = 5;
    SeatAt(0).Strike(2);
    match.PlayShot();
    PoolBall& potted = *match.balls[1];
    potted.MoveOutOfGame(match, true);
    // Puts the body where a potted ball's body would be, so that SetState also has to bring it
    // back to the world of the table.
    match.pocketWorld->AddPhysicsBody(&potted.body());
    EXPECT_EQ(before.numBallsInGame(), 0); // of the balls as they are
    BoardState after;
    after.RecordStatesFromMatch(match);
    EXPECT_FALSE(before == after);

    // Restores the balls but does not make the scores equal: recording from the match does not
    // give the second state the 5 that was set by hand.
    before.SetState(match);
    after.RecordStatesFromMatch(match);
    EXPECT_FALSE(before == after); // the score
    after.score = 5;
    EXPECT_TRUE(before == after);
    EXPECT_FALSE(match.IsAnyBallMoving());
    EXPECT_TRUE(match.world->ContainsBody(&potted.body()));
    EXPECT_FLOAT_EQ(potted.GetTransform().Position().y, 7.9f);

    // The recorded state knows nothing of a ball made after it, and restoring must take such a
    // ball out of the game.
    PoolBall& later = match.CreateBall(1); // of the next rack
    later.MoveInGame(match);
    before.SetState(match);
    EXPECT_FALSE(later.inGame);
}

} // namespace
