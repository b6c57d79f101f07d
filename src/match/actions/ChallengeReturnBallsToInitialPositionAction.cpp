#include "match/actions/ChallengeReturnBallsToInitialPositionAction.h"

#include "base/Vector3Ex.h"
#include "engine/core/Easing.h"
#include "engine/core/GameClock.h"
#include "match/recording/TableSituationPreviewCreator.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/stages/PoolChallenges.h"
#include "table/PoolBall.h"
#include "table/TableConfig.h"
#include "table/world/KoruPBody.h"

#include <algorithm>
#include <utility>

ChallengeReturnBallsToInitialPositionAction::ChallengeReturnBallsToInitialPositionAction(
    PoolMatch& match, const Challenge& challenge, Completion<> onComplete)
    : match(&match), onComplete(std::move(onComplete)) {
    std::vector<Vector3> places;
    if (const auto& white = challenge.startCueBall()) places.push_back(white->position);
    for (const BallSetting& ball : challenge.startBalls())
        places.push_back(ball.position);
    const float height = match.starter->selectedTableConfig->ballY();
    for (size_t i = 0; i < std::min(places.size(), match.balls.size()); i++)
        ways.push_back({match.balls[i], {}, Vector3Ex::OnGround(places[i], height)});
}

void ChallengeReturnBallsToInitialPositionAction::Start(ActionManager& startedBy) {
    ActionBase::Start(startedBy);
    match->dontUpdateBodies = true;
    match->gameType->SetControllingCamera(true);
    match->shotRecording->SetTimeForPlayback(match->shotRecording->totalTime);
    for (Way& way : ways) {
        way.ball->Get<KoruPBody>()->updateTransform = false;
        way.from = Vector3Ex::OnGround(way.ball->GetTransform().Position(), way.to.y);
        way.ball->Owner().SetActive(true);
    }
    StartRoutine(Glide());
}

Routine ChallengeReturnBallsToInitialPositionAction::Glide() {
    constexpr float seconds = 1;
    for (float time = 0; time < seconds;) {
        time += GameClock::Current().Delta();
        const float part = Ease(Easing::SineInOut, 0, 1, Clamp01(time / seconds));
        for (const Way& way : ways)
            if (way.ball) way.ball->GetTransform().SetPosition(Lerp(way.from, way.to, part));
        co_await NextFrame{};
    }
    Completion<> tell = std::move(onComplete);
    EndAction(); // and with it, perhaps, this object
    tell();
}
