/*
 * Holds the DESCRIBED line of PoolTVScoreboard and no behaviour.
 */
#include "screens/match/boards/PoolTVScoreboard.h"

DESCRIBED(PoolTVScoreboard)
