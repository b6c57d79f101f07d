/*
 * Pairs the members of the spread records with field numbers; min and max are 1 and 2 in both
 * range types, since numbers need to be unique only within one record.
 */
#include "records/models/match/SpreadDefinition.h"

#include "records/RecordTable.h"

using namespace ProtoModels::Snooker;

RECORD(SpreadDefinition::LengthSpreadRange, FIELD(1, min), FIELD(2, max), FIELD(3, spreadType),
       FIELD(4, lengthRange));
RECORD(SpreadDefinition::SpreadRangePoint, FIELD(1, spread), FIELD(2, alphaTop), FIELD(3, alphaBottom));
RECORD(SpreadDefinition::RangedPoint, FIELD(1, value), FIELD(2, range));
RECORD(SpreadDefinition::FloatRange, FIELD(1, min), FIELD(2, max));
RECORD(SpreadDefinition, FIELD(1, useInTopView), FIELD(2, useInBottomView), FIELD(3, spreadRange),
       FIELD(4, useTopSpreadRange), FIELD(5, topSpreadRange));
