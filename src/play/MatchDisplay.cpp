/*
 * Calls onDone here because the header only forward-declares GameDoneParams.
 */
#include "play/MatchDisplay.h"

#include "play/GameDoneParams.h"

void MatchDisplay::MultiplayerGameDone::ShowAnim(const GameDoneParams& params) {
    if (params.onDone) params.onDone();
}
