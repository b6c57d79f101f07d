#include "engine/text/Format.h"
#include "match/OfferedGames.h"
#include "multiplayer/MIntro.h"
#include "play/PoolMatchUI.h"
#include "rules/HandedShots.h"
#include "rules/states/StateSnookerGameType.h"

#include <gtest/gtest.h>

#include <functional>

namespace {

class PatientSeat : public PoolPlayerBase {
public:
    FIELDS(PatientSeat, PoolPlayerBase)

    void StartTurn(PoolBall&, const StartTurnParams& turn) override {
        isPlaying = true;
        turnParams = turn;
    }
    void StopTurn() override { isPlaying = false; }
};

class PointsReader : public Component, public MatchDisplay::Moments {
public:
    int points = -1;

    void Tell(const PoolMatch&, const MatchDisplay::Moment& moment, Completion<> onRead) override {
        points = moment.points;
        onRead();
    }
};

// A frame by the official rules, whose shots are told in words.
class OfficialFrame : public testing::Test {
protected:
    OfficialFrame() {
        SceneObject& seat = scene.GetScene().Make("Seat");
        seat.SetActive(false);
        starter.player = &seat.Add<PatientSeat>();
        params = ParamsOf(OfferedGame::Snooker, starter);
        params->useSerializedStateGameType = params->useSnookerSerializedStateGameType = true;
        params->rulesName = RulesName::SnookerOfficialRules;
        params->numBalls = 2;
        params->canCountPlayer1Time = params->canCountPlayer2Time = false;
        starter.StartGame(params);
        Wait();
    }
    PoolMatch& Match() const { return *starter.match; }
    StateSnookerGameType& Game() const { return dynamic_cast<StateSnookerGameType&>(*Match().gameType); }
    PoolBall& Ball(const std::string& name) const { return HandedShots(Match()).Ball(name); }
    void Put(const std::string& name, Vector3 place) const {
        place.y = starter.selectedTableConfig->ballY();
        Ball(name).body().currentTransform.position = place;
    }
    void LeaveBlack() const {
        for (const char* ball : {"r", "r", "y", "g", "n", "b", "p"})
            Ball(ball).MoveOutOfGame(Match(), false);
    }
    void Wait() {
        for (int i = 0; i < 10; i++)
            scene.Frame(0.05);
    }

    // The answer tells the score, and what the next player may do.
    std::string Play(const std::string& shot, const std::function<void()>& leaveTable = {}) {
        PoolPlayerBase& player = *Match().GetActivePlayer();
        EXPECT_TRUE(player.isPlaying);
        const auto& cue = Match().cueBall->body().currentTransform;
        player.MatchHitBall(
            {.cueBallPosition = cue.position, .cueBallRotation = cue.rotation, .spin = nextSpin});
        HandedShots(Match()).Write(*Game().currentHit, shot);
        if (leaveTable) leaveTable();
        Wait();
        return Turn();
    }
    std::string Turn() const {
        const std::string score =
            Text::Format("{0}:{1} ", Game().GetScoreForPlayer(0), Game().GetScoreForPlayer(1));
        if (Match().gameDone) return score + "won by " + std::to_string(Game().playerThatWon()->playerTag);
        const PoolPlayerBase& player = *Match().GetActivePlayer();
        const StartTurnParams& turn = player.turnParams;
        return score + "seat " + std::to_string(player.playerTag) + " on " + EnumText(turn.ballOnType) +
               (turn.canMoveCueBall ? ", in hand" : "") + (turn.canPutBallsBack ? ", put back?" : "") +
               (Game().currentHit->isFreeBall ? ", free ball" : "") +
               (turn.isHavingTouchingBall() ? ", touching" : "");
    }

    TestGame scene;
    PoolStarter& starter = *Copy(*SceneTemplates::Find("match/Play")).Get<PoolStarter>();
    std::shared_ptr<PoolGameParams> params;
    Vector3 nextSpin;
};

TEST_F(OfficialFrame, GoesItsWay) {
    EXPECT_EQ(Turn(), "0:0 seat 0 on RedBall, in hand");
    EXPECT_EQ(Play("cr rv"), "1:0 seat 0 on AnyColorBall");
    EXPECT_EQ(Play("ck kv"), "8:0 seat 0 on RedBall");
    EXPECT_TRUE(Ball("k").inGame);
    EXPECT_EQ(Play("cr"), "8:0 seat 1 on RedBall");              // a dry shot is no foul
    EXPECT_EQ(Play("cr cv"), "12:0 seat 0 on RedBall, in hand"); // from the D
    EXPECT_EQ(Play("cb"), "12:5 seat 1 on RedBall, put back?");  // the wrong ball first
    EXPECT_EQ(Play("cr rv pv"), "18:5 seat 0 on YellowBall");    // the dearest ball of a foul counts
    EXPECT_TRUE(Ball("p").inGame);
    EXPECT_EQ(Play("cy yv"), "20:5 seat 0 on GreenBall");
    EXPECT_FALSE(Ball("y").inGame);
    EXPECT_EQ(Play("cg gv"), "23:5 seat 0 on BrownBall");
    EXPECT_EQ(Play("cn nv cv"), "23:9 seat 1 on BrownBall, in hand"); // a foul brings it back
    EXPECT_EQ(Play("cn"), "23:9 seat 0 on BrownBall");
    EXPECT_EQ(Play("cn nv"), "27:9 seat 0 on BlueBall");
    EXPECT_EQ(Play("cb bv"), "32:9 seat 0 on PinkBall");
    EXPECT_EQ(Game().playerThatWonByScore(), Match().GetPlayer(0)); // 13 are left, and a break goes on
    EXPECT_EQ(Play("cp"), "32:9 won by 0");
}

// Whoever looks reads what a foul brings him, and no older points.
TEST_F(OfficialFrame, TellsThePointsOfAFoul) {
    auto& listener = scene.GetScene().Make("Listener").Add<PointsReader>();
    Match().ui->moments.Set(&listener);
    Play("cr rv");
    Play("ck kv");
    EXPECT_EQ(listener.points, 0);
    Play("cb");
    EXPECT_EQ(listener.points, 5);
    Play("cr cv");
    EXPECT_EQ(listener.points, 4);
    Match().OnShotComplete(true); // his time is up
    Wait();
    EXPECT_EQ(listener.points, 7);
}

TEST_F(OfficialFrame, AMissIsPlayedAgainFromWhereItWas) {
    const Vector3 place = Ball("r").body().currentTransform.position;
    EXPECT_EQ(Play("cb", [&] { Put("r", {0.3f, 0, 0.2f}); }), "0:5 seat 1 on RedBall, put back?");
    Game().OnPutBallsBack();
    Wait();
    EXPECT_EQ(Turn(), "0:5 seat 0 on RedBall, in hand");
    EXPECT_LT(Distance(Ball("r").body().currentTransform.position, place), 1e-4f);
    EXPECT_EQ(Play("cr rv"), "1:5 seat 0 on AnyColorBall");
    Game().OnPutBallsBack(); // nobody offered it
    Wait();
    EXPECT_EQ(Turn(), "1:5 seat 0 on AnyColorBall");
}

// What could be put back when it was played first, no longer can.
TEST_F(OfficialFrame, AMissAfterAMissIsPlayedAgainWithItsSpin) {
    EXPECT_EQ(Play("cb"), "0:5 seat 1 on RedBall, put back?");
    nextSpin = {0, 0.5f, 0};
    EXPECT_EQ(Play("cb"), "5:5 seat 0 on RedBall, put back?");
    Game().OnPutBallsBack();
    Wait();
    EXPECT_EQ(Turn(), "5:5 seat 1 on RedBall");
    const StartTurnParams& turn = Match().GetPlayer(1)->turnParams;
    EXPECT_TRUE(turn.adjustStartSpin);
    EXPECT_EQ(turn.startSpin, nextSpin);
}

TEST_F(OfficialFrame, AFoulThatSnookersGivesAFreeBall) {
    const float r = starter.selectedTableConfig->ballRadius();
    const auto leaveWall = [&] { // before the only red
        Put("c", {-1, 0, 0.5f});
        Put("y", {-1 + 2.2f * r, 0, 0.5f - 2.1f * r});
        Put("g", {-1 + 2.2f * r, 0, 0.5f});
        Put("n", {-1 + 2.2f * r, 0, 0.5f + 2.1f * r});
        Ball("r").MoveOutOfGame(Match(), false);
        Put("r", {1, 0, 0.5f});
    };
    EXPECT_EQ(Play("cb", leaveWall), "0:5 seat 1 on RedBall, put back?, free ball");
    EXPECT_EQ(Play("cy yv"), "0:6 seat 1 on AnyColorBall"); // it is worth a red
    EXPECT_TRUE(Ball("y").inGame);
}

TEST_F(OfficialFrame, ATouchingBallIsPlayedAwayFrom) {
    const float r = starter.selectedTableConfig->ballRadius();
    const auto leaveTouching = [&] {
        Put("c", {0.2f, 0, 0.4f});
        Put("r", {0.2f + 2.001f * r, 0, 0.4f});
    };
    EXPECT_EQ(Play("cr", leaveTouching), "0:0 seat 1 on RedBall, touching");
    EXPECT_EQ(Play("c|"), "0:0 seat 0 on RedBall, touching"); // it counts as hit
    EXPECT_EQ(Play("cr"), "0:4 seat 1 on RedBall, touching"); // but must not be moved
    auto& opponent = params->multiplayerParams.opponentIntro;
    opponent = std::make_shared<MIntro>();
    opponent->roomIntro = std::make_shared<ProtoModels::Snooker::RoomIntroMessage>();
    opponent->roomIntro->version = 2; // an earlier game wants a red to be hit nevertheless
    EXPECT_EQ(Play("cb", leaveTouching), "5:4 seat 0 on RedBall, put back?, touching");
    opponent->roomIntro->version = 3;
    EXPECT_EQ(Play("cb"), "5:4 seat 1 on RedBall, touching");
}

TEST_F(OfficialFrame, WhoeverLosesItOnTheBlackReadsWhy) {
    for (const bool isLate : {false, true}) {
        EXPECT_EQ(Play("ck", [&] { LeaveBlack(); }), "0:7 seat 1 on BlackBall, put back?");
        EXPECT_EQ(Play("ck"), "0:7 seat 0 on BlackBall");
        if (isLate) Match().OnShotComplete(true); // his time is up
        Wait();
        EXPECT_EQ(isLate ? Turn() : Play("ck kv cv"), "0:14 won by 1");
        EXPECT_EQ(Game().decidedBy,
                  isLate ? "You could not catch up any more" : "A foul on the black ended the frame");
        starter.StartGame(params);
        Wait();
    }
}

TEST_F(OfficialFrame, LevelScoresAreDecidedByTheBlack) {
    EXPECT_EQ(Play("ck", [&] { LeaveBlack(); }), "0:7 seat 1 on BlackBall, put back?");
    EXPECT_EQ(Play("c|"), "7:7 seat 0 on BlackBall, put back?");
    const auto leaveNothing = [&] { Ball("k").MoveOutOfGame(Match(), false); };
    EXPECT_EQ(Play("ck", leaveNothing), "7:7 seat 1 on BlackBall, in hand");
    EXPECT_EQ(Play("ck kv"), "7:14 won by 1");
    EXPECT_EQ(Game().decidedBy, "");
}

} // namespace

DESCRIBED(PatientSeat)
