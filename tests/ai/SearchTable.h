#pragma once

#include "ai/pool/PoolAIPlayer.h"
#include "ai/pool/SearchUtilities.h"
#include "base/Vector3Ex.h"
#include "engine/TestGame.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "rules/framework/MatchBalls.h"
#include "rules/framework/MatchStart.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <gtest/gtest.h>

#include <algorithm>

// Thinks like any opponent, but strikes only when the test says so.
class SearchingSeat : public PoolAIPlayer {
public:
    FIELDS(SearchingSeat, PoolAIPlayer)

    void Init(PoolMatch& poolMatch, int seat) override {
        PoolAIPlayer::Init(poolMatch, seat);
        difficultyEstimation = DifficultyEstimationFactory::Create(
            DifficultyEstimationFactory::DifficultyEstimationType::HumanRating);
        shotFiltersOptions.clear();
    }
    void StartTurn(PoolBall&, const StartTurnParams&) override { isPlaying = true; }
    void StopTurn() override { isPlaying = false; }
    void SetPlayerDefinition(const std::string&) override {}

protected:
    void OnFrame(float) override {}
};

struct Laid {
    int number; // of the ball; 0 is the cue ball
    Vector3 place;
};

// Matches that wait for the strike of a searching player.
class SearchTable {
public:
    SearchTable() {
        SceneObject& seat = game.GetScene().Make("Seat");
        seat.SetActive(false);
        starter.player = &seat.Add<SearchingSeat>();
    }
    void Lay(RulesName rules, const std::vector<Laid>& balls) const {
        Start(rules);
        for (const Ref<PoolBall>& ball : Match().balls)
            ball->MoveOutOfGame(Match(), false);
        for (const Laid& laid : balls)
            MatchBalls::PutInGame(Match(), Ball(laid.number), laid.place);
        BeginTurn();
    }
    void Scatter(RulesName rules, uint64_t seed, size_t count = 16) const {
        Random chance(seed);
        std::vector<Laid> balls;
        while (balls.size() < count) {
            const Vector3 place{chance.Range(-1.1f, 1.1f), 0, chance.Range(-0.55f, 0.55f)};
            if (std::ranges::all_of(balls,
                                    [&](const Laid& ball) { return Distance(ball.place, place) > 0.07f; }))
                balls.push_back({static_cast<int>(balls.size()), place});
        }
        Lay(rules, balls);
    }

    PoolMatch& Match() const { return *starter.match; }
    SearchingSeat& Player() const { return dynamic_cast<SearchingSeat&>(*Match().GetActivePlayer()); }
    PoolBall& Ball(int number) const {
        if (number == 0) return *Match().cueBall;
        const auto type = static_cast<PoolBallType>(static_cast<int>(PoolBallType::PoolBall1) + number - 1);
        return **std::ranges::find(Match().balls, type,
                                   [](const Ref<PoolBall>& ball) { return ball->myType; });
    }
    Vector3 CuePlace() const { return Match().cueBall->body().currentTransform.position; }

    // How often the search gave the frame back.
    int Search(const SimRequest& request) const { return Search(request, CuePlace()); }
    int Search(const SimRequest& request, Vector3 cuePlace) const {
        SearchExploration search;
        search.InitFromPlayer(Player());
        int pauses = 0, batches = 0;
        Routine routine = search.DoExploreSymMultiple2(request, cuePlace, [&] { batches++; });
        while (routine.Step())
            pauses++;
        EXPECT_EQ(batches, request.symParams.size());
        EXPECT_EQ(Player().simResults.size(), request.symParams.size());
        return pauses;
    }
    const GameScore::PlayerShot& Play(const SimResult& strike) {
        const KoruPhysics::PhysicsBody& cue = Match().cueBall->body();
        const auto motion = Player().GetNewMotion(strike.normalizedPower, strike.angle, strike.spin);
        const HitBallParams hit{.cueBallPosition = Vector3Ex::OnGround(cue.currentTransform.position),
                                .newVelocity = motion.velocity,
                                .newAngularVelocity = motion.angularVelocity,
                                .useIntegrateSym = true,
                                .symDeltaTime = PoolAIPlayer::symDeltaTime,
                                .integrateDeltaTime = PoolAIPlayer::integrateDt};
        Player().MatchHitBall(hit);
        const auto& shots = Match().gameType->gameScore.playerShots;
        for (const size_t before = shots.size(); shots.size() == before;)
            game.Frame(1.0 / 20);
        return *shots.back();
    }

    TestGame game;
    PoolStarter& starter = *Copy(*SceneTemplates::Find("match/Play")).Get<PoolStarter>();

private:
    void Start(RulesName rules) const {
        Chance::SeedAll(1);
        auto params = std::make_shared<PoolGameParams>();
        params->matchRules = PoolGameParams::GameRules::EightBall;
        params->useActionEightBall = true;
        params->rulesName = rules;
        params->numBalls = 15;
        params->numLines = 5;
        starter.StartGame(params);
    }
    void BeginTurn() const {
        Match().KeepBallsInOrder();
        MatchStart::SetupCurrentHit(*Match().gameType->currentHit, Match());
    }
};
