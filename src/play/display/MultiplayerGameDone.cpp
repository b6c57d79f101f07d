#include "play/display/MultiplayerGameDone.h"

#include "play/GameDoneParams.h"

void MatchDisplay::MultiplayerGameDone::ShowAnim(const GameDoneParams& params) {
    if (params.onDone) params.onDone();
}
