#pragma once

#include "ai/ANN.h"
#include "base/Random.h"

#include <limits>
#include <vector>

// Teaches a network by examples: for each it is told what should have come out, and bends its weights a
// little that way. build/bin/train makes the game's judge of shots with it.
class ANNTrainer {
public:
    explicit ANNTrainer(ANN& ann) : ann(ann) { Cache(); }

    double deltaStep = 0.01; // how far a weight goes at once
    float trainingSetPercentage =
        0.8f; // of the answers; the others test what it makes of shots it doesn't know
    // What it learns from, and all that there is; what it should say stands at the same place.
    std::vector<ANNVector> trainingSet, trainingSetExpected, dataset, datasetExpected;

    void BackPropagation(); // once through the training set
    void RegisterError();   // the mean distances from what was expected; what is no number is left out
    double trainingError() const { return trainError; }
    double dataError() const { return datasetError; }
    // Among the last errors: how often one rose.
    static int TimesNotImproved(const std::vector<double>& errors, int last);

    void RandomizeWeights(Random& chance);
    void Cache(); // the present weights, for Revert
    void Revert();
    const ANNVector& CachedWeights(size_t layer, size_t node) const { return cached[layer][node].weights; }
    double CachedBias(size_t layer, size_t node) const { return cached[layer][node].biasWeight; }

private:
    struct Learning {
        ANNVector weights; // as they were cached
        double biasWeight = 0, gradient = 0;
    };

    void Backward(const ANNVector& truths);
    void ImproveWeights();
    double Slope(size_t layer, const ANNNode& node) const;
    double Read(size_t layer, size_t i) const; // what the nodes of the layer read
    double MeanError(const std::vector<ANNVector>& inputs, const std::vector<ANNVector>& expected);

    ANN& ann;
    std::vector<std::vector<Learning>> cached; // by layer and node
    double trainError = std::numeric_limits<double>::infinity();
    double datasetError = std::numeric_limits<double>::infinity();
};
