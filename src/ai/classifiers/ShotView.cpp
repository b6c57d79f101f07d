#include "ai/classifiers/ShotView.h"

#include "ai/HumanRatingDifficultyEstimation.h"
#include "ai/ShotGeometry.h"
#include "play/PoolGameType.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "rules/framework/TableStateCheck.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

using Question = DifficultyEstimationBase::DifficultyEstimationParameters;

static PoolBall* StruckBall(const HitInfo& hit, const PoolMatch& match) {
    return hit.internalCue ? hit.internalCue.Get() : match.getBallByIndex(hit.hitBallParams.aimingBall);
}

ShotView::ShotView(const ShotClassifierParameters& parameters)
    : limits(parameters), hit(*parameters.currentHit), game(*hit.game), match(*game.match),
      config(*match.starter->selectedTableConfig), cueBall(StruckBall(hit, match)),
      cueBefore(hit.internalCue) {
    hit.internalCue = StruckBall(hit, match);
}

int ShotView::Seat() const {
    const StartTurnParams& turn = hit.startTurnParams;
    return turn.player ? turn.player->playerTag : turn.playerTag;
}

Vector3 ShotView::StartOf(const PoolBall& ball) const {
    const BallState* state = hit.stateAtStart.GetBallState(&ball);
    return state ? state->transform.position : ball.body().currentTransform.position;
}

float ShotView::Length() const {
    const Vector3 half = config.table->innerTableSize();
    return 2 * std::max(half.x, half.z);
}

std::optional<BallPocketState> ShotView::Attempt() const {
    const PoolBall* ball = FirstBall();
    if (!ball) return std::nullopt;
    const auto& side = ShotGeometry::SideOf(*ball, *FirstContact());
    const TablePocket* pocket = config.table
                                    ->GetPocketDefinitionWithDirection(
                                        side.transformAtCollision.position,
                                        side.motionResolution.velocity.Normalized(), config.ballRadius())
                                    .pocket;
    if (!pocket) return std::nullopt;
    return TableStateCheck::CreateBallPocketState(config, *pocket, StartOf(*cueBall), StartOf(*ball));
}

float ShotView::Difficulty(const BallPocketState& state) const {
    static HumanRatingDifficultyEstimation judge;
    Question question(state.cuePos, state.ballPos, state.pocketPos, &config, state);
    question.networkTag = HumanRatingDifficultyEstimation::SidePocketNetworkTag;
    return judge.GetDifficulty(question);
}

float ShotView::Opening(const BallPocketState& state) const {
    Question question;
    question.tableConf = &config;
    question.SetState(state);
    const FloatRange opening = question.PocketOpening();
    return opening.max - opening.min;
}

bool ShotView::IsJaw(const CollisionEvent& event) {
    return event.staticBody && event.staticBody->tag == PoolGameType::LipTag;
}
bool ShotView::IsRail(const CollisionEvent& event) {
    return event.staticBody && event.staticBody->tag == PoolGameType::CushionsTag;
}
