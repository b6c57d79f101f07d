/*
 * Finds who charges a match for energy; null, also without a keeper, means free.
 */
#include "play/stages/StageEnergy.h"

#include "play/PoolGameParams.h"

StageEnergy* StageEnergy::For(const PoolGameParams& params) {
    const bool isPaid = params.stageInterface && !params.ignoreEnergy && !params.showRecordedStrikes;
    return isPaid ? *keeper : nullptr;
}
