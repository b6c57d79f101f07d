/*
 * Fills the shared objects by calling the makers that are set when Init runs; a missing maker
 * leaves its field untouched.
 */
#include "foundation/core/GlobalFactory.h"

GlobalFactory::Makers& GlobalFactory::makers() {
    static Makers makers;
    return makers;
}

void GlobalFactory::Init() {
    const Makers& make = makers();
    if (make.tournamentStages) tournamentStages = make.tournamentStages();
    if (make.onlineEvents) onlineEvents = make.onlineEvents();
    onlineEventsTest = onlineEvents;
    if (make.aimingPressureConfig) aimingPressureConfig = make.aimingPressureConfig();
}
