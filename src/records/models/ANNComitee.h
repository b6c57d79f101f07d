#pragma once

#include "records/Record.h"

namespace ProtoModels {

struct ANNComitee {
    struct ANNData {
        struct ANNLayerData {
            struct ANNNodeData {
                enum class ANNNodeType : int32_t { Sigmoid, Linear, ReLU, Cubic, Quad, Tanh };

                RecordList<double> weights;
                double biasWeight = 0;
                ANNNodeType nodeType = ANNNodeType::Sigmoid;

                static const RecordType recordType;
            };

            RecordList<ANNNodeData> nodes;

            static const RecordType recordType;
        };

        struct ANNTrainingParameters {
            double momentumConstant = 0;
            double leakConstant = 0;
            double deltaStep = 0;
            float trainingSetPercentage = 0;

            static const RecordType recordType;
        };

        RecordList<ANNLayerData> layers;
        int32_t inputNum = 0;
        int32_t outputNum = 0;
        std::shared_ptr<ANNTrainingParameters> trainingParams;
        bool hasConverged = false;
        std::optional<std::string> name;
        std::optional<std::string> datasetFile;
        double normalisationFactor = 0;

        static const RecordType recordType;
    };

    RecordList<ANNData> networks;

    static const RecordType recordType;
};

constexpr std::string_view MembersOf(ANNComitee::ANNData::ANNLayerData::ANNNodeData::ANNNodeType) {
    return "Sigmoid, Linear, ReLU, Cubic, Quad, Tanh";
}

} // namespace ProtoModels
