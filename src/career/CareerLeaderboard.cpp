#include "career/CareerLeaderboard.h"

#include "career/PlayerCareerStages.h"
#include "play/GameRecord.h"

#include <algorithm>

using Entry = StageLeadPlayerEntryAdapter;

namespace {

bool IsSame(const Entry& one, const Entry& other) {
    return one.isActivePlayer == other.isActivePlayer && one.id == other.id;
}

// Lists of a group add up what each one did.
void AddScore(std::vector<Entry>& entries, Entry entry) {
    const auto known =
        std::ranges::find_if(entries, [&](const Entry& other) { return IsSame(entry, other); });
    if (known == entries.end()) return entries.push_back(std::move(entry));
    known->challengeScore.points += entry.challengeScore.points;
    known->challengeScore.secondsPlayed += entry.challengeScore.secondsPlayed;
    known->stars += entry.stars;
}

Entry::Unit UnitOf(const StageDefinition& stage) {
    const auto challenge = stage.GetChallenge();
    if (challenge && GameRecord::Of(challenge->rulesName).isSnooker()) return Entry::Unit::Points;
    return stage.IsDuel() ? Entry::Unit::Run : Entry::Unit::Balls;
}

} // namespace

L10NString Entry::amount() const {
    switch (unit) {
    case Unit::Balls:
        return Loc::Format(Loc::StrPlural("{0} ball", points(), "{0} balls"), points());
    case Unit::Points:
        return Loc::Format(Loc::StrPlural("{0} point", points(), "{0} points"), points());
    case Unit::Run:
        return Loc::Format("run of {0}", points());
    case Unit::None:
        break;
    }
    return Loc::StrNotLoc(std::to_string(points()));
}

CareerLeaderboard::CareerLeaderboard(const StageGroupDefinition& group) {
    for (const auto& stage : group.GetStagesForGroup())
        Add(*stage, FriendProfilesManager::instance()->friendsProfiles());
    Sort();
}

CareerLeaderboard::CareerLeaderboard(const StageDefinition& stage)
    : CareerLeaderboard(stage, FriendProfilesManager::instance()->friendsProfiles()) {}

CareerLeaderboard::CareerLeaderboard(const StageDefinition& stage,
                                     const FriendProfilesManager::Friends& friends) {
    Add(stage, friends);
    Sort();
    for (Entry& entry : playerEntries)
        entry.unit = UnitOf(stage);
}

void CareerLeaderboard::Add(const StageDefinition& stage, const FriendProfilesManager::Friends& friends) {
    const PlayerCareer::StageScore& own = stage.stageScore();
    AddScore(playerEntries, {.name = FriendProfilesManager::instance()->PlayerName(),
                             .challengeScore = {own.points, own.secondsPlayed},
                             .stars = own.stars,
                             .isActivePlayer = true});
    for (const auto& other : friends)
        if (const auto* score = other.GetStageScore(stage.stageId); score && score->points > 0)
            AddScore(playerEntries, {.id = other.fbIdForApp,
                                     .name = other.playerName,
                                     .textureUrl = other.pictureUrl,
                                     .challengeScore = {score->points, score->secondsPlayed},
                                     .stars = score->stars,
                                     .isFriend = true});
    for (const StageOpponent& leader : stage.leadOpponents()) {
        const CareerOpponentPlayer* player = PlayerCareerStages::instance()->GetPlayer(leader.opponentName);
        AddScore(playerEntries, {.id = "*" + leader.opponentName, // no friend is called that
                                 .name = player ? player->fullName : leader.opponentName,
                                 .pictureName = player ? player->avatarName : "",
                                 .challengeScore = leader.challengeScore,
                                 .stars = leader.stars});
    }
}

void CareerLeaderboard::Sort() {
    std::ranges::stable_sort(playerEntries, [](const Entry& one, const Entry& other) {
        return one.challengeScore.IsGreater(other.challengeScore);
    });
    for (size_t i = 0; i < playerEntries.size(); i++)
        playerEntries[i].myPosition = static_cast<int>(i);
}

const Entry& CareerLeaderboard::activePlayerEntry() const {
    static const Entry nobody{.isActivePlayer = true};
    const auto found = std::ranges::find(playerEntries, true, &Entry::isActivePlayer);
    return found == playerEntries.end() ? nobody : *found;
}

const Entry* CareerLeaderboard::GetEntryFor(const Entry& entry) const {
    const auto found =
        std::ranges::find_if(playerEntries, [&](const Entry& other) { return IsSame(entry, other); });
    return found == playerEntries.end() ? nullptr : &*found;
}

const Entry* CareerLeaderboard::GetClosestPlayerToHuman() const {
    const ChallengeScore& own = activePlayerEntry().challengeScore;
    const Entry* closest = nullptr;
    for (const Entry& entry : playerEntries)
        if (!entry.isActivePlayer && entry.challengeScore.IsGreater(own)) closest = &entry;
    return closest;
}

const Entry* CareerLeaderboard::GetFriendWhoPassed(const CareerLeaderboard& before) const {
    const int own = activePlayerEntry().leadPosition(), ownBefore = before.activePlayerEntry().leadPosition();
    const Entry* closest = nullptr;
    for (const Entry& entry : playerEntries) {
        if (!entry.isFriend || entry.leadPosition() > own) continue;
        const Entry* then = before.GetEntryFor(entry);
        if (!then || then->leadPosition() > ownBefore) closest = &entry;
    }
    return closest;
}
