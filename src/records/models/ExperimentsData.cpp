/*
 * Numbers the members of the experiment and test records.
 */
#include "records/models/ExperimentsData.h"

#include "records/RecordType.h"

RECORD(ProtoModels::ExperimentsData::ExperimentData, FIELD(1, guid), FIELD(2, isNewUserOnExperiment),
       FIELD(3, isBucketSet), FIELD(4, userBucket));
// userBucket is 1 here but 4 in ExperimentData: numbers count within one struct only.
RECORD(ProtoModels::ExperimentsData, FIELD(1, userBucket), FIELD(2, experiments), FIELD(3, isUserBucketSet));
RECORD(ProtoModels::ABTestData::TestData, FIELD(1, id), FIELD(2, variantIndex));
RECORD(ProtoModels::ABTestData, FIELD(1, tests));
