/*
 * Shows a boss's sign and moves its parts while it is seen. PlayerLogoAnimation::Init puts the
 * parts at their starting pose and in the boss's colours. ShowInAnimation then waits for the
 * delay, plays the way in and sets the parts going, after which they move by themselves in
 * OnFrame. Init has to come first, as it sets the pose from which the movement counts.
 */
#include "display/intro/PlayerLogoAnimation.h"

#include "career/BossDefinition.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(LogoTransformChange)
DESCRIBED(PlayerLogoAnimation)

// ---- A part ----

void LogoTransformChange::Init(const BossDefinition& player, bool canRandomize) {
    const Transform& place = GetTransform();
    Widget* widget = Get<Widget>();
    // The authored pose and colour are read at the first Init alone. Later the transform holds
    // what the last showing left, and random shifts would add up.
    if (!start) {
        start = {place.LocalPosition(), place.LocalRotation(), place.LocalScale()};
        if (widget) originalColor = widget->GetColor();
    }
    const auto own = std::ranges::find(player.logoColors, colorOption, &BossDefinition::LogoColor::option);
    UITools::SetColor(widget, own == player.logoColors.end() ? originalColor : own->color);
    initial = *start;
    // With a duration of 0 OnFrame returns at once, so the part rests until StartChanging.
    duration = 0;
    if (canRandomize) {
        Random& chance = Chance::Looks();
        if (randomizePosition) initial.position += randomPositionRange.Random(chance);
        if (randomizeRotation)
            initial.rotation = initial.rotation * Quaternion::Euler(0, 0, rotationRange.Random(chance));
        // One factor for width and height keeps the proportions: 1.1 turns {2, 1, 1} into {2.2,
        // 1.1, 1}.
        const float size = randomizeScale ? scaleRange.Random(chance) : 1;
        initial.scale = {initial.scale.x * size, initial.scale.y * size, initial.scale.z};
    }
    Show(initial);
}

void LogoTransformChange::StartChanging(float newDuration) {
    duration = newDuration;
    time = 0;
}

void LogoTransformChange::OnFrame(float seconds) {
    if (time >= duration) return;
    time += seconds;
    // The last frame may overshoot; the clamp makes the part end exactly at its end pose.
    const float part = Clamp01(time / duration);
    // From an initial scale of 0.5, an endScale of 2 ends at 1 when multiplied, and at 2 when not.
    const Vector3 size = multiplyEndScale
                             ? Vector3{endScale.x * initial.scale.x, endScale.y * initial.scale.y,
                                       endScale.z * initial.scale.z}
                             : endScale;
    Show({changePosition ? Lerp(initial.position, endPosition, part) : initial.position,
          changeRotation ? Lerp(initial.rotation, endRotation, part) : initial.rotation,
          changeScale ? Lerp(initial.scale, size, part) : initial.scale});
}

void LogoTransformChange::Show(const Pose& pose) {
    Transform& place = GetTransform();
    place.SetLocalPosition(pose.position);
    place.SetLocalRotation(pose.rotation);
    place.SetLocalScale(pose.scale);
}

// ---- The sign ----

void PlayerLogoAnimation::Init(const BossDefinition& player, bool canRandomize) {
    UITools::StopAnimations(inAnimation, outAnimation);
    UITools::SetAlpha(Get<Widget>(), 1); // it has gone before
    for (const auto& part : logoTransformChange)
        part->Init(player, canRandomize);
}

Routine PlayerLogoAnimation::ShowInAnimation() {
    Owner().SetActive(false);
    co_await Seconds{delay};
    Owner().SetActive(true);
    if (inAnimation) co_await inAnimation->PlayAndWaitTillOver();
    for (const auto& part : logoTransformChange)
        part->StartChanging(durationForChange);
}

Routine PlayerLogoAnimation::ShowOutAnimation() {
    UITools::StopAnimations(inAnimation, outAnimation);
    if (outAnimation) co_await outAnimation->PlayAndWaitTillOver();
    Owner().SetActive(false);
}
