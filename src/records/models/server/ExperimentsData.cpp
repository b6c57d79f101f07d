/*
 * Supplies the record tables for experiment groups and local test variants; userBucket is number 4
 * in an experiment but 1 in the whole.
 */
#include "records/models/server/ExperimentsData.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(ExperimentsData::ExperimentData, FIELD(1, guid), FIELD(2, isNewUserOnExperiment),
       FIELD(3, isBucketSet), FIELD(4, userBucket));
RECORD(ExperimentsData, FIELD(1, userBucket), FIELD(2, experiments), FIELD(3, isUserBucketSet));
RECORD(ABTestData::TestData, FIELD(1, id), FIELD(2, variantIndex));
RECORD(ABTestData, FIELD(1, tests));
