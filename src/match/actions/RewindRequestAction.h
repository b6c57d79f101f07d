#pragma once

#include "cameras/shots/CameraPlan.h"
#include "cameras/shots/ShotCameraController.h"
#include "engine/core/Completion.h"
#include "match/actions/HeldTable.h"
#include "play/ActionManager.h"
#include "play/display/RewindRequest.h"

class PoolMatchUI;
class TableSituationPreviewCreator;
struct AttemptedPot;

// The offer to take back the shot that was just shown. The view goes to the pocket that was aimed at, and
// behind the offer the shot runs again and again; if the player wants it back, a RewindAction comes next, and
// then the answer is told. Otherwise the table lies again as the shot has left it.
class RewindRequestAction : public ActionBase {
public:
    RewindRequestAction(PoolMatch& match, MatchDisplay::RewindOffer offer,
                        Completion<MatchDisplay::RewindAnswer> onAnswer);

    void Start(ActionManager& startedBy) override;
    void OnDestroy() override;

private:
    void PlanView();
    void DrawWay(const AttemptedPot& attempt);
    Routine ComeIn();
    Routine FlyToPocket();
    Routine RaiseTable();
    void Watch(float time);
    Routine ShowAgain();
    void Ask();
    void Decide(MatchDisplay::RewindAnswer answer);
    void TidyUp();
    TableSituationPreviewCreator& Recording() const;

    Ref<PoolMatch> match;
    Ref<PoolMatchUI> ui; // outlives the match
    MatchDisplay::RewindOffer offer;
    Completion<MatchDisplay::RewindAnswer> onAnswer;
    HeldTable table;
    CameraPlan view;            // empty: the whole table is seen
    Vector3 missedAt, pocketAt; // where the ball lay, and was to go
    bool isSeenFromAbove = false;
    ShotCameraController shotCamera;
};
