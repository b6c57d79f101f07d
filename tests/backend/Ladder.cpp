/*
 * Puts players in order, gives each place its prize and builds the two views a server shows:
 * ranges with a few players each, and a plain list. Sort numbers the places, and the prizes and
 * views rely on those numbers, so it has to run after the last player is added. End and RangeOf
 * decide where ranges lie, and both the prizes and the segmented view go through them, which keeps
 * the two in step.
 */
#include "backend/Ladder.h"

#include <algorithm>
#include <cstdlib>

using namespace ProtoModels;

namespace {

constexpr const char* regulars[][2] = {
    {"Maren", "germany"},  {"Tomasz", "poland"}, {"Aoife", "ireland"}, {"Kenji", "japan"},
    {"Lucía", "spain"},    {"Olu", "nigeria"},   {"Priya", "india"},   {"Emil", "denmark"},
    {"Yara", "brazil"},    {"Hugo", "france"},   {"Nils", "sweden"},   {"Chloe", "canada"},
    {"Mehmet", "turkey"},  {"Anna", "austria"},  {"Rhys", "wales"},    {"Wei", "china"},
    {"Sofia", "portugal"}, {"Piet", "belgium"},  {"Elena", "romania"}, {"Jack", "scotland"}};

struct Range {
    const char* name;
    int percent; // up to here; 0: one place
    int coins, cash;
};
constexpr Range ranges[] = {{"First Place", 0, 5000, 50}, {"Second Place", 0, 3000, 30},
                            {"Third Place", 0, 2000, 20}, {"Top 10%", 10, 800, 5},
                            {"Top 50%", 50, 200, 0},      {"Everybody", 100, 20, 0}};

// One past the last place of a range.
int End(size_t range, int total) {
    const int last =
        ranges[range].percent ? total * ranges[range].percent / 100 : static_cast<int>(range) + 1;
    return std::clamp(last, std::min(total, static_cast<int>(range) + 1), total);
}

// Finds the first range that ends after the place. Of 20 players, index 3 is in "Top 10%", 4 in
// "Top 50%" and 10 in "Everybody". The last range also takes any place beyond the end.
size_t RangeOf(int place, int total) {
    size_t range = 0;
    while (range + 1 < std::size(ranges) && place >= End(range, total))
        range++;
    return range;
}

std::shared_ptr<Ladder::Ranking> Unranked(const std::string& pid) {
    const auto player = std::make_shared<Ladder::Ranking>();
    player->playerId = pid;
    player->leaderboardIndex = -1;
    return player;
}

} // namespace

// The count must not exceed the 20 names in the table. Points shrink with the place but not below
// 1: a best score of 4 gives 4, 2, 1, 1 and so on, and the times, 7 longer each, order those with
// equal points.
void Ladder::AddRegulars(int count, int bestScore) {
    for (int i = 0; i < count; i++) {
        auto player = std::make_shared<Ranking>();
        player->name = regulars[i][0];
        player->country = regulars[i][1];
        player->playerId = std::to_string(i + 1);
        player->stars = std::to_string(800 + i * 71 % 900);
        player->score = std::to_string(std::max(1, bestScore / (i + 1)));
        player->score2 = std::to_string(40 + i * 7);
        players.push_back(std::move(player));
    }
}

void Ladder::Sort() {
    // Scores are text and have to be compared as numbers, since "10" would sort before "9". A
    // missing one counts as 0.
    const auto number = [](const std::optional<std::string>& text) {
        return std::atof(text.value_or("").c_str());
    };
    // Stable, so players equal in points and time stay in the order they were added.
    std::ranges::stable_sort(players, [&](const auto& a, const auto& b) {
        if (number(a->score) != number(b->score)) return number(a->score) > number(b->score);
        return number(a->score2) < number(b->score2);
    });
    for (size_t i = 0; i < players.size(); i++)
        players[i]->leaderboardIndex = static_cast<int>(i);
}

// Hands out the ladder's own record, not a copy; a change to it shows in the ladder.
std::shared_ptr<Ladder::Ranking> Ladder::Find(const std::string& pid) const {
    const auto found =
        std::ranges::find_if(players, [&](const auto& player) { return player->playerId == pid; });
    return found == players.end() ? nullptr : *found;
}

std::shared_ptr<Ladder::Prize> Ladder::PrizeOf(int place) const {
    const size_t range = RangeOf(place, static_cast<int>(players.size()));
    const auto prize = std::make_shared<Prize>();
    prize->prize_rank = static_cast<int>(range);
    prize->name = ranges[range].name;
    prize->prize_coins = ranges[range].coins;
    prize->prize_cash = ranges[range].cash;
    return prize;
}

std::shared_ptr<Lead::SegmentedLeaderboard> Ladder::InRanges(const std::string& pid) const {
    const int total = static_cast<int>(players.size());
    const auto me = Find(pid);
    const auto board = std::make_shared<Lead::SegmentedLeaderboard>();
    board->name = name;
    board->totalInLead = total;
    board->player = me ? me : Unranked(pid);
    if (me) board->winnings = PrizeOf(me->leaderboardIndex);
    int first = 0;
    for (size_t i = 0; i < std::size(ranges); i++) {
        const int end = std::max(first, End(i, total));
        auto& range = board->rankRange.AddNew();
        range.name = ranges[i].name;
        range.prizes = PrizeOf(std::min(first, std::max(0, total - 1)));
        // Five of each, as near to the player as there are.
        const int middle = me ? me->leaderboardIndex : total;
        // Two places before the player, moved as far as needed to stay inside the range. For index
        // 7 of 20, "Top 50%" covers 4 to 9 and shows 5 to 9, while "Everybody" begins at 10 and
        // shows 10 to 14. The inner max keeps the upper bound from falling below the lower one in
        // ranges shorter than five, as clamp demands.
        const int from = std::clamp(middle - 2, first, std::max(first, end - 5));
        for (int place = from; place < std::min(end, from + 5); place++)
            range.players.Add(players[static_cast<size_t>(place)]);
        first = end;
    }
    return board;
}

std::shared_ptr<Lead::Leaderboard> Ladder::AsList(const std::string& pid) const {
    const auto me = Find(pid);
    const auto board = std::make_shared<Lead::Leaderboard>();
    board->name = name;
    board->totalInLead = static_cast<int>(players.size());
    board->player = me ? me : Unranked(pid);
    if (me) board->winnings = PrizeOf(me->leaderboardIndex);
    // The list stops at twenty; a player further down still finds himself in board->player.
    for (size_t i = 0; i < std::min<size_t>(players.size(), 20); i++)
        board->rankings.Add(players[i]);
    for (size_t i = 0; i < std::size(ranges) && i < players.size(); i++)
        board->prizes.Add(PrizeOf(static_cast<int>(i)));
    return board;
}
