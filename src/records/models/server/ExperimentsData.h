#pragma once

#include "records/Record.h"

namespace ProtoModels {

// The groups in which the player takes part in experiments.
struct ExperimentsData {
    struct ExperimentData {
        std::optional<std::string> guid;
        bool isNewUserOnExperiment = false;
        bool isBucketSet = false;
        int32_t userBucket = 0;

        static const RecordTable recordTable;
    };

    int32_t userBucket = 0;
    RecordList<ExperimentData> experiments;
    bool isUserBucketSet = false;

    static const RecordTable recordTable;
};

// The variant drawn for each local test. Kept in "abt.bytes".
struct ABTestData {
    struct TestData {
        std::optional<std::string> id;
        int32_t variantIndex = 0;

        static const RecordTable recordTable;
    };

    RecordList<TestData> tests;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
