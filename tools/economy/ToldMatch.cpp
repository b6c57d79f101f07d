/*
 * Takes a match from start to end without a single shot. It hangs a starter, a table without balls
 * and a game type that merely repeats a given score on one scene object, links them to each other,
 * and then calls the start and the end on the delegate found in the parameters. The goal made at
 * the bottom counts exactly as much as it needs, so it is met from the beginning.
 */
#include "economy/ToldMatch.h"

#include "engine/core/Application.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"

namespace {

class ToldGame : public PoolGameType {
public:
    ChallengeScore score;
    ChallengeScore GetChallengeScore() const override { return score; }
    int GetScoreForPlayer(int) const override { return score.points; }
    int totalScore() const override { return score.points; }
};

class EmptyTable : public PoolMatch {
public:
    // A reference has to be returned and there is no ball to refer to, so a call ends the program.
    PoolBall& CreateBall(float) override { std::abort(); }
    void CreateChallengeBotPlayer() override {}
    void CreatePlayer1() override {}
    void CreatePlayer2() override {}

protected:
    void BuildTable() override {}
};

class Reached : public StageChallenge {
public:
    using StageChallenge::StageChallenge;

protected:
    int Count() const override { return Needed(); }
};

} // namespace

void ToldMatch::Tell(std::shared_ptr<PoolGameParams> params, bool isWon, ChallengeScore score) {
    Scene& scene = Application::Current().scene;
    SceneObject& object = scene.Make("Match");
    auto& starter = object.Add<PoolStarter>();
    auto& match = object.Add<EmptyTable>();
    auto& game = object.Add<ToldGame>();
    starter.gameParams = std::move(params);
    match.starter = &starter;
    match.gameType = &game;
    game.match = &match;
    game.score = score;
    // The parameters must come with a delegate, since it is dereferenced unchecked.
    PoolMatchEventsDelegate& owner = *starter.gameParams->matchEventsDelegate;
    owner.PoolMatchStart(match);
    owner.PoolMatchEnd(PoolMatchEndParameters::Create(match, isWon, false, false));
    object.Destroy();
    Application::Current().Frame();
}

std::shared_ptr<StageChallenge> ReachedGoal(const StageChallengeSetup& setup) {
    return std::make_shared<Reached>(setup);
}
