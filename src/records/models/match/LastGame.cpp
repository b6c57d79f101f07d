/*
 * Field numbers for the record of the last game.
 */
#include "records/models/match/LastGame.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(LastGame, FIELD(1, game), FIELD(2, opponent), FIELD(3, hasHalfScreens), FIELD(4, friendName));
