#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "table/TableConfig.h"

#include <memory>
#include <string>

class PoolChallenges;
struct Challenge;

// What whoever edits a challenge of a catalogue needs to know of its table.
class ChallengesEditor : public Component {
public:
    std::string challengeName;
    std::string challengesFilename; // none: the usual catalogue
    Ref<PoolStarter> starter;       // none: the one of the hall
    FIELDS(ChallengesEditor, Component, challengeName, challengesFilename, starter)

    const PoolChallenges& poolChallenges() const;
    std::shared_ptr<Challenge> GetChallenge() const; // none when the catalogue has none of that name
    // A copy, with the physics that the challenge asks for. The first table for a challenge that is not
    // there.
    TableConfig tableConfig() const;
    float ballRadius() const;
    PoolBall* ballTemplate() const;
    BallTable* table() const;
};
