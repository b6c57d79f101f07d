#pragma once

#include "play/ActionManager.h"
#include "play/PoolMatchUI.h"

// Shows the end of a match, until it is over or somebody has seen enough.
class MatchCompleteAction : public ActionBase {
public:
    explicit MatchCompleteAction(PoolMatchUI& ui) : ui(&ui) {}
    void Start(ActionManager& startedBy) override;
    void OnDestroy() override;

private:
    Routine WaitForEnd();
    Ref<PoolMatchUI> ui;
};
