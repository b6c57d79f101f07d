#pragma once

#include "ai/ANNNode.h"

#include <limits>
#include <optional>

struct ANNScriptable;

class ANNLayer {
public:
    std::vector<std::unique_ptr<ANNNode>> nodes;

    ANNLayer() = default;
    ANNLayer(ANNLayer&&) = default;
    ANNLayer& operator=(ANNLayer&&) = default;

    size_t width() const { return nodes.size(); }
    void AddNode(std::unique_ptr<ANNNode> node);
    void Init(size_t previousLayerWidth);
    ANNLayer Clone() const;
    std::string ToString() const;
};

// A small network that tells how hard a shot is. Set inputValues, call Forward and read GetResult, as often
// as needed. It keeps the values of its last pass.
class ANN {
public:
    using NetworkParameters = ANNNetworkParameters;

    double normalizationFactor = 0; // of what goes in and comes out
    std::string name;
    bool hasConverged = false;
    double bestError = std::numeric_limits<double>::infinity();
    std::vector<ANNLayer> layers; // the last one gives the result
    int inputNum = 0;
    NetworkParameters parameters;
    ANNVector inputValues, expectedOutputs;

    size_t outputNum() const { return layers.empty() ? 0 : layers.back().width(); }
    void AddLayer(ANNLayer layer) { layers.push_back(std::move(layer)); }
    void Init();                         // fits the weights to the sizes of the layers
    void Init(const ANNScriptable& ann); // becomes the network of the asset

    void Forward();
    std::optional<ANNVector> GetResult() const; // none without layers

    ANN Clone() const; // computes the same, but has no name and no factor
    std::string ToString() const;
    std::string GetTopology() const; // "31->8->1. Types:Tanh:8,Linear:1"
};
