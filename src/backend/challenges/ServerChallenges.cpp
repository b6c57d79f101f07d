#include "backend/challenges/ServerChallenges.h"

#include "backend/challenges/ServerChallenge.h"

#include <algorithm>

ServerChallenges::ServerChallenges() {
    for (const auto& entry : playedStages->challenges)
        challenges.push_back(std::make_shared<ServerChallenge>(entry));
}

std::shared_ptr<ServerChallenge> ServerChallenges::GetBackendForChallenge(const Body& body) const {
    const std::string id = std::to_string(body.challenge_id);
    const auto found = std::ranges::find(challenges, id, [](const auto& one) { return one->challengeId(); });
    return found == challenges.end() ? nullptr : *found;
}

std::shared_ptr<ServerChallenge> ServerChallenges::GetOrCreateBackendForChallenge(const Body& body) {
    if (const auto known = GetBackendForChallenge(body)) return known;
    const auto entry = std::make_shared<ProtoModels::OnlineChallengesDAO::StageData>();
    entry->challengeId = std::to_string(body.challenge_id);
    entry->serverChallenge = std::make_shared<Body>(body);
    playedStages.Change([&](auto& all) { all.challenges.Add(entry); });
    return challenges.emplace_back(std::make_shared<ServerChallenge>(entry));
}
