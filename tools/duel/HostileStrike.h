#pragma once

#include "play/shots/HitBallParams.h"

#include <string>

class PoolMatch;

// Changes an honest strike into that of a hostile player. His own game plays it, too, so both tables agree
// where the other one accepts it. Leaves alone what is done to messages (HostileNetwork).
void MakeHostile(HitBallParams& hit, const std::string& kind, PoolMatch& match);
