#include "CommandLine.h"
#include "ai/ANNDB.h"
#include "ai/ANNShotInput.h"
#include "ai/ANNTrainer.h"
#include "ai/DifficultyEstimation.h"
#include "base/Files.h"
#include "engine/data/JsonRecord.h"
#include "engine/text/Numbers.h"
#include "records/ProtoIO.h"

#include <algorithm>
#include <cstdio>

namespace {

constexpr const char* use = R"(train FOLDER [--hidden N] [--passes N] [--on 1]
Teaches a network how hard people find shots, from what they answered in the sandbox: FOLDER is the one with
the player's files. Prints the network as assets/data/ANNDB.json wants it, and on the other channel how far it
is from people, in points of ten. What it has learned stays in the folder; with "--on 1" it goes on from there.)";

ANN MakeNetwork(int hidden) {
    ANN network;
    network.name = "UsersRatingZuvo";
    network.normalizationFactor = 1;
    network.inputNum = 31;
    const auto add = [&](ANNNode::nodeType type, int count) {
        ANNLayer layer;
        for (int i = 0; i < count; i++)
            layer.AddNode(ANNNodeFactory::CreateNode(type));
        network.AddLayer(std::move(layer));
    };
    network.parameters.momentumConstant = 0; // each answer speaks for itself
    if (hidden > 0) add(ANNNode::nodeType::Tanh, hidden);
    add(ANNNode::nodeType::Linear, 1);
    network.Init();
    return network;
}

// Some answers are kept back, to see what the network makes of shots that it does not know.
void Learn(ANNTrainer& trainer, const ProtoModels::UserShotReviews& answers) {
    for (const auto& answer : answers.shotReviews) {
        if (!answer->shot || answer->userRating < 1) continue;
        ANNShotInput shot;
        shot.Init(*answer->shot, 1);
        ANNVector rating;
        rating.Add(answer->userRating);
        trainer.dataset.push_back(DifficultyEstimationBase::CreateInputAllPermutations(shot));
        trainer.datasetExpected.push_back(rating);
        const float part = trainer.trainingSetPercentage;
        if (static_cast<float>(trainer.trainingSet.size()) >=
            part * static_cast<float>(trainer.dataset.size()))
            continue;
        trainer.trainingSet.push_back(trainer.dataset.back());
        trainer.trainingSetExpected.push_back(rating);
    }
}

void Train(ANNTrainer& trainer, int passes) {
    constexpr int patience = 50;
    double best = std::numeric_limits<double>::infinity();
    std::vector<double> errors;
    for (int pass = 0; pass < passes && ANNTrainer::TimesNotImproved(errors, patience) < patience - 1;
         pass++) {
        trainer.BackPropagation();
        trainer.RegisterError();
        errors.push_back(trainer.dataError());
        if (errors.back() >= best) continue;
        best = errors.back();
        trainer.Cache();
    }
    trainer.Revert();
    trainer.RegisterError();
}

} // namespace

int main(int count, char** words) {
    if (TellsUse(count, words, use)) return 0;
    int hidden = 0, passes = 5000;
    bool goesOn = false;
    for (int i = 2; i + 1 < count; i += 2) {
        const std::string option = words[i];
        if (option == "--hidden") hidden = Text::ToInt(words[i + 1]).value_or(hidden);
        if (option == "--passes") passes = Text::ToInt(words[i + 1]).value_or(passes);
        if (option == "--on") goesOn = words[i + 1] == std::string("1");
    }
    const auto bytes =
        count > 1 ? Files::Read(Files::Path(words[1]) / "UserShotReviews.bytes") : std::nullopt;
    const auto answers = bytes ? ProtoIO::LoadFromByteStream<ProtoModels::UserShotReviews>(*bytes) : nullptr;
    if (!answers) return std::fprintf(stderr, "%s\nThere are no answers.\n", use), 2;

    ANN network = MakeNetwork(hidden);
    ANNTrainer trainer(network);
    trainer.deltaStep = 0.001;
    const Files::Path kept = Files::Path(words[1]) / ANNDB::Filename;
    const auto bytesBefore = goesOn ? Files::Read(kept) : std::nullopt;
    auto committee =
        bytesBefore ? ProtoIO::LoadFromByteStream<ProtoModels::ANNComitee>(*bytesBefore) : nullptr;
    ANNDB::NetworkView view;
    if (committee && !committee->networks.empty()) view.model = committee->networks.back();
    const bool hasBefore = view.model && view.Load(network, &trainer);
    Learn(trainer, *answers);
    if (trainer.trainingSet.size() < 10) return std::fputs("it takes ten answers at least\n", stderr), 1;
    Random chance(1);
    if (!hasBefore) trainer.RandomizeWeights(chance);
    trainer.Cache();
    Train(trainer, passes);
    std::fprintf(stderr, "%zu answers; off by %.2f, on all %.2f\n", trainer.dataset.size(),
                 trainer.trainingError(), trainer.dataError());
    ANNScriptable written;
    written.Init(network);
    std::puts(RecordToJson(written).c_str());

    if (!committee) committee = std::make_shared<ProtoModels::ANNComitee>();
    if (!view.model) {
        committee->networks.AddNew();
        view.model = committee->networks.back();
    }
    view.Save(network, &trainer);
    if (const auto saved = ProtoIO::SerializeToByteArray(committee.get()))
        Files::WriteAtomically(kept, *saved);
}
