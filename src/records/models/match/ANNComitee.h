/*
 * Describes neural networks as plain nested data: a network lists layers, a layer lists nodes, and
 * a node has its weights, a bias and the kind of its activation. Nothing here computes a result or
 * checks that the sizes fit together.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

// Networks that rate the difficulty of shots. Each user picks one by its name. Kept in "ANNData.bytes".
struct ANNComitee {
    struct ANNData {
        struct ANNLayerData {
            struct ANNNodeData {
                // The values follow the order, from Sigmoid 0 to Tanh 5, so a kind inserted in the
                // middle shifts those after it. ENUM_NAMES repeats the list and must change with
                // it.
                enum class ANNNodeType : int32_t { Sigmoid, Linear, ReLU, Cubic, Quad, Tanh };
                friend ENUM_NAMES(ANNNodeType, Sigmoid, Linear, ReLU, Cubic, Quad, Tanh);

                RecordList<double> weights;
                double biasWeight = 0;
                ANNNodeType nodeType = ANNNodeType::Sigmoid;

                static const RecordTable recordTable;
            };

            RecordList<ANNNodeData> nodes;

            static const RecordTable recordTable;
        };

        struct ANNTrainingParameters {
            double momentumConstant = 0;
            double leakConstant = 0;
            double deltaStep = 0;
            float trainingSetPercentage = 0;

            static const RecordTable recordTable;
        };

        RecordList<ANNLayerData> layers;
        int32_t inputNum = 0;
        int32_t outputNum = 0;
        // Null until set, so check it before reading.
        std::shared_ptr<ANNTrainingParameters> trainingParams;
        bool hasConverged = false;
        std::optional<std::string> name;
        std::optional<std::string> datasetFile;
        double normalisationFactor = 0;

        static const RecordTable recordTable;
    };

    RecordList<ANNData> networks;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
