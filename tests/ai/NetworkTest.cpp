/*
 * Checks the networks from a single node up to the file they are kept in. Nodes and layers are
 * built by hand, with weights small enough to work out each result on paper. The file tests open
 * the record folder under a test game, then save a network, read it back, run it and save it
 * again, comparing the bytes on disk. The folder has to be open before the database is fetched,
 * since it reads or creates its file then.
 */
#include "ai/ANNDB.h"
#include "ai/ANNTrainer.h"
#include "base/ExactMaths.h"
#include "engine/TestGame.h"
#include "foundation/core/RecordFolder.h"
#include "records/Hex.h"
#include "records/KoruFileIO.h"
#include "records/ProtoIO.h"
#include "records/Seal.h"

#include <cmath>
#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using Type = ANNNode::nodeType;

std::unique_ptr<ANNNode> Node(Type type, std::vector<double> weights, double biasWeight = 0) {
    auto node = ANNNodeFactory::CreateNode(type);
    node->weights.list = std::move(weights);
    node->biasWeight = biasWeight;
    return node;
}

ANN Network(std::vector<std::vector<ANNScriptable::Layer::Node>> layers) {
    ANNScriptable content{"Trial", 2};
    for (auto& nodes : layers)
        content.layers.push_back({nodes});
    ANN ann;
    ann.Init(content);
    return ann;
}

TEST(Network, BendsSumsByKind) {
    const double e = Exact::Exp(-1.5f);
    const std::vector<std::pair<Type, double>> outputs{
        {Type::Sigmoid, e / (e + 1)}, {Type::Linear, -1.5}, {Type::LeakyReLU, -0.15},
        {Type::Cubic, -3.375},        {Type::Quad, 2.25},   {Type::Tanh, std::tanh(-1.5)}};
    // Each node below sums to -1.5: 1 - 2 - 0.5 with two weights that count, -1 - 0.5 with one.
    ANNVector input(2);
    input[0] = 1, input[1] = 2;
    for (const auto& [type, output] : outputs) {
        // The third weight finds no value; without the second, the value counts for nothing.
        const auto more = Node(type, {1, -1, 100}, -0.5), fewer = Node(type, {-1}, -0.5);
        more->Forward(input, {});
        fewer->Forward(input, {});
        EXPECT_DOUBLE_EQ(more->value, output) << EnumText(type);
        EXPECT_DOUBLE_EQ(fewer->value, output) << EnumText(type);
    }
    // Worked out as e / (e + 1), so large a sum would end as infinity over infinity; it has to
    // give 1.
    EXPECT_EQ(ANNNode::Sigmoid(1000), 1);
}

TEST(Network, PassesThroughItsLayers) {
    ANN ann =
        Network({{{{1, 1}, 0, Type::Linear}, {{1, -1}, 0, Type::LeakyReLU}}, {{{2, 10}, 1, Type::Linear}}});
    ann.inputNum = 2;
    ann.inputValues.list = {1, 3};
    ANN copy = ann.Clone();
    for (ANN* each : {&ann, &copy}) {
        each->Forward();
        // The first node gives 1 + 3 = 4. The second sums to 1 - 3 = -2, of which LeakyReLU keeps
        // a tenth. The result is 8 - 2 + 1 = 7.
        EXPECT_THAT(each->GetResult()->list, ElementsAre(2 * 4 + 10 * -0.2 + 1));
    }
    EXPECT_EQ(ann.GetTopology(), "2->2->1. Types:Linear:2,LeakyReLU:1");
    EXPECT_EQ(ann.name, "Trial");
    // A clone takes over layers and input, but neither name nor factor, so these must be set again
    // where they matter.
    EXPECT_EQ(copy.name, "");
    EXPECT_EQ(copy.normalizationFactor, 0);

    ANN empty;
    Log::Capture log;
    // Running without layers is allowed; the lack shows only in a null result, which has to be
    // checked before use.
    empty.Forward();
    EXPECT_FALSE(empty.GetResult());
    EXPECT_TRUE(log.Contains("Could not retrieve result"));
    EXPECT_EQ(empty.GetTopology(), "0->0. Types:");
}

class NetworkFile : public testing::Test {
protected:
    // A missing file reads as the single byte 0xff, so it isn't taken for an empty but sealed
    // record.
    static Bytes OnDisk() { return KoruFileIO::instance().Read(ANNDB::Filename).value_or(Bytes{0xff}); }
    static Bytes EmptyRecord() {
        Bytes record;
        Seal(record);
        return record;
    }

    void SetUp() override { RecordFolder::Open(); }

    TestGame game;
};

TEST_F(NetworkFile, KeepsNetworks) {
    ANNDB& db = *ANNDB::instance();
    EXPECT_EQ(OnDisk(), EmptyRecord()); // a first start

    auto& record = db.networkList().AddNew();
    record.name = "A";
    record.inputNum = 2, record.outputNum = 1, record.normalisationFactor = 1;
    auto& node = record.layers.AddNew().nodes.AddNew();
    node.nodeType = ANNDB::RecordType::Linear;
    node.weights.Elements() = {1, 0};
    db.Save();
    const Bytes saved = OnDisk();
    const auto content = OpenSeal(saved);
    ASSERT_TRUE(content);
    // Pins the stored form: any change in how a record is written shows here.
    EXPECT_EQ(ToHex({content->begin(), content->end()}),
              "0a 28 0a 16 0a 14 09 00 00 00 00 00 00 f0 3f 09 00 00 00 00 00 00 "
              "00 00 18 01 10 02 18 01 32 01 41 41 00 00 00 00 00 00 f0 3f");

    // The next start reads it, and saving what was read changes nothing.
    db.UpdateData();
    ASSERT_EQ(db.networkViews.size(), 1u);
    ANN ann;
    ASSERT_TRUE(db.networkViews[0].Load(ann));
    ann.inputValues.list = {7, 9};
    ann.Forward();
    // The weights 1 and 0 let only the first input through: 7 * 1 + 9 * 0.
    EXPECT_THAT(ann.GetResult()->list, ElementsAre(7));
    db.networkViews[0].Save(ann);
    EXPECT_EQ(OnDisk(), saved);

    // With a trainer it goes on where it stopped.
    ANNTrainer trainer(ann);
    trainer.deltaStep = 0.25;
    trainer.trainingSetPercentage = 0.5f;
    ann.parameters.momentumConstant = 0.125;
    // These weights must not reach the file: SavePrevious keeps the settings of the training,
    // while the weights that come back are the earlier 1 and 0.
    ann.layers[0].nodes[0]->weights.list = {5, 5};
    db.networkViews[0].SavePrevious(ann, trainer);
    ANN again;
    ANNTrainer next(again);
    ASSERT_TRUE(db.networkViews[0].Load(again, &next));
    EXPECT_THAT(again.layers[0].nodes[0]->weights.list, ElementsAre(1, 0));
    EXPECT_EQ(next.deltaStep, 0.25);
    EXPECT_EQ(next.trainingSetPercentage, 0.5f);
    EXPECT_EQ(again.parameters.momentumConstant, 0.125);

    Log::Capture log;
    // A network without layers is refused, and so is one whose layer is empty; each case has its
    // own message.
    auto fresh = db.CreateNewNetwork();
    EXPECT_FALSE(fresh.Load(ann));
    fresh.model->layers.AddNew();
    EXPECT_FALSE(fresh.Load(ann));
    EXPECT_TRUE(log.Contains("model with no layers"));
    EXPECT_TRUE(log.Contains("layer with no nodes"));
}

TEST_F(NetworkFile, SetsADamagedFileAside) {
    const Bytes damaged{0x0a, 0x28, 0x0a};
    // Written before the database is fetched, which finds it, puts it aside and starts with an
    // empty record.
    ASSERT_TRUE(KoruFileIO::instance().Write(ANNDB::Filename, damaged));
    EXPECT_TRUE(ANNDB::instance()->networkViews.empty());
    EXPECT_EQ(OnDisk(), EmptyRecord());
    int kept = 0;
    // One file in the folder must still hold the damaged bytes, whatever its name is now.
    for (const auto& file : std::filesystem::directory_iterator(game.folder.path))
        kept += Files::Read(file.path()) == damaged;
    EXPECT_EQ(kept, 1);
}

} // namespace
