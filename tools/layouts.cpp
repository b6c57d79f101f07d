/*
 * Lets computer players try the positions of the career many times over and measures how hard each
 * one is. After reading the options, main builds one Hall, which holds the application and the
 * starter that all tries share. For each chosen position and each player it runs a number of
 * tries, and each adds to that player's Rates. Positions go through PlayAlone, and stages with an
 * opponent through PlayDuel; both prepare the parameters, let Play run the match frame by frame,
 * and then read the result from the finished match. The rates become a line of JSON and decide the
 * exit code.
 */
#include "CommandLine.h"
#include "OwnFolder.h"
#include "ai/GaussDistribution.h"
#include "ai/PoolAIPlayers.h"
#include "base/Log.h"
#include "base/Random.h"
#include "career/PlayerCareerStages.h"
#include "career/VariableCareerConfig.h"
#include "engine/core/Application.h"
#include "engine/data/Copy.h"
#include "engine/data/Json.h"
#include "engine/data/SceneTemplate.h"
#include "frames/ComputersMatch.h"
#include "match/MatchChoice.h"
#include "modes/ChallengeGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/stages/IStage.h"
#include "play/stages/WinScreenParams.h"

#include <cmath>
#include <cstdio>
#include <map>

namespace {

constexpr const char* use = R"(layouts [--players NAME,...] [--tries N] [--only PREFIX]
Computers play the career as a player does, its optional stages too: a line of JSON for each stage, with how
often who passed it, in how many minutes, how many stars that gave, and how often each goal was reached.
Frames and duels are played against whoever waits there. "--only" takes other positions of the catalogue by
the beginning of their names; "v" are the levels with moves. The last line has the minutes in the middle, of
stages and of frames.
Exit code 1: one is too hard, since the last player passes it in fewer than one of five tries or Amateur in
fewer than one of three, or too easy, since the first of several has three stars in more than one of four.
The first group may be as easy as it likes: there, everybody is new.)";

// Searches end alike on every machine: their time never runs out.
class StillTime : public TimeSource {
    double SteadySeconds() override { return 0; }
    Ticks UtcNow() override { return unixEpochTicks; }
    Ticks LocalNow() override { return unixEpochTicks; }
};

// A stage that lets no other attempt follow.
class Layout : public IStage, public PoolMatchEventsDelegate {
public:
    // Init runs on a clone, not on the entry of the catalogue, which serves all the other tries as
    // well.
    explicit Layout(const Challenge& position) : challenge(position.Clone()) { challenge->Init(nullptr); }
    std::shared_ptr<Challenge> challenge;

    std::shared_ptr<Challenge> GetChallenge() const override { return challenge; }
    int GetStarCount(const PoolGameType& attempt) const override { return challenge->GetStarCount(attempt); }
    void PoolMatchStart(PoolMatch&) override {}
    // Stays false when the match is never reported as ended, as when Play reaches its limit of
    // frames; PlayAlone then counts a lost try.
    bool isWon = false;
    MatchContinueOption PoolMatchEnd(const PoolMatchEndParameters& end) override {
        isWon = end.isWon;
        return MatchContinueOption::StopExecution;
    }
};

// That its level allows; 0 where they don't count.
int MovesOf(const std::string& name) {
    // The first variant with this name decides. A result of 0 also makes PlayAlone treat the
    // position as one with stars instead of a level.
    for (const auto& level : VariableCareerConfig::instance()->stages)
        for (const VariableStage::Variant& variant : level->variants)
            if (variant.challengeName == name) return variant.moves;
    return 0;
}

// Sums over all tries of one player at one position. Play counts tries and minutes, its callers
// the rest. ToJson divides by tries, so at least one must have been played; main refuses "--tries
// 0" for that.
struct Rates {
    int tries = 0, passed = 0, cleared = 0;
    int stars[4] = {}; // how often there were so many
    double score = 0;  // part of the highest
    double minutes = 0;
    std::map<std::string, int> goals; // how often each was reached

    // Multiplies instead of dividing, so no fraction is rounded away: of 20 tries, one of five
    // needs 4 passed (4 * 5 >= 20), while 3 give 15 and fail.
    bool PassesOneOf(int often) const { return passed * often >= tries; }
    // The time of all tries, shared among the passed ones: 40 minutes with 8 passed make 5. With
    // none passed it is the whole time, as if the next try had succeeded.
    double MinutesToPass() const { return minutes / std::max(1, passed); } // lost tries with them
    Json ToJson() const {
        const auto rounded = [](double value) { return std::round(value * 100) / 100; };
        Json rates = Json::Object();
        rates.Set("passed", passed);
        // The mean length of one try, passed or not, in contrast to MinutesToPass.
        rates.Set("minutes", rounded(minutes / tries));
        rates.Set("stars", Json::List({stars[0], stars[1], stars[2], stars[3]}));
        rates.Set("cleared", cleared);
        rates.Set("score", rounded(score / tries));
        Json reached = Json::Object();
        for (const auto& [goal, often] : goals)
            reached.Set(goal, often);
        if (!goals.empty()) rates.Set("goals", std::move(reached));
        return rates;
    }
};

// Keeps one application for all tries. Each try overwrites the settings of the one before: the
// controller, the parameters, the seed and, when playing alone, the kind of player.
class Hall {
public:
    explicit Hall(const Files::Path& storage) : application({Application::ShippedAssets(), storage}, time) {
        const Log::Capture quiet;
        starter = &Copy(*SceneTemplates::Find("Main")->GetBelow<PoolStarter>());
    }

    // One try without an opponent. The layout made here is stage, challenge and delegate at once:
    // the match reports its end to it, and the stars are then asked from it.
    void PlayAlone(const Challenge& position, const std::string& player, uint64_t seed, Rates& rates) {
        const Log::Capture quiet;
        const auto layout = std::make_shared<Layout>(position);
        const bool isSnooker = position.rulesName == RulesName::SnookerRules;
        starter->player = isSnooker ? starter->aiPlayer : starter->poolAIPlayer;
        auto params = std::make_shared<PoolGameParams>();
        // Comes before the assignments below, so that they have the last word over whatever the
        // challenge fills in.
        layout->challenge->FillPoolGameParams(*params);
        params->internalChallenge = layout->challenge;
        if (MovesOf(position.name) == 0) params->stageInterface = layout; // levels know no stars
        params->matchEventsDelegate = layout.get();
        params->numberOfMoves = MovesOf(position.name);
        const bool isLevel = params->numberOfMoves > 0;
        if (isLevel) params->stageType = PoolGameParams::StageType::VariantChallenge;
        params->aiPlayerDefinitionName = params->careerPoolPlayerAINameId = player;
        *MatchChoice::ownController = nullptr;
        Follow(*layout->challenge, *params);
        Play(params, seed, rates);
        // The starter still holds the match after Play. The cast throws std::bad_cast if the
        // position was played under another kind of game, rather than count nonsense.
        const auto& game = dynamic_cast<const ChallengeGameType&>(*starter->match->gameType);
        const int stars = layout->isWon ? layout->GetStarCount(game) : 0; // the clock may have taken them
        CountGoals(*params, layout, stars, rates);
        // A level is passed by winning it. Any other position needs at least one star, so a win
        // that ends with 0 stars counts as not passed.
        rates.passed += isLevel ? layout->isWon : stars > 0;
        // Levels are all entered under 0 stars, whether won or not, and so can never be reported
        // as too easy. The clamp keeps the index inside the four counters.
        rates.stars[isLevel ? 0 : std::clamp(stars, 0, 3)]++;
        rates.cleared += game.areAllBallsPotted();
        // Adds a share of the best possible score: 30 of 40 points add 0.75. The lower bound of 1
        // avoids a division by zero where no points can be had.
        rates.score += static_cast<double>(game.state.score) / std::max(1, position.maxScore().score);
    }

    // One try against the opponent of a stage. The player is entered first in the names of the
    // frame, hence winner 0 means that he won. Neither cleared nor score is counted here, so both
    // stay 0 in the output.
    void PlayDuel(StageDefinition& stage, const std::string& player, uint64_t seed, Rates& rates) {
        const Log::Capture quiet;
        const auto params = stage.GetPoolGameParams();
        params->stage = nullptr; // nothing is kept
        params->stageInterface = nullptr;
        params->matchEventsDelegate = nullptr;
        params->showIntro = false;
        *MatchChoice::ownController = &ComputersMatch::classInfo;
        *FrameOfComputers::names = {player, stage.gameParams.aiPlayer};
        Follow(*stage.GetChallenge(), *params);
        Play(params, seed, rates);
        const auto& frame = dynamic_cast<const FrameOfComputers&>(*starter->match);
        // The win stands in for the stars: CountGoals only asks whether there are more than 0.
        CountGoals(*params, stage.shared_from_this(), frame.winner == 0, rates);
        rates.passed += frame.winner == 0;
        // The comparison serves as the index: a win goes to one star, anything else to none. Three
        // stars never occur, so a duel cannot be too easy.
        rates.stars[frame.winner == 0]++;
    }

private:
    // Several wins are no matter of one try.
    static void Follow(const Challenge& position, PoolGameParams& params) {
        // Goals are created anew for each try, so that one reached in an earlier try does not
        // count again. This must happen before Play, which starts the match with these parameters.
        params.stageChallenges.clear();
        for (const StageChallengeSetup& goal : position.challenges)
            if (goal.needWinCount == 0)
                params.stageChallenges.push_back(StageChallenge::CreateChallengeForSetup(goal));
    }
    void CountGoals(const PoolGameParams& params, std::shared_ptr<IStage> stage, int stars, Rates& rates) {
        WinScreenParams result;
        result.stageInterface = std::move(stage);
        result.stars = stars;
        result.score = starter->match->gameType->GetChallengeScore();
        for (const auto& goal : params.stageChallenges) {
            if (stars > 0) goal->OnGameWon(result);
            // Runs for lost tries too, adding 0: that creates the entry, so a goal nobody reached
            // is printed with 0 instead of being left out. Goals of the same name share one count.
            rates.goals[goal->setup.name] += stars > 0 && goal->IsCompleted();
        }
    }

    // To its end: a good player takes less than half an hour.
    void Play(const std::shared_ptr<PoolGameParams>& params, uint64_t seed, Rates& rates) {
        // The seed is set before the match is created, so that its start is repeatable too. Tries
        // with the same number use the same seed for every player and position.
        Chance::SeedAll(seed);
        *GaussDistribution::instance() = {}; // it draws in pairs, and may still hold half of one
        starter->StartGame(params);
        int frames = 0;
        // The limit is 108000 frames, which is 30 minutes of the game at 60 frames a second,
        // however fast the machine computes them. A match stopped there still counts as a try with
        // its 30 minutes.
        for (; !starter->match->gameDone && frames < 60 * 60 * 30; frames++)
            application.Frame(1.0f / 60);
        rates.tries++;
        rates.minutes += frames / 3600.0;
    }

    // Must stand before application: members are built in this order, and the constructor hands it
    // to the application.
    StillTime time;
    Application application;
    Ref<PoolStarter> starter;
};

bool IsDuel(const StageDefinition& stage) {
    using Type = PoolGameParams::StageType;
    return stage.type() == Type::AIChallenge || stage.type() == Type::EightBallPoolAIPlayer;
}

std::vector<std::string> Names(const std::string& text) {
    std::vector<std::string> names;
    // Without a further comma, end is npos and substr takes the rest; the loop then stops. Even an
    // empty text gives one name, so main can rely on a first and a last player.
    for (size_t begin = 0, end = 0; end != std::string::npos; begin = end + 1) {
        end = text.find(',', begin);
        names.push_back(text.substr(begin, end - begin));
    }
    return names;
}

// Takes a copy because it sorts. With an even number it answers the upper of the two in the
// middle: of 1, 2, 3, 4 it is 3.
double Middle(std::vector<double> values) {
    std::ranges::sort(values);
    return values.empty() ? 0 : values[values.size() / 2];
}

} // namespace

int main(int count, char** words) {
    if (TellsUse(count, words, use)) return 0;
    std::vector<std::string> players{"Beginner", "Master"};
    std::string only;
    int tries = 20;
    // Options come in pairs after the program's name, so a complete command line has an odd count.
    // The loop below clears this for an unknown option or a bad number.
    bool isRead = count % 2 == 1;
    for (int i = 1; i + 1 < count; i += 2) {
        const std::string option = words[i], value = words[i + 1];
        if (option == "--players")
            players = Names(value);
        else if (option == "--only")
            only = value;
        else
            isRead &= option == "--tries" && ReadNumber(value, tries) && tries > 0;
    }
    if (!isRead) return std::fprintf(stderr, "%s\n", use), 2;
    // Created before Hall, which stores its files there, and therefore destroyed after it.
    const OwnFolder storage("layouts");
    bool isFine = true;
    std::vector<double> stageMinutes, frameMinutes; // of the first player, until he has passed
    {
        Hall hall(storage.path);
        // All names are looked up before the first try, so that a misspelt one does not show only
        // after long play.
        for (const std::string& name : players)
            if (!PoolAIPlayers::instance()->GetCareerPoolAIPlayer(name))
                return std::fprintf(stderr, "nobody is called \"%s\"\n", name.c_str()), 2;
        for (const auto& position : PoolChallenges::instance()->challenges) {
            StageDefinition* const stage = PlayerCareerStages::instance()->GetStage(position->name);
            StageDefinition* const duel = stage && IsDuel(*stage) ? stage : nullptr;
            // A position without a cue ball can only be played as a duel. Without "--only" just
            // those that are stages of the career are taken; with it the beginning of the name
            // decides alone, stage or not.
            if ((!position->cueBall && !duel) || (only.empty() ? !stage : !position->name.starts_with(only)))
                continue;
            Json line = Json::Object();
            line.Set("name", position->name);
            // In the order of the players, which matters: the first one is judged for too easy and
            // the last for too hard, so they should be given from weakest to strongest.
            std::vector<Rates> rates(players.size());
            bool isTooHard = false;
            for (size_t player = 0; player < players.size(); player++) {
                for (uint64_t i = 0; i < static_cast<uint64_t>(tries); i++)
                    duel ? hall.PlayDuel(*duel, players[player], i, rates[player])
                         : hall.PlayAlone(*position, players[player], i, rates[player]);
                line.Set(players[player], rates[player].ToJson());
                isTooHard |= players[player] == "Amateur" && !rates[player].PassesOneOf(3);
            }
            // A duel that starts from a laid-out position has a cue ball and is counted among the
            // stages, not the frames.
            const bool isFrame = duel && !position->cueBall;
            (isFrame ? frameMinutes : stageMinutes).push_back(rates.front().MinutesToPass());
            isTooHard |= !rates.back().PassesOneOf(5);
            const bool isForNewcomers = stage && stage->groupIndex == 0;
            const bool hasStars = !position->leadOpponents.empty(); // else whoever clears the table has three
            // With 20 tries, 6 times three stars are too many (20 < 24), while 5 are just allowed
            // (20 < 20 is false). A single player is never checked, since he is also the last, who
            // is meant to be good.
            const bool isTooEasy =
                players.size() > 1 && hasStars && !isForNewcomers && tries < 4 * rates.front().stars[3];
            if (isTooHard || isTooEasy) line.Set("problem", isTooHard ? "too hard" : "too easy");
            std::puts(line.ToText().c_str());
            // Output into a file or pipe would otherwise be held back in large blocks; this way
            // each finished position can be read during a long run.
            std::fflush(stdout);
            isFine = isFine && !isTooHard && !isTooEasy;
        }
    }
    std::printf("{\"minutesInTheMiddle\": {\"stages\": %.1f, \"frames\": %.1f}}\n", Middle(stageMinutes),
                Middle(frameMinutes));
    return isFine ? 0 : 1;
}
