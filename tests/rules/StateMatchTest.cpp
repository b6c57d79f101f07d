#include "base/Random.h"
#include "engine/TestGame.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "match/OfferedGames.h"
#include "match/states/PoolMatchStateSerialized.h"
#include "play/GameDoneParams.h"
#include "play/PoolMatchUI.h"
#include "play/display/Moments.h"
#include "play/display/MultiplayerGameDone.h"
#include "play/turns/StateSerializerBase.h"
#include "rules/HandedShots.h"
#include "rules/StraightShooter.h"
#include "rules/states/PoolGameState.h"
#include "rules/states/SnookerState.h"

#include <gtest/gtest.h>

namespace {

// Waits for the test.
class CalledSeat : public PoolPlayerBase {
public:
    FIELDS(CalledSeat, PoolPlayerBase)
    void StartTurn(PoolBall&, const StartTurnParams& turn) override {
        turnParams = turn;
        isPlaying = true;
    }
    void StopTurn() override { isPlaying = false; }
};

// Keeps the result, and its match with it.
class KeptResult : public Component, public MatchDisplay::MultiplayerGameDone {
public:
    std::optional<GameDoneParams> result;
    void ShowAnim(const GameDoneParams& params) override { result = params; }
};

// Takes a frame to be read when play waits for it, and nothing else is shown meanwhile.
class ReadMoments : public Component, public MatchDisplay::Moments {
public:
    MatchDisplay::Moment last;
    void Tell(const PoolMatch&, const MatchDisplay::Moment& moment, Completion<> onRead) override {
        if (isReading) return;
        last = moment;
        isReading = static_cast<bool>(onRead);
        Start(Read(std::move(onRead)));
    }
    void Clear() override {}

private:
    Routine Read(Completion<> onRead) {
        co_await NextFrame{};
        isReading = false;
        onRead();
    }
    bool isReading = false;
};

// Strikes when its turn is seen, always the same way at the same table.
class StateSeat : public CalledSeat {
public:
    FIELDS(StateSeat, CalledSeat)

protected:
    void OnFrame(float) override {
        if (!isPlaying) return;
        isPlaying = false;
        MatchHitBall(StraightShot(*match));
    }
};

// A match of the written kind, as the game starts it.
class WrittenMatch {
public:
    using Written = std::vector<uint8_t>;
    explicit WrittenMatch(OfferedGame offered, const Written& goesOnFrom = {}) {
        SceneObject& seat = game.GetScene().Make("Seat");
        seat.SetActive(false);
        starter.player = &seat.Add<StateSeat>();
        auto params = ParamsOf(offered, starter);
        params->useSerializedStateGameType = true;
        if (offered == OfferedGame::Snooker) {
            params->useSnookerSerializedStateGameType = true;
            params->rulesName = RulesName::SnookerOfficialRules;
        }
        params->canCountPlayer1Time = params->canCountPlayer2Time = false;
        if (!goesOnFrom.empty()) params->writtenState = std::make_shared<StateSerializerBase>(goesOnFrom);
        starter.StartGame(params);
    }

    // Plays to the end, and answers what was written on the way: the table before each turn.
    std::vector<Written> PlayOut() {
        std::vector<Written> story;
        for (int frame = 0; !starter.match->gameDone && frame < 20 * 60 * 60; frame++) {
            game.Frame(1.0 / 20);
            const auto& last = dynamic_cast<PoolMatchStateSerialized&>(*starter.match).lastState;
            if (last && (story.empty() || story.back() != last->Bytes())) story.push_back(last->Bytes());
        }
        EXPECT_TRUE(starter.match->gameDone);
        return story;
    }

    TestGame game;
    PoolStarter& starter = *Copy(*SceneTemplates::Find("match/Play")).Get<PoolStarter>();
};

PoolGameState Read(const WrittenMatch::Written& written) {
    PoolGameState state;
    EXPECT_TRUE(state.Deserialize(written));
    return state;
}

TEST(WrittenMatches, GoOnInAnotherGameAfterAnyShot) {
    for (const OfferedGame offered : {OfferedGame::EightBall, OfferedGame::NineBall, OfferedGame::Snooker}) {
        Chance::SeedAll(3); // not every rack gives a story
        const std::vector<WrittenMatch::Written> story = WrittenMatch(offered).PlayOut();
        ASSERT_GT(story.size(), 4u);
        const PoolGameState end = Read(story.back());
        EXPECT_TRUE(end.isGameDone());

        for (const size_t part : {size_t{1}, story.size() / 3, story.size() / 2, story.size() - 3}) {
            SCOPED_TRACE(part);
            const PoolGameState otherEnd = Read(WrittenMatch(offered, story[part]).PlayOut().back());
            EXPECT_EQ(otherEnd.model->playerTagThatWonServerId, end.model->playerTagThatWonServerId);
            EXPECT_EQ(otherEnd.TurnNumber(), end.TurnNumber());
            EXPECT_EQ(otherEnd.model->gameScore->playerShots.size(),
                      end.model->gameScore->playerShots.size());
        }
    }
}

TEST(WrittenMatches, LeaveOutWhatNobodyCanHaveWritten) {
    PoolGameState state;
    EXPECT_FALSE(PoolGameState{}.Deserialize({}));
    EXPECT_FALSE(PoolGameState{}.Deserialize(state.Serialize())); // it has no id
    state.CreateUniqueStateTurnId();
    EXPECT_TRUE(PoolGameState{}.Deserialize(state.Serialize()));
    state.model->startTurnParams->activePlayerServerId = 3;
    EXPECT_FALSE(PoolGameState{}.Deserialize(state.Serialize()));
    state.model->startTurnParams->activePlayerServerId = 1;
    EXPECT_FALSE(PoolGameState::BallTypeOf(777));
    EXPECT_EQ(PoolGameState::BallTypeOf(4), PoolBallType::RedBall);
    state.model->hitBallParams->symDeltaTime = std::numeric_limits<float>::quiet_NaN();
    EXPECT_FALSE(PoolGameState{}.Deserialize(state.Serialize()));
}

// Whoever comes after a break that never came breaks himself. The pocket of the eight is called as soon as
// nothing else is left, also when time ran out in between.
TEST(WrittenMatches, GoOnWhenTimeRanOut) {
    TestGame game;
    PoolStarter& starter = *Copy(*SceneTemplates::Find("match/Play")).Get<PoolStarter>();
    SceneObject& seat = game.GetScene().Make("Seat");
    seat.SetActive(false);
    starter.player = &seat.Add<CalledSeat>();
    auto params = ParamsOf(OfferedGame::EightBall, starter);
    params->useSerializedStateGameType = true;
    params->pocketNominationType = PoolGameParams::PocketNominationType::EightBall;
    params->canCountPlayer1Time = params->canCountPlayer2Time = false;
    auto& told = game.GetScene().Make("Told").Add<ReadMoments>();
    starter.ui->moments.Set(&told);
    starter.StartGame(params);
    PoolMatch& match = *starter.match;
    const auto turn = [&] {
        for (int i = 0; i < 80; i++)
            game.Frame(0.05);
        const PoolPlayerBase& player = *match.GetActivePlayer();
        EXPECT_TRUE(player.isPlaying);
        const StartTurnParams& begun = player.turnParams;
        EXPECT_EQ(begun.isFirstBreak, begun.bounds->boundsType == PositionBoundsType::FirstBreak);
        return std::to_string(player.playerTag) + (begun.isFirstBreak                 ? " breaks"
                                                   : begun.isNominationOfPocketNeeded ? " calls"
                                                                                      : " plays");
    };
    const auto strike = [&](const char* shot) {
        match.GetActivePlayer()->MatchHitBall(
            {.cueBallPosition = match.cueBall->body().currentTransform.position});
        HandedShots(match).Write(*match.gameType->currentHit, shot);
        for (const auto& event : match.gameType->currentHit->events)
            event->time = std::numeric_limits<float>::infinity(); // there is nothing to see
    };
    const auto play = [&](const char* shot) {
        strike(shot);
        return turn();
    };
    EXPECT_EQ(turn(), "0 breaks");
    match.OnShotComplete(true);
    EXPECT_EQ(turn(), "1 breaks");
    match.OnShotComplete(true);
    EXPECT_EQ(turn(), "0 breaks");
    EXPECT_EQ(play("c1 2v 3v 4v 5v 6v 10v 11v 12v 13v 14v 15v"), "0 plays");
    EXPECT_EQ(play("c7 7v"), "0 plays");
    EXPECT_EQ(told.last.count, 12) << "the pot that gives the groups counts in the run, too";
    EXPECT_EQ(play("c1 1v"), "0 calls");
    match.OnShotComplete(true);
    EXPECT_EQ(turn(), "1 plays"); // the nine is still there
    match.OnShotComplete(true);
    EXPECT_EQ(turn(), "0 calls");

    auto& end = game.GetScene().Make("End").Add<KeptResult>();
    match.ui->gameDoneScreen.Set(&end);
    strike("c8 8v");
    for (int i = 0; i < 400 && !end.result; i++)
        game.Frame(0.05);
    ASSERT_TRUE(end.result);
    EXPECT_EQ(end.result->score1, 8); // the eight counts
    EXPECT_EQ(end.result->score2, 6);
}

// Another device numbers the seats the other way round.
TEST(WrittenMatches, TellSnookerAsTheServerNumbersThePlayers) {
    WrittenMatch first(OfferedGame::Snooker);
    PoolMatch& match = *first.starter.match;
    int& ownId = first.starter.gameParams->multiplayerParams.myServerId;
    SnookerState state(match);
    HitInfo& hit = *match.gameType->currentHit;
    match.gameType->SetActivePlayerTag(0);
    hit.playerThatHit = nullptr;
    hit.turnNumber = 7;
    ownId = 1;
    state.SaveLocalStateToModel(hit);
    EXPECT_EQ(state.stateModel->activePlayerServerId, 1);
    EXPECT_EQ(state.stateModel->currentHit->playerThatHitServerId, -1);

    SnookerState read(match);
    ASSERT_TRUE(read.Deserialize(state.Serialize()));
    EXPECT_EQ(read.TurnNumber(), 7);
    ownId = 0;
    read.RecreateLocalStateFromModel(*match.gameType);
    EXPECT_EQ(match.gameType->activePlayerTag(), 1);
    EXPECT_FALSE(hit.playerThatHit);

    EXPECT_FALSE(read.Deserialize({}));
    state.stateModel->currentHit->hitBallParams->newVelocity->x = std::numeric_limits<float>::infinity();
    EXPECT_FALSE(read.Deserialize(state.Serialize()));
}

} // namespace

DESCRIBED(StateSeat)
DESCRIBED(CalledSeat)
