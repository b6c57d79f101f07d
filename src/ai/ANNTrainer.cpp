/*
 * Trains the network it refers to, one example at a time. Forward fills the node values, Backward
 * turns the error into gradients, and ImproveWeights moves the weights; each step reads what the
 * earlier ones stored. Cache and Revert keep one earlier state of the weights, and RegisterError
 * measures the present one. Training and measuring both overwrite the inputs and node values of
 * the network.
 */
#include "ai/ANNTrainer.h"

#include <algorithm>
#include <cmath>

using Type = ANNNode::nodeType;

// -- One example

void ANNTrainer::BackPropagation() {
    for (size_t i = 0; i < trainingSet.size(); i++) {
        ann.inputValues = trainingSet[i];
        ann.Forward();
        Backward(trainingSetExpected[i]);
        ImproveWeights();
    }
}

// From the result towards the input: how much each node had to do with the error. A part of what it was told
// before goes on.
void ANNTrainer::Backward(const ANNVector& truths) {
    // The count runs down because a node needs the finished gradients of the layer after it.
    for (size_t layer = ann.layers.size(); layer-- > 0;)
        for (const auto& node : ann.layers[layer].nodes) {
            const auto place = static_cast<size_t>(node->index);
            double error = 0;
            if (layer + 1 == ann.layers.size())
                error = truths[place] - node->value;
            else
                for (const auto& next : ann.layers[layer + 1].nodes)
                    error += next->weights[place] * next->gradient;
            // With momentumConstant 0.9, an old gradient of 0.5, an error of 0.2 and a slope of 1,
            // this gives 0.45 + 0.2 = 0.65.
            node->gradient = ann.parameters.momentumConstant * node->gradient + error * Slope(layer, *node);
        }
}

// Takes i as given: a node may not have more weights than there are values for its layer to read.
double ANNTrainer::Read(size_t layer, size_t i) const {
    return layer == 0 ? ann.inputValues[i] : ann.layers[layer - 1].nodes[i]->value;
}

double ANNTrainer::Slope(size_t layer, const ANNNode& node) const {
    // The sum is computed again because value does not tell it: for Quad, 4 may come from 2 or -2.
    // This needs the weights that Forward used, so it must run before ImproveWeights.
    double sum = node.bias * node.biasWeight;
    for (size_t i = 0; i < node.weights.Count(); i++)
        sum += node.weights[i] * Read(layer, i);
    switch (node.myClassType()) {
    case Type::Sigmoid:
        return node.value * (1 - node.value);
    case Type::Linear:
        return 1;
    case Type::LeakyReLU:
        return sum > 0 ? 1 : ann.parameters.leakConstant;
    case Type::Cubic:
        return 3 * sum * sum;
    case Type::Quad:
        return 2 * sum;
    case Type::Tanh:
        return 1 - node.value * node.value;
    }
    return 1;
}

// A weight that would leave the numbers stays.
void ANNTrainer::ImproveWeights() {
    const auto improve = [](double& weight, double change) {
        if (std::isfinite(weight + change)) weight += change;
    };
    // Reading 2 with deltaStep 0.01 and gradient 0.65 adds 0.013 to a weight.
    for (size_t layer = ann.layers.size(); layer-- > 0;)
        for (const auto& node : ann.layers[layer].nodes) {
            for (size_t i = 0; i < node->weights.Count(); i++)
                improve(node->weights[i], Read(layer, i) * deltaStep * node->gradient);
            improve(node->biasWeight, node->bias * deltaStep * node->gradient);
        }
}

// -- How good it is

double ANNTrainer::MeanError(const std::vector<ANNVector>& inputs, const std::vector<ANNVector>& expected) {
    // Averages distances: an example that is off by 3 and 4 counts as 5. The network needs at
    // least one layer, as GetResult is empty without one.
    double sum = 0;
    int count = 0;
    for (size_t i = 0; i < inputs.size(); i++) {
        ann.inputValues = inputs[i];
        ann.Forward();
        const ANNVector result = *ann.GetResult();
        double squares = 0;
        for (size_t j = 0; j < result.Count(); j++)
            squares += (result[j] - expected[i][j]) * (result[j] - expected[i][j]);
        if (!std::isfinite(squares)) continue;
        sum += std::sqrt(squares);
        count++;
    }
    return sum / count;
}

void ANNTrainer::RegisterError() {
    datasetError = MeanError(dataset, datasetExpected);
    trainError = MeanError(trainingSet, trainingSetExpected);
}

int ANNTrainer::TimesNotImproved(const std::vector<double>& errors, int last) {
    int times = 0;
    // min keeps the unsigned start from going below 0 when there are fewer errors than last. For
    // 5, 4, 6, 7 and last 3, both 4 to 6 and 6 to 7 rise, which gives 2.
    for (size_t i = errors.size() - std::min(errors.size(), static_cast<size_t>(last)); i + 1 < errors.size();
         i++)
        times += errors[i] < errors[i + 1];
    return times;
}

// -- Its weights

void ANNTrainer::RandomizeWeights(Random& chance) {
    for (const ANNLayer& layer : ann.layers)
        for (const auto& node : layer.nodes) {
            for (double& weight : node->weights.list)
                weight = chance.Range(-1.0f, 1.0f);
            node->biasWeight = chance.Range(-1.0f, 1.0f);
        }
}

// The gradients are kept as well, so that after Revert the momentum goes on from the same state.
void ANNTrainer::Cache() {
    cached.clear();
    for (const ANNLayer& layer : ann.layers) {
        auto& nodes = cached.emplace_back();
        for (const auto& node : layer.nodes)
            nodes.push_back({node->weights, node->biasWeight, node->gradient});
    }
}

// The layers and nodes must still be those that were cached. The cache stays, so Revert can be
// repeated.
void ANNTrainer::Revert() {
    for (size_t i = 0; i < cached.size(); i++)
        for (size_t j = 0; j < cached[i].size(); j++) {
            ANNNode& node = *ann.layers[i].nodes[j];
            node.weights = cached[i][j].weights;
            node.biasWeight = cached[i][j].biasWeight;
            node.gradient = cached[i][j].gradient;
        }
}
