#pragma once

#include "foundation/localisation/L10NString.h"
#include "play/stages/ChallengeScore.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class PoolGameParams;
class PoolGameType;
struct Challenge;
class StageChallenge;
struct StageChallengeSetup;

// The score that each star takes, for stages that say so in advance.
struct StarScoreDescriptor {
    std::vector<ChallengeScore> scores;
};

struct RewindCostArguments {
    int rewindsUsed = 0;
};

// Whatever can be played for stars: a stage of the career or of a side quest, a training, an event, a table
// that a player made. Matches and screens know no more of it.
class IStage {
public:
    // Somebody whose score is to be beaten.
    struct PlayerState {
        std::string name;
        int score = 0;
        float time = 0;              // seconds played
        std::string url, spriteName; // of the picture: an address, or one of the game's own
    };

    virtual ~IStage() = default;

    virtual std::string GetStageName() const { return {}; }
    virtual L10NString GetL10NStageName() const { return Loc::StrNotLoc(GetStageName()); }
    virtual std::string tagline() const { return {}; }
    virtual L10NString L10NTagline() const { return Loc::StrNotLoc(tagline()); }
    virtual std::shared_ptr<Challenge> GetChallenge() const { return nullptr; }

    // Who stands above the player in the stage's list: the next one, and all of them, he first.
    virtual std::optional<PlayerState> GetClosestPlayerToHuman(const PoolGameParams&) const { return {}; }
    virtual std::vector<PlayerState> PlayersToBeat(const PoolGameParams& params) const;

    // Stars of a score, and of an attempt as it stands on the table: 0 while its task is not done.
    virtual int GetStarCount(const ChallengeScore&) const { return 0; }
    virtual int GetStarCount(const PoolGameType&) const { return 0; }
    virtual const StarScoreDescriptor* GetStarScoreDescriptor() const { return nullptr; }

    virtual int GetRewindCost(const RewindCostArguments&) const { return 0; } // in cash
    virtual int GetEnergyCost() const { return 0; }

    // The goals beside the stars; they belong to the challenge.
    std::vector<StageChallengeSetup>& stageChallenges() const;
    int completedChallengesCount() const;
};

// A stage that counts its progress in its own way.
class IChallengeStage {
public:
    virtual ~IChallengeStage() = default;
    virtual float GetChallengeProgress(const PoolGameType& attempt) const = 0; // from 0 to 1
};
