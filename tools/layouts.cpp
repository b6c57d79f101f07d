// layouts [--players NAME,NAME] [--tries N] [--only PREFIX]
// Computers play every position of the catalogue alone, as a player does: a line of JSON for each, with how
// often who passed it and how many stars that gave; "--only v" takes the levels with moves. Exit code 1: one
// is too hard, since the last player passes it in fewer than one of five tries, or too easy, since the first
// has three stars in more.

#include "base/Log.h"
#include "base/Random.h"
#include "career/VariableCareerConfig.h"
#include "engine/core/Application.h"
#include "engine/data/Copy.h"
#include "engine/data/Json.h"
#include "engine/data/SceneTemplate.h"
#include "engine/text/Numbers.h"
#include "modes/ChallengeGameType.h"
#include "play/IStage.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"

#include <cstdio>
#include <filesystem>
#include <unistd.h>

namespace {

// Searches end alike on every machine: their time never runs out.
class StillTime : public TimeSource {
    double SteadySeconds() override { return 0; }
    Ticks UtcNow() override { return unixEpochTicks; }
    Ticks LocalNow() override { return unixEpochTicks; }
};

// A stage that lets no other attempt follow.
class Layout : public IStage, public PoolMatchEventsDelegate {
public:
    explicit Layout(const Challenge& position) : challenge(position.Clone()) { challenge->Init(nullptr); }
    std::shared_ptr<Challenge> challenge;

    std::shared_ptr<Challenge> GetChallenge() const override { return challenge; }
    int GetStarCount(const PoolGameType& attempt) const override { return challenge->GetStarCount(attempt); }
    void PoolMatchStart(PoolMatch&) override {}
    bool isWon = false;
    MatchContinueOption PoolMatchEnd(const PoolMatchEndParameters& end) override {
        isWon = end.isWon;
        return MatchContinueOption::StopExecution;
    }
};

// That its level allows; 0 where they don't count.
int MovesOf(const std::string& name) {
    for (const auto& level : VariableCareerConfig::instance()->stages)
        for (const VariableStage::Variant& variant : level->variants)
            if (variant.challengeName == name) return variant.moves;
    return 0;
}

struct Rates {
    int tries = 0, passed = 0, cleared = 0;
    int stars[4] = {}; // how often there were so many
    double score = 0;  // part of the highest

    Json ToJson() const {
        Json rates = Json::Object();
        rates.Set("passed", passed);
        rates.Set("stars", Json::List({stars[0], stars[1], stars[2], stars[3]}));
        rates.Set("cleared", cleared);
        rates.Set("score", score / tries);
        return rates;
    }
};

class Hall {
public:
    explicit Hall(const Files::Path& storage) : application({Application::ShippedAssets(), storage}, time) {
        const Log::Capture quiet;
        starter = &Copy(*SceneTemplates::Find("Main")->GetBelow<PoolStarter>());
    }

    // Playing it to the end takes a good player less than half an hour.
    void Play(const Challenge& position, const std::string& player, uint64_t seed, Rates& rates) {
        const Log::Capture quiet;
        Chance::SeedAll(seed);
        const auto layout = std::make_shared<Layout>(position);
        const bool isSnooker = position.rulesName == RulesName::SnookerRules;
        starter->player = isSnooker ? starter->aiPlayer : starter->poolAIPlayer;
        auto params = std::make_shared<PoolGameParams>();
        layout->challenge->FillPoolGameParams(*params);
        params->internalChallenge = layout->challenge;
        if (MovesOf(position.name) == 0) params->stageInterface = layout; // levels know no stars
        params->matchEventsDelegate = layout.get();
        params->numberOfMoves = MovesOf(position.name);
        const bool isLevel = params->numberOfMoves > 0;
        if (isLevel) params->stageType = PoolGameParams::StageType::VariantChallenge;
        params->aiPlayerDefinitionName = params->careerPoolPlayerAINameId = player;
        starter->StartGame(params);
        for (int frames = 0; !starter->match->gameDone && frames < 60 * 60 * 30; frames++)
            application.Frame(1.0f / 60);
        const auto& game = dynamic_cast<const ChallengeGameType&>(*starter->match->gameType);
        const int stars = layout->isWon ? layout->GetStarCount(game) : 0; // the clock may have taken them
        rates.tries++;
        rates.passed += isLevel ? layout->isWon : stars > 0;
        rates.stars[isLevel ? 0 : std::clamp(stars, 0, 3)]++;
        rates.cleared += game.areAllBallsPotted();
        rates.score += static_cast<double>(game.state.score) / std::max(1, position.maxScore().score);
    }

private:
    StillTime time;
    Application application;
    Ref<PoolStarter> starter;
};

} // namespace

int main(int count, char** words) {
    std::string players = "Beginner,Master", only = "s";
    int tries = 5;
    for (int i = 1; i + 1 < count; i += 2) {
        const std::string option = words[i], value = words[i + 1];
        if (option == "--players") players = value;
        if (option == "--only") only = value;
        if (option == "--tries") tries = Text::ToInt(value).value_or(tries);
    }
    const std::string names[] = {players.substr(0, players.find(',')), players.substr(players.find(',') + 1)};
    const Files::Path storage =
        std::filesystem::temp_directory_path() / ("pool-layouts-" + std::to_string(::getpid()));
    bool isFine = true;
    {
        Hall hall(storage);
        for (const auto& position : PoolChallenges::instance()->challenges) {
            const bool isSolo = position->cueBall && position->nominateBallType != PoolBallType::Solids;
            if (!isSolo || !position->name.starts_with(only) || position->name == "s39") continue;
            Json line = Json::Object();
            line.Set("name", position->name);
            Rates rates[2];
            for (size_t player = 0; player < 2; player++) {
                for (int i = 0; i < tries; i++)
                    hall.Play(*position, names[player], static_cast<uint64_t>(i), rates[player]);
                line.Set(names[player], rates[player].ToJson());
            }
            const bool isTooHard = tries > 5 * rates[1].passed;
            const bool isTooEasy = tries < 5 * rates[0].stars[3];
            if (isTooHard || isTooEasy) line.Set("problem", isTooHard ? "too hard" : "too easy");
            std::puts(line.ToText().c_str());
            std::fflush(stdout);
            isFine = isFine && !isTooHard && !isTooEasy;
        }
    }
    std::filesystem::remove_all(storage);
    return isFine ? 0 : 1;
}
