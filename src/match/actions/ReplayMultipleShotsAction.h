#pragma once

#include "cameras/shots/ShotCameraController.h"
#include "match/actions/ReplayedStroke.h"
#include "play/ActionManager.h"
#include "play/turns/EndOfTurnResult.h"

#include <vector>

namespace KoruPhysics {
struct Collision;
}

// Plays finished shots anew, one after the other and then from the first again, until the queue is stopped:
// what goes on behind a result. The match rolls the balls, and nobody judges them.
class ReplayMultipleShotsAction : public ActionBase {
public:
    using EndOfTurnResult = ::EndOfTurnResult;

    ReplayMultipleShotsAction(PoolMatch& match, std::vector<EndOfTurnResult> acceptedHitParams);

    void Start(ActionManager& startedBy) override;
    void OnDestroy() override;

private:
    Routine ReplayWholeGame();
    void LayTable(const EndOfTurnResult& shot);
    void Strike(const EndOfTurnResult& shot);
    void OnCollision(KoruPhysics::Collision& collision);

    Ref<PoolMatch> match;
    std::vector<EndOfTurnResult> acceptedHitParams;
    ReplayedStroke stroke;
    ShotCameraController shotCamera;
};
