#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "ui/widgets/UIElementPool.h"

class PocketDefinition;
class PocketNomination;
struct TablePocket;

// A button that stands over a pocket.
class PocketNominationButton : public Component {
public:
    int overPocketY = 0; // pixels above it
    FIELDS(PocketNominationButton, Component, overPocketY)

    Ref<PocketDefinition> pocket;
    Ref<PocketNomination> pocketNomination;
    void Init(PocketDefinition& newPocket, PocketNomination& panel);
    void Nominate();
    void ListOperations(OperationList& list) override;

private:
    void OnLateFrame(float seconds) override;
    int LateStepOrder() const override { return 200; } // after the cameras
};

// Lets a player name one of the given pockets, and marks it.
class PocketNomination : public Component {
public:
    UIElementPool listElementPool;
    Ref<PocketNominationButton> nominatedPocketDisplay;
    FIELDS(PocketNomination, Component, listElementPool, nominatedPocketDisplay)

    void Show(const std::vector<TablePocket>& pockets);
    void Nominate(PocketDefinition& pocket);
    void Hide() { Owner().SetActive(false); }
};
