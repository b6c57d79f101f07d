#pragma once

#include "players/OverPocketNomination.h"

#include <functional>
#include <vector>

class BallTable;
class PoolMatch;
struct StartTurnParams;
struct TablePocket;

// Calling a pocket: marks float over the pockets, one is chosen, and the seat whose turn it is hears of it. A
// person taps, an opponent's choice is only shown. A long rail is called by one mark for its three pockets.
class OverPocketNominationManager : public Component {
public:
    enum class PocketNominationType { SinglePocket, LongRail };
    enum class NominationState { IsNominating, JustNominated, StopNomination };
    using Nominations = std::vector<OverPocketNomination*>;

    Ref<OverPocketNomination> markTemplate; // without one the marks are not seen
    std::string interactiveStyleName, nonInteractiveStyleName;
    Ref<SceneObject> screenNotificationContainer; // tells the person to choose
    Vector3 systemScreenOffset;

    FIELDS(OverPocketNominationManager, Component, markTemplate, interactiveStyleName,
           nonInteractiveStyleName, screenNotificationContainer, systemScreenOffset)

    std::function<void()> onNominationSelected; // of the seat that asks
    Ref<OverPocketNomination> selectedNomination;

    void Init(PoolMatch& poolMatch); // once the table stands; again for the same match does nothing

    Nominations GetOptions(PocketNominationType type) const;
    void SetNominationTableUIActive(NominationState state, const Nominations& shown, bool isInteractive);
    void ResetSelection() { selectedNomination = nullptr; }

    void StartOpponentsTurn(const StartTurnParams& turn); // marks what he can call, if he has to

    void NotifyPocketNominationEvent(OverPocketNomination& nomination); // a tap
    Nominations SelectRandomNominations(PocketNominationType type);     // tells nobody

    // Of the choice; nothing while there is none.
    Nominations GetSelectedNominations(PocketNominationType type) const;
    std::vector<const TablePocket*> GetSelectedPockets(PocketNominationType type) const;
    int GetSelectedPocketIndex() const; // -1 then

    OverPocketNomination* NominationForPocket(const TablePocket& pocket) const;
    OverPocketNomination* NominationForIndex(int index) const;

private:
    void ShowOptions(const Nominations& options, bool isInteractive);
    void ShowSelection(const Nominations& selection);
    void DeactivateUI();
    void Show(OverPocketNomination& nomination, bool isSelection, bool isInteractive);
    Vector3 PocketPosition(const OverPocketNomination& nomination) const;
    Nominations GetLongRailOptions() const;
    Nominations GetSelectedNominationsLongRail() const;

    Ref<PoolMatch> match;
    Ref<BallTable> table;
    std::vector<Ref<OverPocketNomination>> nominations; // by pocket
};
