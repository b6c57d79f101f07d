/*
 * Describes a board whose only behaviour, showing and hiding, stands inline in its class.
 */
#include "display/boards/PoolTVScoreboard.h"

DESCRIBED(PoolTVScoreboard)
