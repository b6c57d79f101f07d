/*
 * Runs a layered network from input numbers to a result, and copies or describes it. Forward goes
 * through the layers from first to last: the nodes of one layer read the values that the layer
 * before has just stored, and GetResult reads those of the last. A network comes from an asset or
 * is put together with AddNode and AddLayer, and inputValues must be set before Forward.
 */
#include "ai/ANN.h"

#include "ai/ANNDB.h"
#include "base/Log.h"

#include <algorithm>

// The index is taken before the push, so it is the node's place: the third node gets 2. ANNTrainer
// finds truths and weights by it.
void ANNLayer::AddNode(std::unique_ptr<ANNNode> node) {
    node->index = static_cast<int>(width());
    nodes.push_back(std::move(node));
}

// Numbers the nodes again, since nodes is public and may have been filled without AddNode.
void ANNLayer::Init(size_t previousLayerWidth) {
    for (size_t i = 0; i < width(); i++) {
        nodes[i]->Init(previousLayerWidth);
        nodes[i]->index = static_cast<int>(i);
    }
}

ANNLayer ANNLayer::Clone() const {
    ANNLayer copy;
    for (const auto& node : nodes)
        copy.nodes.push_back(node->Clone());
    return copy;
}

std::string ANNLayer::ToString() const {
    std::string text = "width:" + std::to_string(width()) + ",";
    for (const auto& node : nodes)
        text += node->ToString();
    return text;
}

// Needs inputNum and the layers first. With inputNum 31 and widths 8 and 1, the nodes get 31 and 8
// weights.
void ANN::Init() {
    for (size_t i = 0; i < layers.size(); i++)
        layers[i].Init(i == 0 ? static_cast<size_t>(inputNum) : layers[i - 1].width());
    bestError = std::numeric_limits<double>::infinity();
}

// Leaves inputNum, inputValues and parameters as they were, for the asset holds none of them.
void ANN::Init(const ANNScriptable& ann) {
    normalizationFactor = ann.normalizationFactor;
    name = ann.name;
    layers.clear();
    for (const ANNScriptable::Layer& stored : ann.layers) {
        ANNLayer layer;
        for (const ANNScriptable::Layer::Node& from : stored.nodes) {
            auto node = ANNNodeFactory::CreateNode(from.type);
            node->weights.list = from.weights;
            node->biasWeight = from.biasWeight;
            layer.AddNode(std::move(node));
        }
        AddLayer(std::move(layer));
    }
}

void ANN::Forward() {
    for (size_t i = 0; i < layers.size(); i++)
        for (const auto& node : layers[i].nodes)
            if (i == 0)
                node->Forward(inputValues, parameters);
            else
                node->Forward(layers[i - 1], parameters);
}

std::optional<ANNVector> ANN::GetResult() const {
    if (layers.empty()) {
        Log::Error("Could not retrieve result");
        return std::nullopt;
    }
    // An empty last layer gives an empty vector, not nullopt.
    ANNVector result(outputNum());
    for (size_t i = 0; i < result.Count(); i++)
        result[i] = layers.back().nodes[i]->value;
    return result;
}

ANN ANN::Clone() const {
    ANN copy;
    copy.inputNum = inputNum;
    copy.hasConverged = hasConverged;
    copy.parameters = parameters;
    copy.inputValues = inputValues;
    copy.expectedOutputs = expectedOutputs;
    for (const ANNLayer& layer : layers)
        copy.layers.push_back(layer.Clone());
    return copy;
}

std::string ANN::ToString() const {
    std::string text = "layers:" + std::to_string(layers.size());
    for (const ANNLayer& layer : layers)
        text += "\n" + layer.ToString();
    return text;
}

std::string ANN::GetTopology() const {
    std::string text = std::to_string(inputNum) + "->";
    std::vector<std::pair<ANNNode::nodeType, int>> counts; // as they first appear
    for (size_t i = 0; i < layers.size(); i++) {
        // The last width is added after the loop, without an arrow. Widths 4, 4 and 1 with
        // inputNum 3 give 3->4->4->1.
        if (i + 1 < layers.size()) text += std::to_string(layers[i].width()) + "->";
        for (const auto& node : layers[i].nodes) {
            const auto type = node->myClassType();
            const auto known = std::ranges::find(counts, type, &std::pair<ANNNode::nodeType, int>::first);
            if (known == counts.end())
                counts.emplace_back(type, 1);
            else
                known->second++;
        }
    }
    text += std::to_string(outputNum()) + ". Types:";
    for (size_t i = 0; i < counts.size(); i++)
        text += (i > 0 ? "," : "") + EnumText(counts[i].first) + ":" + std::to_string(counts[i].second);
    return text;
}
