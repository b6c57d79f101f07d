/*
 * Rates the difficulty of a shot by running it through trained networks, which are loaded anew for
 * each question by its tag. One estimation takes the answer of a single network, the other
 * combines a deviation and a mean with the opening of the pocket. Where a network is missing or
 * gives no value, both fall back on EstimateWithoutNetwork.
 */
#include "ai/TrainedDifficultyEstimation.h"

#include "ai/ANNDB.h"
#include "table/TableConfig.h"

#include <numbers>

namespace {

// A network of the file that gives at least one value.
std::optional<ANN> LoadNetwork(const std::string& tag) {
    const ANNDB::NetworkView* view = ANNDB::instance()->FindNetworkView(tag);
    ANN ann;
    return view && view->Load(ann) && ann.outputNum() > 0 ? std::optional(std::move(ann)) : std::nullopt;
}

template<class CreateInput> double Ask(ANN& ann, const ANNShotInput::Shot& shot, CreateInput createInput) {
    ANNShotInput shotInput;
    // The factor that scales the input also divides the output below, so both must come from the
    // same network.
    shotInput.Init(shot, ann.normalizationFactor);
    ann.inputValues = createInput(shotInput);
    ann.Forward();
    return (*ann.GetResult())[0] / ann.normalizationFactor;
}

} // namespace

float MissPercentDifficultyEstimation::GetDifficulty(DifficultyEstimationParameters& parms) {
    auto network = LoadNetwork(parms.networkTag);
    if (!network) return EstimateWithoutNetwork(parms);
    // Difficulty is the complement of the answer: 0.7 from the network gives 0.3.
    return static_cast<float>(1 - Ask(*network, parms.shot, CreateInputAllPermutations));
}

float MeanStdDevDifficultyEstimation::GetDifficulty(DifficultyEstimationParameters& parms) {
    auto deviation = LoadNetwork(parms.networkTag), middle = LoadNetwork(parms.networkTag + "Mean");
    // One network of the pair is of no use without the other.
    if (!deviation || !middle) return EstimateWithoutNetwork(parms);
    const auto stdDev = static_cast<float>(Ask(*deviation, parms.shot, CreateInput));
    const auto mean = static_cast<float>(Ask(*middle, parms.shot, CreateInput));
    const FloatRange opening = parms.PocketOpening();
    // The opening is turned into ball widths, the unit in which mean and deviation are then read.
    const float diameter = 2 * parms.tableConf->ballRadius();
    return 1 - Integrate(mean, stdDev, opening.min / diameter, opening.max / diameter, 10);
}

float MeanStdDevDifficultyEstimation::Erf(float z, int iterations) {
    double sum = 0, power = z; // (-1)^n z^(2n+1) / n!
    // Each term comes from the one before without factorials. For z = 1 and two terms the sum is 1
    // - 1/3, and the result about 0.752.
    for (int n = 0; n < iterations; n++) {
        sum += power / (2 * n + 1);
        power *= -static_cast<double>(z) * z / (n + 1);
    }
    return static_cast<float>(2 * std::numbers::inv_sqrtpi * sum);
}

float MeanStdDevDifficultyEstimation::Integrate(float mean, float stdDev, float limitLeft, float limitRight,
                                                int iterations) {
    return Erf((limitLeft - mean) / stdDev, iterations) + Erf((limitRight - mean) / stdDev, iterations);
}
