#pragma once

#include "engine/core/Completion.h"
#include "play/ActionManager.h"
#include "play/PoolBallType.h"

class PoolMatch;
struct Challenge;

// After a lost attempt all balls glide back to where the challenge laid them, the potted ones too. They are
// only seen there: in the match they lie as the last shot has left them, for whoever asks how the attempt
// went.
class ChallengeReturnBallsToInitialPositionAction : public ActionBase {
public:
    ChallengeReturnBallsToInitialPositionAction(PoolMatch& match, const Challenge& challenge,
                                                Completion<> onComplete);

    void Start(ActionManager& startedBy) override;

private:
    struct Way {
        Ref<PoolBall> ball;
        Vector3 from, to;
    };
    Routine Glide();

    Ref<PoolMatch> match;
    std::vector<Way> ways;
    Completion<> onComplete;
};
