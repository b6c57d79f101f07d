#pragma once

#include "engine/data/Fields.h"
#include "foundation/core/BehaviourSingleton.h"
#include "records/models/rooms/MultiplayerRoomsData.h"

// Whose line is dead for too long has lost his match. But when the service itself was gone, nobody could play
// on: then he gets his fee back, and neither his rating nor his run of wins counts it. That is known as soon
// as the service answers again, be it after a restart of the game: then it has begun anew since the match.
class OutageRefund : public BehaviourSingleton<OutageRefund> {
public:
    using BrokenOffMatch = ProtoModels::MultiplayerRoomsData::BrokenOffMatch;
    FIELDS(OutageRefund, Component)

    void Remember(const BrokenOffMatch& match);
    bool IsAsking() const { return asking.IsRunning(); }
    static int WinsInRow();

protected:
    void OnStarted() override;

private:
    void Ask();
    Routine AskService();
    int64_t Settle(int64_t serviceNow); // the coins that he gets back
    Routine TellBetweenMatches(int64_t coins);

    RoutineHandle asking;
};
