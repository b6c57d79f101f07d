#pragma once

#include "engine/core/Completion.h"
#include "match/actions/HeldTable.h"
#include "play/ActionManager.h"

// Shows the last shot running backwards, within a second. Where the balls lie then, the caller says.
class RewindAction : public ActionBase {
public:
    RewindAction(PoolMatch& match, Completion<> onComplete);

    void Start(ActionManager& startedBy) override;
    void OnDestroy() override;

private:
    Routine DoRewind();

    Ref<PoolMatch> match;
    Completion<> onComplete;
    HeldTable table;
};
