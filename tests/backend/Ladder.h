#pragma once

#include "records/models/career/Lead.h"

#include <vector>

// Players in order, best first, and what a server shows of them.
struct Ladder {
    using Ranking = ProtoModels::Lead::Leaderboard::Ranking;
    using Prize = ProtoModels::Lead::Leaderboard::Prize;

    std::string name;
    std::vector<std::shared_ptr<Ranking>> players;

    // So that nobody plays alone.
    void AddRegulars(int count, int bestScore);
    // More points first; with equal points the shorter time.
    void Sort();
    std::shared_ptr<Ranking> Find(const std::string& pid) const; // none when not ranked

    // Three places of their own, then parts of a hundred, each with its prize.
    std::shared_ptr<Prize> PrizeOf(int place) const;
    std::shared_ptr<ProtoModels::Lead::SegmentedLeaderboard> InRanges(const std::string& pid) const;
    std::shared_ptr<ProtoModels::Lead::Leaderboard> AsList(const std::string& pid) const;
};
