#include "match/actions/RewindRequestAction.h"

#include "base/Vector3Ex.h"
#include "cameras/GameCamera.h"
#include "engine/core/Easing.h"
#include "engine/core/GameClock.h"
#include "match/actions/AttemptedPot.h"
#include "match/actions/RewindAction.h"
#include "match/recording/TableSituationPreviewCreator.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "table/BallPathDisplay.h"
#include "table/PocketDefinition.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <cmath>
#include <utility>

using MatchDisplay::RewindAnswer;

RewindRequestAction::RewindRequestAction(PoolMatch& match, MatchDisplay::RewindOffer offer,
                                         Completion<RewindAnswer> onAnswer)
    : match(&match), ui(match.ui), offer(std::move(offer)), onAnswer(std::move(onAnswer)) {}

TableSituationPreviewCreator& RewindRequestAction::Recording() const { return *match->shotRecording; }

void RewindRequestAction::Start(ActionManager& startedBy) {
    ActionBase::Start(startedBy);
    table.Take(*match);
    if (!offer.isPlain) PlanView();
    if (!view.GetCameraPoint()) ui->ShowStaticCamera();
    if (offer.isPlain) return Ask();
    StartRoutine(ComeIn());
}

// From behind the pocket that was aimed at. Who plays from above sees it from there.
void RewindRequestAction::PlanView() {
    const Camera* camera = ui->perspectiveCamera.Get();
    const GameCamera* game = camera ? camera->Get<GameCamera>() : nullptr;
    if (!camera) return;
    const AttemptedPot attempt(*match->gameType->currentHit, *match);
    if (!attempt.pocket) return;
    if (attempt.ball->inGame) offer.missedBall = attempt.ball;
    DrawWay(attempt);
    isSeenFromAbove = game && game->isInTopView;
    if (isSeenFromAbove) return;
    pocketAt = attempt.pocket->definition->GetTransform().Position();
    shotCamera.Init(*match->gameType);
    shotCamera.gameType = match->gameType;
    view.CreatePlanMissedPotBall(*attempt.ball, *attempt.pocket->definition, *match->gameType->currentHit,
                                 *match);
}

void RewindRequestAction::DrawWay(const AttemptedPot& attempt) {
    const auto placeAt = [&](const KoruPhysics::Collision& touch) {
        return touch.CollidingBodyForBody(&attempt.ball->body()).transformAtCollision.position;
    };
    Vector3 last = placeAt(attempt.contact->collision);
    missedAt = Vector3Ex::OnGround(last, match->starter->selectedTableConfig->ballY());
    BallPathDisplay* way = ui->ballPathDisplay.Get();
    if (!way) return;
    way->Clear();
    for (const CollisionEvent* event :
         match->gameType->currentHit->GetEventsAfterTimeInvolvingBall(attempt.contact->time, attempt.ball)) {
        const Vector3 next = placeAt(event->collision);
        way->AddLine(last, next);
        last = next;
    }
    if (attempt.ball->inGame) way->AddLine(last, attempt.ball->body().currentTransform.position);
    way->Show();
}

// First the view, then the question.
Routine RewindRequestAction::ComeIn() {
    Recording().SetTimeForPlayback(0);
    if (view.GetCameraPoint()) co_await FlyToPocket();
    if (isSeenFromAbove) co_await RaiseTable();
    StartRoutine(ShowAgain());
    Ask();
}

Routine RewindRequestAction::FlyToPocket() {
    constexpr float seconds = 0.6f;
    Camera& camera = *ui->perspectiveCamera;
    const Vector3 eye = camera.GetTransform().Position();
    const Quaternion heading = camera.GetTransform().Rotation();
    const float width = camera.view.fieldOfView;
    const Vector3 look = Vector3Ex::OnGround(camera.GetTransform().Forward());
    for (float time = 0; time < seconds; time += GameClock::Current().Delta()) {
        Watch(0);
        // Half around the table the view would whirl over the floor: that is a cut.
        if (Dot(look, camera.GetTransform().Forward()) < 0) co_return;
        const float part = Ease(Easing::SineInOut, 0, 1, time / seconds);
        camera.GetTransform().SetPose(Lerp(eye, camera.GetTransform().Position(), part),
                                      Lerp(heading, camera.GetTransform().Rotation(), part));
        camera.view.fieldOfView = Lerp(width, camera.view.fieldOfView, part);
        co_await NextFrame{};
    }
}

// From above, until the ball is seen over the offer.
Routine RewindRequestAction::RaiseTable() {
    constexpr float seconds = 0.4f;
    Transform& eye = ui->perspectiveCamera->GetTransform();
    const Vector3 before = eye.Position(), ball = eye.PointToLocal(missedAt);
    const float high = 0.45f * std::tan(ui->perspectiveCamera->view.fieldOfView / 2 * degreesToRadians);
    const Vector3 way = eye.Rotation() * Axis::up * std::min(0.0f, ball.y - high * ball.z);
    for (float time = 0; time < seconds; time += GameClock::Current().Delta()) {
        eye.SetPosition(before + way * Ease(Easing::SineInOut, 0, 1, time / seconds));
        co_await NextFrame{};
    }
    eye.SetPosition(before + way);
}

// The lower half of the screen is the offer's. Above it lie the ball, where it was hit, and its pocket: the
// eye steps back, and down, as far as that takes.
void RewindRequestAction::Watch(float time) {
    if (!view.SetCameraTime(time, shotCamera)) return;
    ui->EndStaticCamera(); // which the end of the shot has called
    Transform& eye = ui->perspectiveCamera->GetTransform();
    const float half = std::tan(ui->perspectiveCamera->view.fieldOfView / 2 * degreesToRadians);
    const float ballAngle = std::atan(0.53f * half), pocketAngle = std::atan(0.22f * half); // over the middle
    const auto angleOf = [&](Vector3 place) {
        const Vector3 seen = eye.PointToLocal(place);
        return std::atan2(seen.y, seen.z);
    };
    const Vector3 fromPocket = eye.Position() - pocketAt, away = Vector3Ex::OnGround(fromPocket);
    const auto stepBack = [&](float part) {
        eye.SetPosition(pocketAt + away * (1 + part) + Axis::up * (fromPocket.y * (1 - 0.75f * part)));
    };
    float near = 0, far = 1;
    for (int i = 0; i < 8; i++) {
        const float middle = (near + far) / 2;
        stepBack(middle);
        const bool isPocketSeen = angleOf(missedAt) - angleOf(pocketAt) < ballAngle - pocketAngle;
        (isPocketSeen ? far : near) = middle;
    }
    stepBack(far);
    const float tilt = ballAngle - angleOf(missedAt);
    eye.SetRotation(eye.Rotation() * Quaternion::AngleAxis(tilt * radiansToDegrees, Axis::right));
}

Routine RewindRequestAction::ShowAgain() {
    constexpr float still = 0.5f;
    for (float time = -still;; time += GameClock::Current().Delta()) {
        if (time >= Recording().totalTime) time = 0;
        Recording().SetTimeForPlayback(std::max(0.0f, time));
        Watch(std::max(0.0f, time));
        co_await NextFrame{};
    }
}

void RewindRequestAction::Ask() {
    ui->rewindRequest->Show(offer, {[this](RewindAnswer answer) { Decide(answer); }});
}

void RewindRequestAction::TidyUp() {
    table.GiveBack();
    if (BallPathDisplay* way = ui ? ui->ballPathDisplay.Get() : nullptr) way->Hide();
}

void RewindRequestAction::Decide(RewindAnswer answer) {
    TidyUp();
    Completion<RewindAnswer> tell = std::move(onAnswer);
    if (answer == RewindAnswer::TakeBack) {
        const Completion<> whenBack{[tell]() mutable { tell(RewindAnswer::TakeBack); }};
        manager->AddActionToQueue(std::make_shared<RewindAction>(*match, whenBack));
        return EndAction();
    }
    EndAction(); // and with it, perhaps, this object
    tell(answer);
}

void RewindRequestAction::OnDestroy() {
    ActionBase::OnDestroy();
    if (!table) return;
    if (ui) ui->rewindRequest->Hide();
    TidyUp();
}
