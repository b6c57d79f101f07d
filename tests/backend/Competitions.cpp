#include "backend/Ladder.h"
#include "backend/TestBackend.h"
#include "records/models/LegacyRecords.h"
#include "records/models/server/ServerMessages.h"

using namespace ProtoModels;

namespace {

std::string Kind(int64_t competition) { return "competition/" + std::to_string(competition); }

Ladder World(Store& store, int64_t competition) {
    Ladder ladder{"World", {}};
    ladder.AddRegulars(20, 4000);
    for (const auto& [pid, player] : store.ReadAll<Ladder::Ranking>(Kind(competition)))
        ladder.players.push_back(player);
    ladder.Sort();
    return ladder;
}

// Of the week `competition`, as seen from `now`.
std::string Boards(Store& store, const std::string& pid, int64_t competition, int64_t secondsToEnd,
                   bool inRanges) {
    const Ladder world = World(store, competition);
    if (inRanges) {
        CombinationLeads answer;
        answer.competitionIndex = static_cast<int>(competition);
        answer.compEndTimestamp = secondsToEnd;
        answer.segmentedLeaderboards.Add(world.InRanges(pid));
        return Store::ToText(answer);
    }
    Lead answer;
    answer.competitionIndex = static_cast<int>(competition);
    answer.compEndTimestamp = secondsToEnd;
    answer.leaderboards.Add(world.AsList(pid));
    return Store::ToText(answer);
}

} // namespace

void TestBackend::OnCompetitions() {
    const auto current = [this] { return now() / competitionSeconds; };
    const auto toEnd = [this](int64_t competition) { return (competition + 1) * competitionSeconds - now(); };
    // The first one that the player took part in and has not been paid for; else the running one.
    const auto toPay = [this, current](const std::string& pid) {
        const int64_t paid = std::stoll(store.Get("paid", pid).value_or("-1"));
        for (int64_t competition = std::max(paid + 1, current() - 4); competition < current(); competition++)
            if (store.Get(Kind(competition), pid)) return competition;
        return current();
    };

    On("comp/lead", [=, this](const Question& question) {
        return Boards(store, question["pid"], current(), toEnd(current()), false);
    });
    On("comp/segmentedLead", [=, this](const Question& question) {
        return Boards(store, question["pid"], current(), toEnd(current()), true);
    });
    On("comp/update", [=, this](const Question& question) {
        const std::string kind = Kind(current()), pid = question["pid"];
        auto player = store.Read<Ladder::Ranking>(kind, pid);
        if (!player) player = std::make_shared<Ladder::Ranking>();
        player->playerId = pid;
        player->name = question["n"];
        player->country = question["c"];
        player->stars = question["sR"];
        player->rank2 = question["rank2"];
        player->imageUrl = question["image"];
        player->score = std::to_string(std::atoll(player->score.value_or("").c_str()) + question.Number("s"));
        store.Write(kind, pid, *player);
        StatusMessage answer;
        answer.success = true;
        return Store::ToText(answer);
    });
    On("comp/getPrizes", [=, this](const Question& question) {
        const int64_t competition = toPay(question["pid"]);
        store.Put("shown", question["pid"], std::to_string(competition));
        return Boards(store, question["pid"], competition, toEnd(competition),
                      question["leadType"] == "segmented");
    });
    On("comp/ackPrizes", [=, this](const Question& question) {
        // Of the answer that he has: the word may come twice, and only the first time it is news.
        const int64_t shown = std::stoll(store.Get("shown", question["pid"]).value_or("-1"));
        if (shown < current()) store.Put("paid", question["pid"], std::to_string(shown));
        StatusMessage answer;
        answer.success = true;
        return Store::ToText(answer);
    });
    On("comp/active", [=](const Question&) {
        CompetitionMessage answer;
        answer.competitionIndex = static_cast<int>(current());
        answer.compEndTimestamp = toEnd(current());
        return Store::ToText(answer);
    });
    On("comp/getPositions", [=, this](const Question& question) {
        const auto wanted = ProtoIO::LoadFromBase64String<PlayerPositions>(question.body);
        if (!wanted) throw Refusal{"no players in the body"};
        const Ladder world = World(store, current());
        PlayerPositions answer;
        for (const auto& one : wanted->players) {
            const auto player = world.Find(one->playerId.value_or(""));
            if (!player) continue;
            auto& position = answer.players.AddNew();
            position.playerId = player->playerId;
            position.name = player->name;
            position.country = player->country;
            position.stars = player->stars;
            position.score = player->score;
            auto& place = position.leadPositions.AddNew();
            place.leadName = world.name;
            place.leaderboardIndex = player->leaderboardIndex;
            place.totalInLead = static_cast<int>(world.players.size());
            place.prize = world.PrizeOf(player->leaderboardIndex);
        }
        return Store::ToText(answer);
    });
}
