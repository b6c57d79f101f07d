#include "backend/challenges/ServerChallenges.h"

#include "backend/challenges/ServerChallenge.h"

#include <algorithm>

ServerChallenges::ServerChallenges() {
    Wrap();
    changing = playedStages.onChange.Subscribe([this] { Wrap(); });
}

// Screens hold challenges: one that is known goes on with the entry that another device's save has for it.
void ServerChallenges::Wrap() {
    std::vector<std::shared_ptr<ServerChallenge>> wrapped;
    for (const auto& entry : playedStages->challenges) {
        const auto known = std::ranges::find(challenges, entry->challengeId.value_or(""),
                                             [](const auto& one) { return one->challengeId(); });
        if (known != challenges.end()) (*known)->Hold(entry);
        wrapped.push_back(known != challenges.end() ? *known : std::make_shared<ServerChallenge>(entry));
    }
    challenges = std::move(wrapped);
}

static void PutStage(ProtoModels::OnlineChallengesDAO& all,
                     const std::shared_ptr<ServerChallenges::StageData>& entry) {
    auto& entries = all.challenges.Elements();
    const auto known =
        std::ranges::find(entries, entry->challengeId, [](const auto& one) { return one->challengeId; });
    if (known == entries.end())
        entries.push_back(entry);
    else
        *known = entry;
}

void ServerChallenges::Save(const std::shared_ptr<StageData>& entry) {
    playedStages.Change([&](auto& all) { PutStage(all, entry); });
}
void ServerChallenges::Note(const std::shared_ptr<StageData>& entry) {
    playedStages.Note(*playedStages, [&](auto& all) { PutStage(all, entry); });
}

std::shared_ptr<ServerChallenge> ServerChallenges::GetBackendForChallenge(const Body& body) const {
    const std::string id = std::to_string(body.challenge_id);
    const auto found = std::ranges::find(challenges, id, [](const auto& one) { return one->challengeId(); });
    return found == challenges.end() ? nullptr : *found;
}

std::shared_ptr<ServerChallenge> ServerChallenges::GetOrCreateBackendForChallenge(const Body& body) {
    if (const auto known = GetBackendForChallenge(body)) return known;
    const auto entry = std::make_shared<StageData>();
    entry->challengeId = std::to_string(body.challenge_id);
    entry->serverChallenge = std::make_shared<Body>(body);
    Note(entry);
    return challenges.back();
}
