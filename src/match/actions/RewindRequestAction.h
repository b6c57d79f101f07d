#pragma once

#include "engine/core/Completion.h"
#include "match/actions/HeldTable.h"
#include "play/ActionManager.h"
#include "play/display/RewindRequest.h"

class TableSituationPreviewCreator;

// The offer to take back the shot that was just shown. Behind it the recording of the shot runs again and
// again; if the player wants it back, a RewindAction comes next, and then the answer is told. Otherwise the
// table lies again as the shot has left it.
class RewindRequestAction : public ActionBase {
public:
    RewindRequestAction(PoolMatch& match, MatchDisplay::RewindOffer offer,
                        Completion<MatchDisplay::RewindAnswer> onAnswer);

    void Start(ActionManager& startedBy) override;
    void OnDestroy() override;

private:
    Routine ShowAgain();
    void Decide(MatchDisplay::RewindAnswer answer);
    TableSituationPreviewCreator& Recording() const;

    Ref<PoolMatch> match;
    MatchDisplay::RewindOffer offer;
    Completion<MatchDisplay::RewindAnswer> onAnswer;
    HeldTable table;
};
