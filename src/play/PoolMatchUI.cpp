#include "play/PoolMatchUI.h"

#include "play/PoolMatch.h"

void PoolMatchUI::Init(PoolMatch& match) { poolMatch = &match; }
