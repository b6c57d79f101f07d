#pragma once

#include "foundation/localisation/L10NString.h"
#include "play/stages/ChallengeScore.h"
#include "social/FriendProfilesManager.h"

#include <string>
#include <vector>

struct StageDefinition;
struct StageGroupDefinition;

// One line of a list: the player, a friend, or somebody of the career.
struct StageLeadPlayerEntryAdapter {
    std::string id; // who it is, for names may be shared; the player has none
    std::string name;
    std::string pictureName; // a sprite, or else
    std::string textureUrl;  // an address
    ChallengeScore challengeScore;
    int stars = 0;
    enum class Unit { None, Balls, Points, Run };
    Unit unit = Unit::None; // sums of several stages have none
    bool isActivePlayer = false, isFriend = false;
    int myPosition = 0; // from 0

    int leadPosition() const { return myPosition; }
    int points() const { return challengeScore.points; }
    L10NString amount() const; // "3 balls"
    float secondsPlayed() const { return challengeScore.secondsPlayed; }
};

// Who did how well: more points first, then less time. It shows the moment when it was made.
class CareerLeaderboard {
public:
    CareerLeaderboard() = default;
    explicit CareerLeaderboard(const StageDefinition& stage); // with the friends as they are now
    CareerLeaderboard(const StageDefinition& stage, const FriendProfilesManager::Friends& friends);
    explicit CareerLeaderboard(const StageGroupDefinition& group); // sums of its stages

    std::vector<StageLeadPlayerEntryAdapter> playerEntries; // the best first
    const StageLeadPlayerEntryAdapter& activePlayerEntry() const;

    const StageLeadPlayerEntryAdapter* GetEntryFor(const StageLeadPlayerEntryAdapter& entry) const;
    // The next one above the player; none above the first.
    const StageLeadPlayerEntryAdapter* GetClosestPlayerToHuman() const;
    // The friend next above the player who was not above him on an earlier list.
    const StageLeadPlayerEntryAdapter* GetFriendWhoPassed(const CareerLeaderboard& before) const;

private:
    void Add(const StageDefinition& stage, const FriendProfilesManager::Friends& friends);
    void Sort();
};
