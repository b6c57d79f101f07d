#include "records/models/Geometry.h"

#include "records/RecordType.h"

RECORD(ProtoModels::Snooker::InternalVector2, FIELD(1, x), FIELD(2, y));
RECORD(ProtoModels::Snooker::InternalVector3, FIELD(1, x), FIELD(2, y), FIELD(3, z));
RECORD(ProtoModels::Snooker::InternalVector4, FIELD(1, x), FIELD(2, y), FIELD(3, z), FIELD(4, w));
RECORD(ProtoModels::Snooker::InternalColor, FIELD(1, b), FIELD(2, a), FIELD(3, r), FIELD(4, g));
RECORD(ProtoModels::Snooker::KoruPhyTransform, FIELD(1, position), FIELD(2, rotation));
RECORD(ProtoModels::Snooker::KoruPhyMotionParams, FIELD(1, velocity), FIELD(2, angularVelocity));
