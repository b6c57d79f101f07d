/*
 * Gives the display its link back to the match.
 */
#include "play/PoolMatchUI.h"

#include "play/PoolMatch.h"

DESCRIBED(PoolMatchUI)

void PoolMatchUI::Init(PoolMatch& match) { poolMatch = &match; }
