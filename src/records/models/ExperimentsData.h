/*
 * Records experiment buckets and test variants; a bucket is kept once at the top and again in each
 * ExperimentData, with a set flag at both levels.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

struct ExperimentsData {
    struct ExperimentData {
        std::optional<std::string> guid;
        bool isNewUserOnExperiment = false;
        // Bucket 0 is also the default of userBucket, so the number alone can't tell a chosen 0
        // from no choice.
        bool isBucketSet = false;
        int32_t userBucket = 0;

        static const RecordType recordType;
    };

    int32_t userBucket = 0;
    RecordList<ExperimentData> experiments;
    bool isUserBucketSet = false;

    static const RecordType recordType;
};

struct ABTestData {
    struct TestData {
        std::optional<std::string> id;
        int32_t variantIndex = 0;

        static const RecordType recordType;
    };

    RecordList<TestData> tests;

    static const RecordType recordType;
};

} // namespace ProtoModels
