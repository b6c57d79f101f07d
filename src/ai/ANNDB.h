#pragma once

#include "ai/ANN.h"
#include "foundation/core/AssetSingleton.h"
#include "records/models/match/ANNComitee.h"

#include <set>

class ANNTrainer;

// A network as content.
struct ANNScriptable {
    struct Layer {
        struct Node {
            std::vector<double> weights;
            double biasWeight = 0;
            ANNNode::nodeType type = ANNNode::nodeType::Sigmoid;
            FIELDS(Node, NoBase, weights, biasWeight, type)
        };
        std::vector<Node> nodes;
        FIELDS(Layer, NoBase, nodes)
    };

    std::string name;
    double normalizationFactor = 0;
    std::vector<Layer> layers;
    FIELDS(ANNScriptable, NoBase, name, normalizationFactor, layers)

    void Init(const ANN& ann);
};

// All networks: those that come with the game, and those trained on this device, kept in a file. Each user
// picks one by its name.
class ANNDB : public AssetSingleton<ANNDB> {
public:
    using ANNScriptable = ::ANNScriptable;
    using ANNData = ProtoModels::ANNComitee::ANNData;
    static constexpr const char* Filename = "ANNData.bytes";

    // One network of the file.
    class NetworkView {
    public:
        std::shared_ptr<ANNData> model;
        Ref<ANNDB> db;

        void Init(ANNDB& owner, std::shared_ptr<ANNData> record);
        // False, with a line in the log, when the record is not whole.
        bool Load(ANN& ann, ANNTrainer* trainer = nullptr) const;
        void Save(const ANN& ann, const ANNTrainer* trainer = nullptr); // into the file
        void SavePrevious(const ANN& ann, const ANNTrainer& trainer);   // the weights that the trainer cached
        void Save() {
            if (db) db->Save(); // a tool keeps its own file
        }

    private:
        void Write(const ANN& ann, const ANNTrainer* trainer, bool isPrevious);
    };

    std::vector<ANNScriptable> networks;
    FIELDS(ANNDB, DataAsset, networks)

    std::shared_ptr<ProtoModels::ANNComitee> model;
    std::vector<NetworkView> networkViews;

    // The first of this name. None is told to the log once a name.
    const ANNScriptable* FindNetwork(const std::string& name);
    const NetworkView* FindNetworkView(const std::string& name);

    RecordList<ANNData>& networkList();
    void Save();
    NetworkView CreateNewNetwork();
    void UpdateData() override;

    using RecordType = ProtoModels::ANNComitee::ANNData::ANNLayerData::ANNNodeData::ANNNodeType;
    static ANNNode::nodeType ConvertNodeType(RecordType type);
    static RecordType ConvertNodeType(ANNNode::nodeType type);

private:
    void ReportMissing(const std::string& name);
    NetworkView& AddView(std::shared_ptr<ANNData> record);

    std::set<std::string> missing;
};
