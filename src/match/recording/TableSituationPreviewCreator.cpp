#include "match/recording/TableSituationPreviewCreator.h"

#include "play/PoolMatch.h"
#include "table/PoolBall.h"
#include "table/TableConfig.h"

DESCRIBED(TableSituationPreviewCreator)

void TableSituationPreviewCreator::StartRecording(const HitBallParams& hitBallParams,
                                                  const TableConfig& tableConfig, PoolMatch& match) {
    tableMotion.balls.resize(match.balls.size());
    for (size_t i = 0; i < match.balls.size(); i++) {
        PoolBall& ball = *match.balls[i];
        BallMotion& motion = tableMotion.balls[i];
        motion.poolBall = &ball;
        motion.body = &ball.body();
        motion.body->isActive = ball.inGame;
        motion.usePoolBallInGame = true;
        motion.states.clear();
    }
    tableMotion.hitBallParams = hitBallParams;
    tableMotion.velocity = hitBallParams.newVelocity;
    tableMotion.angularVelocity = hitBallParams.newAngularVelocity;
    currentTime = 0;
    StoreBallMotionState(0, tableConfig.ballY(), false);
}

void TableSituationPreviewCreator::ReserveKeyFrames(size_t perBall) {
    for (BallMotion& motion : tableMotion.balls)
        motion.states.reserve(perBall);
}

void TableSituationPreviewCreator::StoreBallMotionState(float time, float height,
                                                        bool skipIfPrevTimeSmaller) {
    for (BallMotion& motion : tableMotion.balls)
        motion.AddCurrentState(time, height, skipIfPrevTimeSmaller);
}

void TableSituationPreviewCreator::StoreBallMotionState(float time, bool skipIfPrevTimeSmaller) {
    for (BallMotion& motion : tableMotion.balls)
        motion.AddCurrentState(time, motion.poolBall->GetTransform().Position().y, skipIfPrevTimeSmaller);
}

void TableSituationPreviewCreator::SetTimeForPlayback(float time) {
    tableMotion.SetTransformsToTime(MathEx::Max(time, 0.0f));
}

void TableSituationPreviewCreator::SetVisualStateForTime(float time) const {
    tableMotion.SetVisualTransformsToTime(MathEx::Max(time, 0.0f));
}

float TableSituationPreviewCreator::CalculateMaxTime() const {
    float most = 0;
    for (const BallMotion& motion : tableMotion.balls)
        most = MathEx::Max(most, motion.lastTime());
    return most;
}
