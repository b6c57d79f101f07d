/*
 * Keeps the chosen spin, draws it on a small ball and opens the layer with the large one. OnClick
 * links the large ball to this button, and from then on SpinControl::SetSpin writes its spin back
 * here.
 */
#include "aiming/SpinSelectButton.h"

#include "aiming/SpinControl.h"
#include "base/Log.h"
#include "engine/core/Operations.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/widgets/UISprite.h"

DESCRIBED(SpinSelectButton)

void PlaceSpinMark(UISprite& mark, const Widget& ball, Vector3 spin) {
    const Vector3 scale = mark.GetTransform().LocalScale();
    // With a ball 100 wide and a mark 20 wide, spin 1 puts the mark's centre at 40 and its edge at
    // 50.
    const float x = static_cast<float>(ball.Width()) - static_cast<float>(mark.Width()) * scale.x;
    const float y = static_cast<float>(ball.Height()) - static_cast<float>(mark.Height()) * scale.y;
    mark.GetTransform().SetLocalPosition(
        {spin.x * x / 2, spin.y * y / 2, mark.GetTransform().LocalPosition().z});
}

void SpinSelectButton::OnClick() {
    if (!cueHitControl) return;
    cueHitControl->spinButton = this;
    if (NavigationManager* navigation = NavigationManager::instance())
        navigation->PushModal(cueHitLayer.Get());
}

void SpinSelectButton::Close() {
    NavigationManager* navigation = NavigationManager::instance();
    if (navigation && cueHitLayer && navigation->TopLayer() == cueHitLayer) navigation->Pop();
}

void SpinSelectButton::SetSpin(Vector3 spin) {
    relativeRadiusVector = spin;
    const Widget* ball = Get<Widget>();
    if (spinTarget && ball) PlaceSpinMark(*spinTarget, *ball, spin);
}

void SpinSelectButton::ResetSpin() {
    SetSpin({});
    if (cueHitControl) cueHitControl->ResetSpin();
}

Vector3 SpinSelectButton::GetHitRadius(Vector3 baseRadius) const {
    const float radius = baseRadius.Magnitude();
    const Vector3 centred = baseRadius.Normalized();
    // AngleBetween has no sign, so the side is taken from x.
    const float turn = std::copysign(AngleBetween(-centred, Axis::forward), -baseRadius.x);
    const Vector3 aside = Quaternion::AngleAxis(turn, Axis::up) * relativeRadiusVector * radius;
    // The rest of the radius goes towards the cue: 0.6 aside on a radius of 1 leaves 0.8.
    const float depth = std::sqrt(std::max(radius * radius - aside.SqrMagnitude(), 0.0f));
    return aside + centred * depth;
}

void SpinSelectButton::ListOperations(OperationList& list) {
    list.Add("OnClick", &SpinSelectButton::OnClick);
}
