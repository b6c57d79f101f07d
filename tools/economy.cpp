// Simulated players live with the game's economy, so that its numbers can be tuned.

#include "CommandLine.h"
#include "OwnFolder.h"
#include "Switches.h"
#include "boxes/LootBoxesDB.h"
#include "economy/Life.h"
#include "engine/core/Application.h"
#include "engine/data/Json.h"
#include "engine/data/JsonRecord.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace {

constexpr const char* help =
    "economy [--players N] [--days D] [--seed S] [--with SWITCH[,SWITCH=VALUE]...]\n"
    "N players (30 unless told) live through D days (100), an hour each; a third of them wins 30 % of the "
    "games, a\n"
    "third 50 %, a third 70 %. Each kind is a line of JSON: averages, and the extremes of what must hold.\n"
    "economy --boxes prints sequences of boxes for LootBoxesDB.json, by its boxDropRateGenerators.\n"
    "Exit code 1: somebody had nothing to play, waited for the first upgrade beyond the first day, or could "
    "make\n"
    "money from nothing; or more than one of ten had all cues before the third month.\n";

struct Request {
    int players = 30, days = 100;
    uint64_t seed = 1;
    std::vector<std::string> switches;
};

bool Read(int count, char** words, Request& request) {
    for (int i = 1; i < count; i += 2) {
        const std::string option = words[i];
        if (i + 1 == count) return false;
        const bool isRead = option == "--players" ? ReadNumber(words[i + 1], request.players)
                            : option == "--days"  ? ReadNumber(words[i + 1], request.days)
                            : option == "--seed"  ? ReadNumber(words[i + 1], request.seed)
                            : option == "--with"  ? ReadSwitches(words[i + 1], request.switches)
                                                  : false;
        if (!isRead) return false;
    }
    return request.players > 0 && request.days > 0;
}

// What all players of a kind have in common.
bool Report(float wins, const std::vector<Biography>& lives) {
    const auto average = [&](auto Biography::*of) {
        double sum = 0;
        for (const Biography& life : lives)
            sum += static_cast<double>(life.*of);
        return std::round(sum / static_cast<double>(lives.size()) * 10) / 10;
    };
    const auto isLate = [](const Biography& life) { return life.firstUpgradeDay != 1; };
    const auto isEarly = [](const Biography& life) { return life.lastCueDay && life.lastCueDay <= 60; };
    const auto isStuck = [](const Biography& life) { return life.stuck > 0; };
    Json line = Json::Object();
    line.Set("wins", std::round(wins * 100) / 100);
    line.Set("players", static_cast<int>(lives.size()));
    line.Set("stuck", static_cast<int>(std::ranges::count_if(lives, isStuck)));
    line.Set("lateFirstUpgrade", static_cast<int>(std::ranges::count_if(lives, isLate)));
    const auto early = std::ranges::count_if(lives, isEarly); // by luck: with many players there are some
    line.Set("earlyLastCue", static_cast<int>(early));
    line.Set("haveAllCues", static_cast<int>(std::ranges::count_if(
                                lives, [](const Biography& life) { return life.lastCueDay > 0; })));
    line.Set("games", average(&Biography::games));
    line.Set("boxes", average(&Biography::boxes));
    line.Set("cards", average(&Biography::cards));
    line.Set("lostCards", average(&Biography::lostCards));
    line.Set("owedBoxes", average(&Biography::owedBoxes));
    line.Set("stages", average(&Biography::stages));
    line.Set("cues", average(&Biography::cues));
    line.Set("levels", average(&Biography::levels));
    line.Set("rank", average(&Biography::rank));
    line.Set("dearestFee", average(&Biography::dearestFee));
    line.Set("coins", average(&Biography::coins));
    line.Set("cash", average(&Biography::cash));
    std::puts(line.ToText().c_str());
    std::fflush(stdout);
    return 10 * early <= std::ssize(lives) &&
           std::ranges::none_of(lives, [&](const Biography& life) { return isLate(life) || isStuck(life); });
}

void PrintBoxes() {
    const OwnFolder storage("economy");
    Application game({Application::ShippedAssets(), storage.path});
    for (const BoxDropRateGenerator& generator : LootBoxesDB::instance()->boxDropRateGenerators) {
        BoxDropRates rates = generator.GenerateDropRates();
        std::puts(RecordToJson(rates).c_str());
    }
}

} // namespace

int main(int count, char** words) {
    Request request;
    if (count == 2 && std::string(words[1]) == "--help") return std::fputs(help, stdout), 0;
    if (count == 2 && std::string(words[1]) == "--boxes") return PrintBoxes(), 0;
    if (!Read(count, words, request)) return std::fputs(help, stderr), 2;

    const OwnFolder storage("economy");
    bool isFine = true;
    for (const float wins : {0.3f, 0.5f, 0.7f}) {
        std::vector<Biography> lives;
        for (int i = 0; i < std::max(1, request.players / 3); i++)
            lives.push_back(Live({.wins = wins, .switches = request.switches}, request.days,
                                 request.seed + static_cast<uint64_t>(i), storage.path));
        isFine = Report(wins, lives) && isFine;
    }
    for (const std::string& way : MoneyFromNothing(storage.path)) {
        std::puts(way.c_str());
        isFine = false;
    }
    return isFine ? 0 : 1;
}
