#include "ai/DifficultyEstimation.h"
#include "ai/LegacyDifficultyEstimation.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "players/PotJudges.h"

// What the opponents know about pots, for the first aim of people.

namespace {

using Estimation = DifficultyEstimationBase;
using Kind = DifficultyEstimationFactory::DifficultyEstimationType;
using DifficultyType = PoolPlayerBase::DifficultyType;

PotJudges::Difficulty JudgeFor(const PoolPlayerBase& player, DifficultyType type) {
    const Kind kind = type == DifficultyType::Legacy ? Kind::Legacy : Kind::HumanRating;
    const std::shared_ptr<Estimation> estimation = DifficultyEstimationFactory::Create(kind);
    return [&player, estimation](const BallPocketState& state) {
        Estimation::DifficultyEstimationParameters question;
        question.tableConf = &*player.match->starter->selectedTableConfig;
        question.networkTag = state.pocket->type == TablePocket::Type::Side ? player.DifficultyANNTagSide
                                                                            : player.DifficultyANNTagMiddle;
        question.SetState(state);
        return estimation->GetDifficulty(question);
    };
}

[[maybe_unused]] const PotJudges& provided = PotJudges::Provided() = {
    .difficulty = JudgeFor, .expectedMiss = LegacyDifficultyEstimation::ExpectedMiss};

} // namespace
