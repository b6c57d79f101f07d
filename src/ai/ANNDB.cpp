/*
 * Keeps trained networks in a file of records and turns them into running networks and back.
 * UpdateData reads the file into model and makes a view for each record; it has to run before the
 * methods that use model. A view shares its record with model, so Write changes the record and
 * Save then stores the whole model. The networks of the asset are a separate list, which
 * FindNetwork searches, while FindNetworkView searches the views.
 */
#include "ai/ANNDB.h"

#include "ai/ANNTrainer.h"

#include "foundation/core/RecordFolder.h"
#include "records/KoruFileIO.h"
#include "records/ProtoIO.h"

#include <algorithm>

DESCRIBED(ANNDB)

namespace {
template<class To, class From> To SameValue(From type) {
    // The cast keeps the number, so both enumerations must give the same kinds the same numbers. A
    // kind added after Tanh would come out as Sigmoid until this range grows.
    if (type >= From::Sigmoid && type <= From::Tanh) return static_cast<To>(type);
    Log::Error("ANN:Could not find appropriate node type");
    return To::Sigmoid;
}
} // namespace

ANNNode::nodeType ANNDB::ConvertNodeType(RecordType type) { return SameValue<ANNNode::nodeType>(type); }
ANNDB::RecordType ANNDB::ConvertNodeType(ANNNode::nodeType type) { return SameValue<RecordType>(type); }

void ANNScriptable::Init(const ANN& ann) {
    name = ann.name;
    normalizationFactor = ann.normalizationFactor;
    layers.clear();
    for (const ANNLayer& layer : ann.layers) {
        Layer& stored = layers.emplace_back();
        for (const auto& node : layer.nodes)
            stored.nodes.push_back({node->weights.list, node->biasWeight, node->myClassType()});
    }
}

void ANNDB::UpdateData() {
    RecordFolder::Open();
    KoruFileIO& files = KoruFileIO::instance();
    model = ProtoIO::LoadFromFile<ProtoModels::ANNComitee>(Filename, files);
    if (!model) {
        model = std::make_shared<ProtoModels::ANNComitee>();
        // A damaged file was set aside; where even that failed it stays.
        if (!files.FileExists(Filename)) ProtoIO::SaveToFile(Filename, files, model.get());
    }
    // The old views hold records of the model that was just replaced.
    networkViews.clear();
    for (const auto& record : model->networks)
        AddView(record);
}

RecordList<ANNDB::ANNData>& ANNDB::networkList() {
    model->networks.Elements();
    return model->networks;
}

void ANNDB::Save() {
    networkList();
    Log::Info("ANNDB:Saving..");
    ProtoIO::SaveToFile(Filename, model.get());
}

ANNDB::NetworkView& ANNDB::AddView(std::shared_ptr<ANNData> record) {
    // Growing the vector can move the views in memory, so a pointer from FindNetworkView may not
    // outlast this call.
    networkViews.emplace_back().Init(*this, std::move(record));
    return networkViews.back();
}

// Returns a copy of the view, which stays usable when networkViews grows and still shares the
// record.
ANNDB::NetworkView ANNDB::CreateNewNetwork() {
    networkList().AddNew();
    const NetworkView view = AddView(model->networks.back());
    Save();
    return view;
}

const ANNScriptable* ANNDB::FindNetwork(const std::string& name) {
    const auto found = std::ranges::find(networks, name, &ANNScriptable::name);
    if (found != networks.end()) return &*found;
    ReportMissing(name);
    return nullptr;
}

const ANNDB::NetworkView* ANNDB::FindNetworkView(const std::string& name) {
    const auto found = std::ranges::find_if(
        networkViews, [&name](const NetworkView& view) { return view.model->name == name; });
    if (found != networkViews.end()) return &*found;
    ReportMissing(name);
    return nullptr;
}

void ANNDB::ReportMissing(const std::string& name) {
    // insert tells whether the name is new. Both searches share the set, so a name that neither
    // finds is logged once.
    if (missing.insert(name).second) Log::Error("Could not find ann with tag:" + name);
}

void ANNDB::NetworkView::Init(ANNDB& owner, std::shared_ptr<ANNData> record) {
    db = &owner;
    model = std::move(record);
}

bool ANNDB::NetworkView::Load(ANN& ann, ANNTrainer* trainer) const {
    // A false return leaves the layers read so far in ann and its other fields untouched, so the
    // caller has to check it.
    ann.layers.clear();
    if (!model->layers.IsPresent()) {
        Log::Info("ANN:Trying to load from model with no layers");
        return false;
    }
    for (const auto& stored : model->layers) {
        if (!stored->nodes.IsPresent()) {
            Log::Info("ANN:Trying to load from layer with no nodes");
            return false;
        }
        ANNLayer layer;
        for (const auto& from : stored->nodes) {
            auto node = ANNNodeFactory::CreateNode(ConvertNodeType(from->nodeType));
            node->weights.list.assign(from->weights.begin(), from->weights.end());
            node->biasWeight = from->biasWeight;
            layer.AddNode(std::move(node));
        }
        ann.AddLayer(std::move(layer));
    }
    ann.inputNum = model->inputNum;
    // A negative count becomes 0 here, as the cast to size_t would make it huge.
    ann.inputValues = ANNVector(static_cast<size_t>(std::max(model->inputNum, 0)));
    // outputNum counts the last layer, so the layers have to be in place by now.
    ann.expectedOutputs = ANNVector(ann.outputNum());
    ann.hasConverged = model->hasConverged;
    ann.name = model->name.value_or("");
    ann.normalizationFactor = model->normalisationFactor;
    // Without a trainer, ann keeps its own leak and momentum constants too.
    if (const auto& settings = model->trainingParams; settings && trainer) {
        trainer->deltaStep = settings->deltaStep;
        trainer->trainingSetPercentage = settings->trainingSetPercentage;
        ann.parameters.leakConstant = settings->leakConstant;
        ann.parameters.momentumConstant = settings->momentumConstant;
    }
    return true;
}

void ANNDB::NetworkView::Save(const ANN& ann, const ANNTrainer* trainer) { Write(ann, trainer, false); }
void ANNDB::NetworkView::SavePrevious(const ANN& ann, const ANNTrainer& trainer) {
    Write(ann, &trainer, true);
}

// With isPrevious a trainer is required, and its cache must have the same layers and nodes as ann,
// because both are read by the same places. Sizes, name and hasConverged come from ann in both
// cases.
void ANNDB::NetworkView::Write(const ANN& ann, const ANNTrainer* trainer, bool isPrevious) {
    if (!model->layers.IsPresent()) Log::Info("ANN:Trying to save to model with no layers");
    // The record is built anew, so nothing of a larger network stays behind.
    model->layers.Elements().clear();
    model->inputNum = ann.inputNum;
    model->outputNum = static_cast<int32_t>(ann.outputNum());
    model->hasConverged = ann.hasConverged;
    model->name = ann.name;
    model->normalisationFactor = ann.normalizationFactor;
    for (size_t layer = 0; layer < ann.layers.size(); layer++) {
        auto& stored = model->layers.AddNew();
        stored.nodes.Elements();
        for (size_t i = 0; i < ann.layers[layer].nodes.size(); i++) {
            const ANNNode& node = *ann.layers[layer].nodes[i];
            auto& record = stored.nodes.AddNew();
            record.nodeType = ConvertNodeType(node.myClassType());
            record.weights.Elements() =
                isPrevious ? trainer->CachedWeights(layer, i).list : node.weights.list;
            record.biasWeight = isPrevious ? trainer->CachedBias(layer, i) : node.biasWeight;
        }
    }
    // Without a trainer the record keeps the training settings it had.
    if (trainer) {
        model->trainingParams = std::make_shared<ANNData::ANNTrainingParameters>();
        model->trainingParams->deltaStep = trainer->deltaStep;
        model->trainingParams->trainingSetPercentage = trainer->trainingSetPercentage;
        model->trainingParams->leakConstant = ann.parameters.leakConstant;
        model->trainingParams->momentumConstant = ann.parameters.momentumConstant;
    }
    Save();
}
