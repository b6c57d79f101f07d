/*
 * Computes one node: it adds up what it reads times its weights, adds the bias, and stores the
 * activation of that sum in value, where the next layer reads it. The kinds share Forward and
 * differ in Activate; the base class is the sigmoid, and the Node template wraps a plain function
 * for the others. CreateNode picks the class for a kind.
 */
#include "ai/ANNNode.h"

#include "ai/ANN.h"
#include "base/ExactMaths.h"
#include "base/Log.h"
#include "base/NumberText.h"

#include <algorithm>
#include <cmath>

namespace {

using NodeType = ANNNode::nodeType;

double Linear(double x, const ANNNetworkParameters&) { return x; }
// With leakConstant 0.1, 3 stays 3 and -2 becomes -0.2.
double LeakyReLU(double x, const ANNNetworkParameters& parameters) {
    return x > 0 ? x : x * parameters.leakConstant;
}
double Cubic(double x, const ANNNetworkParameters&) { return x * x * x; }
double Quad(double x, const ANNNetworkParameters&) { return x * x; }
double Tanh(double x, const ANNNetworkParameters&) { return std::tanh(x); }

template<NodeType type, double (*function)(double, const ANNNetworkParameters&)> class Node : public ANNNode {
    nodeType myClassType() const override { return type; }
    // Has to be overridden too: Clone of the base class would turn the copy into a sigmoid.
    std::unique_ptr<ANNNode> Clone() const override { return std::make_unique<Node>(*this); }
    double Activate(double sum, const ANNNetworkParameters& networkParams) const override {
        return function(sum, networkParams);
    }
};

} // namespace

void ANNNode::Init(size_t previousLayerWidth) {
    weights.Resize(previousLayerWidth, 0);
    gradient = value = 0;
    bias = 1;
}

void ANNNode::Forward(const ANNLayer& previousLayer, const ANNNetworkParameters& networkParams) {
    double sum = 0;
    // The shorter side sets the count, so neither is read past its end. Values 1 and 2 with
    // weights 0.5 and 0.25 and a biasWeight of 0.1 give a sum of 1.1 when bias is 1.
    const size_t count = std::min(previousLayer.width(), weights.Count());
    for (size_t i = 0; i < count; i++)
        sum += previousLayer.nodes[i]->value * weights[i];
    value = Activate(sum + bias * biasWeight, networkParams);
}

void ANNNode::Forward(const ANNVector& values, const ANNNetworkParameters& networkParams) {
    double sum = 0;
    const size_t count = std::min(values.Count(), weights.Count());
    for (size_t i = 0; i < count; i++)
        sum += values[i] * weights[i];
    value = Activate(sum + bias * biasWeight, networkParams);
}

double ANNNode::Activate(double sum, const ANNNetworkParameters&) const { return Sigmoid(sum); }

double ANNNode::Sigmoid(double x) {
    const double e = Exact::Exp(static_cast<float>(x));
    // Infinity over infinity would be no number, so a huge x gives 1. For x = 0, e is 1 and the
    // result 0.5.
    return std::isinf(e) ? 1 : e / (e + 1);
}

std::string ANNNode::ToString() const {
    std::string text = "weights:" + std::to_string(weights.Count()) + ":";
    for (size_t i = 0; i < weights.Count(); i++)
        text += (i > 0 ? "," : "") + NumberText(weights[i]);
    return text + "\ngradient:" + NumberText(gradient) + "\nvalue:" + NumberText(value) + "\n";
}

std::unique_ptr<ANNNode> ANNNodeFactory::CreateNode(NodeType type) {
    switch (type) {
    case NodeType::Sigmoid:
        return std::make_unique<ANNNode>();
    case NodeType::Linear:
        return std::make_unique<Node<NodeType::Linear, Linear>>();
    case NodeType::LeakyReLU:
        return std::make_unique<Node<NodeType::LeakyReLU, LeakyReLU>>();
    case NodeType::Cubic:
        return std::make_unique<Node<NodeType::Cubic, Cubic>>();
    case NodeType::Quad:
        return std::make_unique<Node<NodeType::Quad, Quad>>();
    case NodeType::Tanh:
        return std::make_unique<Node<NodeType::Tanh, Tanh>>();
    }
    // A number outside the enumeration ends here and still gets a node, so callers need not look
    // for null.
    Log::Error("ANN:Could not find node type");
    return std::make_unique<ANNNode>();
}
