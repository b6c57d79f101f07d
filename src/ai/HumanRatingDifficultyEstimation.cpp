#include "ai/HumanRatingDifficultyEstimation.h"

#include "ai/ANNDB.h"
#include "base/ExactMaths.h"
#include "base/Quaternion.h"
#include "table/BallTable.h"
#include "table/TableConfig.h"

#include <cmath>

namespace {
constexpr float hardest = 0.65f;

float LeastDot(const PocketDefinition& pocket) { return Exact::Cos(pocket.maxAngleDeg * degreesToRadians); }
} // namespace

void HumanRatingDifficultyEstimation::ChangeNet(const std::string& tag) {
    if (const ANNScriptable* found = ANNDB::instance()->FindNetwork(tag)) network.Init(*found);
}

float HumanRatingDifficultyEstimation::GetDifficulty(DifficultyEstimationParameters& parms) {
    const Vector3 opening = ANNShotInput::ConvertVector(parms.shot.pocketOpeningPosition.get());
    parms.pocket = parms.tableConf->table->GetClosestPocket(opening);
    if (parms.pocket->useMaxAngleDeg && parms.dotBallToPocketFwd < LeastDot(*parms.pocket)) return 1;
    if (network.layers.empty()) return EstimateWithoutNetwork(parms);

    shotInput.Init(parms.shot, network.normalizationFactor);
    network.inputValues = CreateInputAllPermutations(shotInput);
    network.Forward();
    const double rating = (*network.GetResult())[0] / (network.normalizationFactor * 10);
    return Clamp01(EstimatePocketOpeningDifficultyAngle(parms) + static_cast<float>(rating));
}

float HumanRatingDifficultyEstimation::EstimatePocketOpeningDifficultyAngle(
    const DifficultyEstimationParameters& p) {
    if (!p.pocket->useMaxAngleDeg) return 0;
    const float inside = std::fabs(p.dotBallToPocketFwd - LeastDot(*p.pocket));
    return hardest * Clamp01((0.3f - inside) / 0.15f);
}
