#include "match/states/PoolMatchStateSerialized.h"

#include "play/PoolGameType.h"
#include "play/turns/StateSerializerBase.h"

DESCRIBED(PoolMatchStateSerialized)

void PoolMatchStateSerialized::SumbitNewState(std::shared_ptr<KoruISerializableObject> newState) {
    lastState = std::make_shared<StateSerializerBase>(*newState);
    lag.Stop();
    Start(lag, HandOn(lastState));
}

Routine PoolMatchStateSerialized::HandOn(std::shared_ptr<StateSerializerBase> state) {
    co_await Seconds{lagDurationSeconds};
    gameType->OnStateChanged(*state);
}
