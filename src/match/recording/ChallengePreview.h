#pragma once

#include "engine/animation/SequenceAction.h"
#include "match/recording/TableMotion.h"

#include <memory>

struct Challenge;
class PoolStarter;

namespace KoruPhysics {
struct Collision;
}

// A position with its first strike as a part of a sequence: the balls are where they are at its time,
// wherever the sequence stands. The strike is played out once. Not while a match needs the table.
class ChallengePreview : public SequenceAction {
public:
    std::string challengeName;
    FIELDS(ChallengePreview, SequenceAction, challengeName)

    void SetTime(float time); // seconds since the strike
    int timesPlayed = 0;      // that the strike was played out

private:
    void OnProgress(float t) override { SetTime(t * duration); }
    bool IsRecreateNeeded(const Challenge& challenge) const;
    void CreateTableMotion(const Challenge& challenge);
    void OnCollision(KoruPhysics::Collision& collision);
    PoolStarter* Hall() const; // none without one, or while it is played in

    TableMotion motion;
    std::string shownName;
    float now = 0, ballY = 0; // while it is played out
};
