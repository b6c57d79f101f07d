#include "ai/ANNTrainer.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {

using Type = ANNNode::nodeType;

ANN Network(std::initializer_list<std::pair<Type, int>> layers) {
    ANN ann;
    ann.inputNum = 2;
    for (const auto& [type, count] : layers) {
        ANNLayer layer;
        for (int i = 0; i < count; i++)
            layer.AddNode(ANNNodeFactory::CreateNode(type));
        ann.AddLayer(std::move(layer));
    }
    ann.Init();
    return ann;
}

ANNVector Numbers(std::vector<double> numbers) {
    ANNVector vector;
    vector.list = std::move(numbers);
    return vector;
}

TEST(Trainer, TeachesASumAndACurve) {
    for (const bool isCurve : {false, true}) {
        ANN ann = isCurve ? Network({{Type::Tanh, 6}, {Type::Linear, 1}}) : Network({{Type::Linear, 1}});
        if (isCurve) ann.parameters.momentumConstant = 0;
        ANNTrainer trainer(ann);
        for (double x = -1; x <= 1; x += 0.25)
            for (double y = -1; y <= 1; y += 0.25) {
                trainer.dataset.push_back(Numbers({x, y}));
                trainer.datasetExpected.push_back(Numbers({isCurve ? x * y : 2 * x - y + 0.5}));
            }
        trainer.trainingSet = trainer.dataset;
        trainer.trainingSetExpected = trainer.datasetExpected;
        Random chance(1);
        trainer.RandomizeWeights(chance);
        trainer.RegisterError();
        const double before = trainer.dataError();
        trainer.Cache();
        for (int pass = 0; pass < 2000; pass++)
            trainer.BackPropagation();
        trainer.RegisterError();
        EXPECT_LT(trainer.dataError(), isCurve ? 0.05 : 0.001);
        EXPECT_EQ(trainer.dataError(), trainer.trainingError());
        trainer.Revert();
        trainer.RegisterError();
        EXPECT_EQ(trainer.dataError(), before);
    }
}

TEST(Trainer, CountsHowOftenAnErrorRose) {
    const std::vector<double> errors{0.5, 0.4, 0.6, 0.7};
    EXPECT_EQ(ANNTrainer::TimesNotImproved(errors, 4), 2);
    EXPECT_EQ(ANNTrainer::TimesNotImproved(errors, 1), 0);
    EXPECT_EQ(ANNTrainer::TimesNotImproved({}, 4), 0);
}

} // namespace
