#pragma once

#include "cameras/shots/CameraPlan.h"
#include "cameras/shots/ShotCameraController.h"
#include "engine/core/Completion.h"
#include "match/actions/HeldTable.h"
#include "match/actions/ReplayedStroke.h"
#include "play/ActionManager.h"

class PoolMatchUI;
class TableSituationPreviewCreator;
struct HitInfo;

// Shows the last shot once more from its recording, with the stroke of the cue; seen from above, unless it is
// to be followed. The table is then as it was before. A touch ends it early. Ways that somebody has drawn
// into the match's BallPathDisplay are seen meanwhile.
class ReplayAction : public ActionBase {
public:
    // The book of the shot tells who struck and what there was to be heard and seen.
    ReplayAction(PoolMatch& match, std::shared_ptr<HitInfo> shot, Completion<> onComplete);

    bool followsBall = false; // the cue ball, and then the one that it hits

    void Start(ActionManager& startedBy) override;
    void OnDestroy() override;

private:
    void InitReplay();
    Routine DoReplay();
    void ShowEvents(float from, float to);
    void TearDown();
    void EndReplay();
    void StopEffects();
    void Finish();
    TableSituationPreviewCreator& Recording() const;

    Ref<PoolMatch> match;
    Ref<PoolMatchUI> ui; // outlives the match
    std::shared_ptr<HitInfo> currentHit;
    Completion<> onComplete;

    HeldTable table;
    ReplayedStroke stroke;
    CameraPlan view;
    ShotCameraController shotCamera;
};
