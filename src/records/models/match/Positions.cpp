/*
 * Field numbers for the server's configuration: Positions lists Position records, these list
 * positionData, and each of those holds one PositionDataValue.
 */
#include "records/models/match/Positions.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(Position::positionData, FIELD(1, name), FIELD(2, value), FIELD(3, type), FIELD(4, index),
       FIELD(5, group), FIELD(6, platform));
RECORD(Position::PositionDataValue, FIELD(1, name), FIELD(2, value));
RECORD(Position, FIELD(1, position_id), FIELD(2, data), FIELD(3, app), FIELD(4, name));
RECORD(Positions, FIELD(1, serverTimeTimestamp), FIELD(2, position), FIELD(3, pid));
