#pragma once

#include "ai/ANNVector.h"
#include "base/EnumNames.h"

#include <memory>

class ANNLayer;

struct ANNNetworkParameters {
    double momentumConstant = 0.9;
    double leakConstant = 0.1;
};

// One node of a network: the weighted sum of what it reads, bent by its kind. This class is the sigmoid.
class ANNNode {
public:
    enum class nodeType { Sigmoid, Linear, LeakyReLU, Cubic, Quad, Tanh };
    friend ENUM_NAMES(nodeType, Sigmoid, Linear, LeakyReLU, Cubic, Quad, Tanh);

    ANNVector weights; // one for each value that it reads; missing ones count as 0
    double gradient = 0;
    double value = 0; // of the last pass
    double bias = 1;
    double biasWeight = 0;
    int index = 0; // in its layer

    virtual ~ANNNode() = default;
    virtual nodeType myClassType() const { return nodeType::Sigmoid; }
    virtual std::unique_ptr<ANNNode> Clone() const { return std::make_unique<ANNNode>(*this); }

    void Init(size_t previousLayerWidth); // keeps the weights there are
    void Forward(const ANNLayer& previousLayer, const ANNNetworkParameters& networkParams);
    void Forward(const ANNVector& values, const ANNNetworkParameters& networkParams);
    std::string ToString() const;

    static double Sigmoid(double x);

protected:
    virtual double Activate(double sum, const ANNNetworkParameters& networkParams) const;
};

class ANNNodeFactory {
public:
    static std::unique_ptr<ANNNode> CreateNode(ANNNode::nodeType type);
};
