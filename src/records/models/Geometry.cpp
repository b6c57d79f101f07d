/*
 * Pairs the members of the geometry records with their numbers; unknownFields gets none.
 */
#include "records/models/Geometry.h"

#include "records/RecordTable.h"

using namespace ProtoModels::Snooker;

RECORD(InternalVector2, FIELD(1, x), FIELD(2, y));
RECORD(InternalVector3, FIELD(1, x), FIELD(2, y), FIELD(3, z));
RECORD(InternalVector4, FIELD(1, x), FIELD(2, y), FIELD(3, z), FIELD(4, w));
// The order is b, a, r, g, as in the struct, so r is number 3.
RECORD(InternalColor, FIELD(1, b), FIELD(2, a), FIELD(3, r), FIELD(4, g));
RECORD(KoruPhyTransform, FIELD(1, position), FIELD(2, rotation));
RECORD(KoruPhyMotionParams, FIELD(1, velocity), FIELD(2, angularVelocity));
