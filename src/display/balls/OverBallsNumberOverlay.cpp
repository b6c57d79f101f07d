/*
 * Floats a number over each ball and lets the numbers swell and shrink. Init must come first: it
 * binds one pooled marker to each ball and starts from a scale of 0, so nothing is seen until Show
 * or SetDesireToShow(true) sets a target. Each late frame places the markers with the current
 * scale, then moves that scale on.
 */
#include "display/balls/OverBallsNumberOverlay.h"

#include "foundation/core/RealTime.h"
#include "table/PoolBall.h"
#include "ui/tools/UITools.h"

DESCRIBED(BallNumberOverlay)
DESCRIBED(OverBallsNumberOverlay)

void BallNumberOverlay::Init(PoolBall& numbered) {
    ball = &numbered;
    UITools::ChangeText(label,
                        static_cast<int>(ball->myType) - static_cast<int>(PoolBallType::PoolBall1) + 1);
}

void OverBallsNumberOverlay::Init(const PoolBalls& availableBalls) {
    numberOverlayPool.ClearAndInit(true);
    for (const Ref<PoolBall>& ball : availableBalls)
        numberOverlayPool.NextElement<BallNumberOverlay>()->Init(*ball);
    currentScaleMult = 0;
    shouldShow = false;
    Owner().SetActive(true);
    OnLateFrame(0);
}

void OverBallsNumberOverlay::Show() {
    SetDesireToShow(true);
    SetActive(true);
}

void OverBallsNumberOverlay::Hide() {
    numberOverlayPool.ClearPool(true);
    SetActive(false);
}

void OverBallsNumberOverlay::OnLateFrame(float) {
    for (const Ref<SceneObject>& marker : numberOverlayPool.UsedObjects())
        Place(*marker->Get<BallNumberOverlay>());
    // Closes a share of the remaining gap, so the change slows near its target: 0.02 s at a speed
    // of 5 covers a tenth of it.
    currentScaleMult =
        Lerp(currentScaleMult, shouldShow ? buttonScaleMult : 0, RealTime::deltaTime() * scaleSpeed);
}

void OverBallsNumberOverlay::Place(const BallNumberOverlay& marker) const {
    const Camera* camera = marker.ball ? marker.ball->perspectiveCamera.Get() : nullptr;
    if (!camera) return;
    const Vector3 ball = marker.ball->GetTransform().Position();
    const Transform& eye = camera->GetTransform();
    const float depth = Dot(eye.Forward(), ball - eye.Position());
    constexpr float smallest = 0.001f, largest = 5;
    // Dividing by depth gives perspective: a scale of 2 at a depth of 4 makes 0.5. A ball behind
    // the eye or before the near plane gets 0, which switches its marker off below.
    const float size =
        depth < camera->view.nearPlane ? 0 : Clamp(currentScaleMult / depth, smallest, largest);
    marker.Owner().SetActive(size > smallest);
    if (size <= smallest) return;
    Vector3 place =
        TableMarker::LocalPoint(marker, TableMarker::ScreenPoint(*camera, ball, screenOffset) + screenOffset);
    place.z = 0;
    marker.GetTransform().SetLocalPosition(place);
    marker.GetTransform().SetLocalScale({size, size, 1});
}
