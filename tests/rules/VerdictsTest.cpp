#include "engine/TestGame.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "engine/text/Format.h"
#include "match/OfferedGames.h"
#include "match/actions/ShotPresimulation.h"
#include "play/PoolPlayerBase.h"
#include "play/shots/SimResult.h"
#include "rules/HandedShots.h"
#include "rules/framework/Judge.h"

#include <gtest/gtest.h>

#include <fstream>
#include <map>

namespace {

class SilentSeat : public PoolPlayerBase {
public:
    FIELDS(SilentSeat, PoolPlayerBase)

    void StartTurn(PoolBall&, const StartTurnParams& turn) override {
        turnParams = turn;
        isPlaying = true;
    }
    void StopTurn() override { isPlaying = false; }
};

struct PlayedGame {
    PoolGameParams::GameRules family;
    RulesName rules;
    OfferedGame like; // its table and rack
};
using Family = PoolGameParams::GameRules;
const std::map<std::string, PlayedGame> games{
    {"eight-ball", {Family::EightBall, RulesName::EightBallPoolRules, OfferedGame::EightBall}},
    {"nine-ball", {Family::EightBall, RulesName::NineBallRules, OfferedGame::NineBall}},
    {"free pyramid", {Family::EightBall, RulesName::FreePyramidRules, OfferedGame::EightBall}},
    {"snooker", {Family::Snooker, RulesName::SnookerRules, OfferedGame::Snooker}},
    {"official snooker", {Family::Snooker, RulesName::SnookerOfficialRules, OfferedGame::Snooker}},
};

// Frames of computers, their shots told in words. Each line of the file ends with what was said to the shot:
// while it was foreseen, while it rolled, and at its end.
class Court {
public:
    Court() {
        SceneObject& seat = scene.GetScene().Make("Seat");
        seat.SetActive(false);
        starter.player = &seat.Add<SilentSeat>();
    }
    void Begin(const PlayedGame& game) {
        params = ParamsOf(game.like, starter);
        params->matchRules = game.family;
        params->rulesName = game.rules;
        params->useSerializedStateGameType = params->useSnookerSerializedStateGameType =
            game.rules == RulesName::SnookerOfficialRules;
        if (game.family == Family::Snooker) params->numBalls = 6;
        params->canCountPlayer1Time = params->canCountPlayer2Time = false;
        params->matchRecorder = nullptr;
        starter.StartGame(params);
        Wait();
    }
    std::string Play(const std::string& shot) {
        PoolMatch& match = *starter.match;
        if (match.gameDone) {
            starter.StartGame(params);
            Wait();
        }
        PoolPlayerBase& player = *starter.match->GetActivePlayer();
        const auto& cue = starter.match->cueBall->body().currentTransform;
        player.isPlaying = false;
        player.MatchHitBall({.cueBallPosition = cue.position, .cueBallRotation = cue.rotation});
        HitInfo& hit = *starter.match->gameType->currentHit;
        HandedShots(*starter.match).Write(hit, shot);
        for (const auto& event : hit.events)
            event->time = std::numeric_limits<float>::infinity(); // there is nothing to see
        const std::string early = Early(player, hit);
        Wait();
        return early + "; " + Late();
    }

private:
    std::string Early(PoolPlayerBase& player, HitInfo& hit) const;
    std::string Late() const {
        const PoolMatch& match = *starter.match;
        const HitInfo& hit = *match.gameType->currentHit;
        const std::string foul = Judge::FoulName(hit);
        std::string text = foul.empty() ? "fair" : foul;
        if (match.gameDone) return text + ", over";
        const PoolPlayerBase& next = *match.GetActivePlayer();
        text += Text::Format(", seat {0}", next.playerTag);
        if (next.turnParams.canMoveCueBall) text += " in hand";
        if (next.turnParams.canPutBallsBack) text += " may put back";
        if (hit.isFreeBall) text += " with a free ball";
        if (hit.isNominatedBallTypeDefined())
            text += Text::Format(", stripes are seat {0}'s", hit.playerIndexThatHasStripes);
        if (params->matchRules == Family::Snooker)
            text += Text::Format(", {0}:{1}", match.gameType->GetScoreForPlayer(0),
                                 match.gameType->GetScoreForPlayer(1));
        return text;
    }
    void Wait() {
        const auto isReady = [&] {
            const PoolPlayerBase* next = starter.match->GetActivePlayer();
            return starter.match->gameDone || (next && next->isPlaying);
        };
        scene.Frame(0.05);
        for (int i = 0; i < 400 && !isReady(); i++)
            scene.Frame(0.05);
        ASSERT_TRUE(isReady());
    }

    TestGame scene;
    PoolStarter& starter = *Copy(*SceneTemplates::Find("match/Play")).Get<PoolStarter>();
    std::shared_ptr<PoolGameParams> params;
};

#ifdef OLD
std::string Court::Early(PoolPlayerBase& player, HitInfo& hit) const {
    const auto& rules = *hit.game->foulRules;
    const auto any = [&](auto&& counts) {
        bool is = false;
        for (const auto& rule : rules)
            is |= counts(*rule) && rule->IsFoul(hit);
        return is;
    };
    const bool rolling = any([](const FoulRule& rule) { return rule.isApplicableToHitInProgress(); });
    const bool tried = any([](const FoulRule& rule) {
        return rule.myRuleType() != FoulRuleType::PottedNothingFoul &&
               rule.myRuleType() != FoulRuleType::PottedNothingFoulCheckEvents;
    });
    const bool seen = any([](const FoulRule&) { return true; });
    const SimResult foreseen = ShotPresimulation::Judge(player, hit.CloneShot());
    using enum ContinueFromPointOption;
    const int winner = foreseen.continueOption == Win    ? player.playerTag
                       : foreseen.continueOption == Lose ? 1 - player.playerTag
                                                         : -1;
#else
std::string Court::Early(PoolPlayerBase& player, HitInfo& hit) const {
    const bool rolling = Judge::AskFoulRules(hit, {.isRolling = true}).isFoul;
    const bool tried = Judge::AskFoulRules(hit, {.isMissCounted = false}).isFoul;
    const bool seen = Judge::AskFoulRules(hit).isFoul;
    const SimResult foreseen = ShotPresimulation::Judge(player, hit.CloneShot());
    using enum ContinueFromPointOption;
    const int winner = foreseen.IsWonBy(0) ? 0 : foreseen.IsWonBy(1) ? 1 : -1;
#endif
    std::string text = rolling ? "foul" : "fine";
    text += tried ? " foul" : " fine";
    text += seen ? " foul" : " fine";
    text += foreseen.isFoul ? ", foul" : ", fine";
    if (foreseen.isBallInHand) text += " gives the ball";
    if (foreseen.isNominated) text += " gives groups";
    if (winner >= 0) return text + Text::Format(" is won by {0}", winner);
    return text + (foreseen.continueOption == ContinueTurn ? " plays on" : " ends the turn");
}

TEST(Verdicts, StayAsTheyWereRecorded) {
    const std::string path = "tests/rules/verdicts.txt";
    const char* record = std::getenv("RECORD_VERDICTS"); // a file of shots, to be judged anew
    std::ifstream file(record ? record : path);
    std::vector<std::string> lines;
    for (std::string line; std::getline(file, line);)
        lines.push_back(line);
    std::ofstream written;
    if (record) written.open(path);
    Court court;
    int shots = 0;
    for (const std::string& line : lines) {
        if (line.empty() || line[0] == '#') {
            if (record) written << line << "\n";
            continue;
        }
        if (const auto game = games.find(line); game != games.end()) {
            court.Begin(game->second);
            if (record) written << line << "\n";
            continue;
        }
        const size_t end = line.find(" => ");
        const std::string shot = line.substr(0, end), verdict = court.Play(shot);
        if (record)
            written << shot << " => " << verdict << "\n";
        else
            EXPECT_EQ(verdict, line.substr(end + 4)) << "shot " << shots << ": " << shot;
        shots++;
    }
    EXPECT_GT(shots, 100);
}

} // namespace

DESCRIBED(SilentSeat)
