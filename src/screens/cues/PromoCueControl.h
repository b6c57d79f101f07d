#pragma once

#include "engine/animation/SequenceAction.h"

class PoolStarter;
struct Challenge;

// In a scene that advertises cues: leads one to the ball of a challenge, as its first strike wants it.
class PromoCueControl : public SequenceAction {
public:
    struct CuePoint {
        float angle = 0;    // that its butt is raised by, in degrees
        float distance = 0; // from the middle of the ball
        float time = 0;     // seconds
        FIELDS(CuePoint, NoBase, angle, distance, time)
    };
    Ref<SceneObject> cueHolder, shadowHolder; // its tip stands at their origin
    std::string challengeName, challengesFilename;
    Ref<PoolStarter> starter;
    float spinRadius = 0;            // the farthest that the tip goes from the middle
    std::vector<CuePoint> cuePoints; // in the order of their times
    FIELDS(PromoCueControl, SequenceAction, cueHolder, shadowHolder, challengeName, challengesFilename,
           starter, spinRadius, cuePoints)

    std::shared_ptr<Challenge> challenge() const; // none when there is no such
    void SetTime(float time);
    void SetPosition(float angle, float distance);

private:
    void OnProgress(float t) override { SetTime(t * duration); }
};
