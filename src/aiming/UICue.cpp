/*
 * Places and colours the aiming aids on the table: the shot line with a ghost ball at its end, the
 * cue, the spin dot, the power display and the lines after the hit. PointTo switches the main
 * parts on, lays them out for one Aim and sets the power; the rebound lines have calls of their
 * own. Placing resets colours and rotations, so calls such as SetIllegal, SetIsPlayerAimingSpin
 * and SetAngle belong after PointTo. Line does the laying for all lines and keeps each at its
 * sprite's height.
 */
#include "aiming/UICue.h"

#include "aiming/StrikeMotion.h"
#include "aiming/UICueStrength.h"
#include "base/Vector3Ex.h"
#include "cues/CueModelCustomization.h"
#include "cues/PoolCueDefinition.h"
#include "engine/core/Application.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "ui/tools/UITools.h"

DESCRIBED(UICue)

using Vector3Ex::OnGround;

// -- The aim

void UICue::PointTo(const Aim& aim) {
    UITools::SetActive(innerCue, true);
    UITools::SetActive(directionSprite, true);
    UITools::SetActive(directionSprite2, false);
    UITools::SetActive(directionSpritePower, false);
    UITools::SetActive(directionContainer, true);
    UITools::SetActive(ballAtTheEndOfDirection, true);
    UITools::SetActive(spinHolderTransform, true);
    UITools::SetActive(spinTargetInGame, true);
    UITools::SetActive(cue, true);
    // Takes back the colour that SetIllegal may have left on the line in an earlier frame.
    SetDirectionColor({});
    PointToDontChangeVisibility(aim);
    SetCuePower(aim.power, aim.powerFactor, aim.speed);
}

void UICue::PointToDontChangeVisibility(const Aim& aim) {
    startPoint = aim.worldStart;
    endPoint = aim.worldEnd;
    displayedSpin = aim.spin;
    displayedPower = aim.power;
    aimAngle = aim.aimAngle;
    SetDisplayCueType(DisplayCueType::Opague);

    constexpr float aboveCloth = 0.001f;
    // The start is the ball's centre, so taking off the radius gives the cloth. A centre at 0.03
    // with a radius of 0.03 puts the aids at 0.001, just clear of the cloth's own plane.
    GetTransform().SetPosition(
        OnGround(GetTransform().Position(), aim.worldStart.y - aim.ballRadius + aboveCloth));
    // The lines share one container, which each call puts in the same place; what differs is the
    // sprite whose length and breadth are set.
    for (const Ref<UISprite>& line : {directionSprite, directionSprite2, directionSpritePower})
        if (line && directionContainer) Line(*directionContainer, *line, aim.worldStart, aim.worldEnd);
    if (!directionContainer && directionSprite) Line(*directionSprite, aim.worldStart, aim.worldEnd);
    if (ballAtTheEndOfDirection) PlaceGhostBall(aim);
    PlaceCue(aim);
}

// It stands on the cloth like a ball, seen from wherever the player is.
void UICue::PlaceGhostBall(const Aim& aim) {
    UISprite& ghost = *ballAtTheEndOfDirection;
    FaceCamera(ghost, OnGround(aim.worldEnd, aim.worldStart.y));
    SetScaleToFitRadius(ghost, aim.ballRadius);
    if (!directionSprite2 || ignoreShear) return;
    // The second line becomes as wide as the ball on its way there.
    const float ballWidth = ghost.GetTransform().LocalScale().x * static_cast<float>(ghost.Height());
    const auto lineWidth = static_cast<float>(directionSprite2->Width());
    SetShear(*directionSprite2, {0.5f * (ballWidth - lineWidth), directionSprite2->Shear().y});
}

// The cue touches the ball where the spin says, and points along the shot.
void UICue::PlaceCue(const Aim& aim) {
    const Vector3 way = OnGround(aim.worldEnd - aim.worldStart).Normalized();
    const Vector3 right = Vector3Ex::OnGroundOrthogonal(way);
    // Spin x goes to the right of the shot and y straight up, both scaled by circleRadius.
    const Vector3 offset = (right * aim.spin.x + Axis::up * aim.spin.y) * circleRadius;
    const Vector3 tip = aim.worldStart + offset;

    const auto stand = [&](const Ref<SceneObject>& holder, float angle) {
        if (holder) holder->transform.SetPose(aim.worldStart, Quaternion::Euler(0, angle - aim.aimAngle, 0));
    };
    // The two holders face opposite ways: at an aim angle of 30 they are turned to 60 and -120
    // degrees.
    stand(spinHolderTransform, 90);
    stand(spinTargetInGame, -90);
    if (spin && spin->Owner().Parent()) {
        Transform& dot = spin->GetTransform();
        const Vector3 local = spin->Owner().Parent()->transform.PointToLocal(tip);
        // The dot moves only in the plane of its holder; its own x, the depth, is kept.
        dot.SetLocalPosition({dot.LocalPosition().x, local.y, local.z});
    }
    if (powerSprite) {
        FaceCamera(*powerSprite, aim.worldStart);
        Transform& mark = powerSprite->GetTransform();
        // A quarter turn in the sprite's own plane. FaceCamera sets the rotation afresh each time,
        // so the turns do not add up.
        mark.SetRotation(mark.Rotation() * Quaternion::AngleAxis(-90, Axis::forward));
    }
    if (!cue) return;
    worldBallPosition = OnGround(aim.worldStart, cue->transform.Position().y);
    // Moved back from the centre by the ball's radius, so that the cue ends at the near side of
    // the ball.
    cue->transform.SetPosition(tip - way * aim.ballRadius);
    // Replaces the whole rotation, and any elevation with it, so SetAngle has to be called again
    // after each placing.
    cue->transform.SetLocalRotation(Quaternion::AngleAxis(aim.aimAngle, Axis::forward));
}

void UICue::FaceCamera(UISprite& sprite, Vector3 position) {
    const Camera* camera = Camera::Main();
    sprite.GetTransform().SetPosition(position);
    // Without a main camera the sprite is still moved but keeps its old rotation.
    if (!camera) return;
    sprite.GetTransform().SetRotation(Quaternion::LookRotation(position - camera->GetTransform().Position()));
}

// The elevation is multiplied onto the present rotation. Two calls without a placing between them
// add up: 10 degrees twice raise the cue by 20.
void UICue::SetAngle(float elevation) {
    angleDeg = elevation;
    if (cue)
        cue->transform.SetLocalRotation(cue->transform.LocalRotation() *
                                        Quaternion::AngleAxis(elevation, Axis::right));
}

void UICue::SetCuePower(float normalizedPower, float powerFactor, float speed) {
    SetCueDisplace(cueDisplaceWithPower.Lerp(normalizedPower));
    UITools::SetActive(powerSprite, normalizedPower > 0 && showPowerInUI);
    // Full power fills half of the sprite.
    UITools::SetFill(powerSprite, 0.5f * normalizedPower);
    powerSlider->Show(normalizedPower > 0 && showPowerMainUI);
    // The slider gets both the scaled and the plain power: 0.5 with a factor of 0.8 passes 0.4 and
    // 0.5. Its colour follows the speed, not the power.
    powerSlider->SetPower(normalizedPower * powerFactor, normalizedPower, FindColorForSpeed(speed).color);
}

void UICue::SetCueDisplace(float displace) {
    // Moves the inner cue in its parent's space, so it draws back along the cue however that is
    // turned.
    if (innerCue) innerCue->transform.SetLocalPosition(Axis::down * displace);
}

// -- The lines after the hit

void UICue::PointSheared(const Ref<UISprite>& sprite, Vector3 worldStart, Vector3 worldEnd, float shear) {
    if (sprite) {
        SetShear(*sprite, {shear, sprite->Shear().y});
        sprite->Owner().SetActive(true);
        Line(*sprite, worldStart, worldEnd);
    }
    // Makes both rebound lines opaque at either end, whichever sprite was laid, so a fade must be
    // set after the last of these calls.
    SetTopBottomAlpha(1, 1);
}

void UICue::PointCueRebound(Vector3 worldStart, Vector3 worldEnd, float shear) {
    PointSheared(reboundCue, worldStart, worldEnd, shear);
}
void UICue::PointObjectRebound(Vector3 worldStart, Vector3 worldEnd, float shear) {
    PointSheared(reboundObject, worldStart, worldEnd, shear);
}
void UICue::PointObjectArrow(Vector3 worldStart, Vector3 worldEnd, float shear) {
    PointSheared(arrowSprite, worldStart, worldEnd, shear);
}

void UICue::SetShear(UISprite& sprite, Vector2 shear) const {
    // Sprites that shall not shear are switched to the sliced type instead, and the given shear is
    // dropped.
    if (ignoreShear)
        sprite.SetType(UISprite::Type::Sliced);
    else
        sprite.SetShear(shear);
}

void UICue::SetTopBottomAlpha(float top, float bottom) {
    for (const Ref<UISprite>& line : {reboundCue, reboundObject})
        if (line) line->SetTopBottomAlpha(top, bottom);
}

// -- What is seen

void UICue::SetDirectionColor(Color color) {
    if (directionSprite && !ignoreColorChangesToLines)
        directionSprite->SetColor(color.WithAlpha(directionSprite->Alpha()));
}

void UICue::SetIllegal(bool isIllegal) {
    SetDirectionColor(isIllegal ? illegalColor : Color{});
    UITools::SetColor(ballAtTheEndOfDirection, isIllegal ? illegalColor : Color{});
    UITools::SetActive(illegalCross, isIllegal);
}

void UICue::SetObjectColor(Color color) {
    if (ignoreColorChangesToLines) return;
    UITools::SetColor(reboundObject, color);
    UITools::SetColor(arrowSprite, color); // the same way, seen backwards
    UITools::SetColor(impactSprite, color);
}

void UICue::SetIsPlayerAimingSpin(bool aiming) {
    UITools::SetColor(spin, Color{1, 0, 0, aiming ? 1 : 0.4f});
    UITools::SetColor(spinRing, aiming ? Color{1, 0, 0, 1} : Color{0, 0, 1, 0.4f});
    UITools::SetAlpha(spinCenter, aiming ? 0.5f : 0.1f);
    // PointTo switches this part on in any case, so this call must follow it to hide the part
    // while no spin is being set.
    UITools::SetActive(spinTargetInGame, aiming);
}

// PointTo brings the main parts back, but the rebound lines and the arrow return only through
// their own Point calls.
void UICue::HideLines() {
    for (const Ref<SceneObject>& part : {directionContainer, cue, spinHolderTransform, spinTargetInGame})
        UITools::SetActive(part, false);
    for (const Ref<UISprite>& line : {directionSprite, directionSprite2, directionSpritePower})
        UITools::SetActive(line, false);
    HideReboundLines();
    HidePower();
    powerSlider->Show(false);
}

void UICue::HideReboundLines() {
    for (const Ref<UISprite>& line : {reboundCue, reboundObject, arrowSprite})
        UITools::SetActive(line, false);
}

void UICue::HidePower() { UITools::SetActive(powerSprite, false); }

void UICue::SetCue(const PoolCueDefinition* newCue, UICueStrength* strength) {
    if (!newCue) return;
    const auto dress = [&](const std::shared_ptr<Material>& material, const char* part) {
        const std::string file = "SnookerTextures/Cues/" + newCue->spriteName + part + ".png";
        // A cue without a picture for this part keeps the texture that the material had before.
        if (!material || !Files::Exists(Application::AssetPath(file))) return;
        material->Set("_ColorTex", Texture::Load(file));
    };
    dress(cueGrainMaterial, "Grain");
    dress(cueHandleMaterial, "Handle");
    if (auto* model = cueModel ? cueModel->Get<CueModelCustomization>() : nullptr) model->SetCue(*newCue);
    if (strength) strength->SetCueLooks(newCue);
}

void UICue::SetDisplayCueType(DisplayCueType type) {
    UITools::SetActive(cueModel, type == DisplayCueType::Opague);
    UITools::SetActive(cueModelTransparent, type == DisplayCueType::Transparent);
}

const UICue::ColorForSpeed& UICue::FindColorForSpeed(float speed) const {
    // Static, because a reference is returned and must stay valid when there are no bands.
    static const ColorForSpeed plain;
    // The first band that reaches the speed wins, so the bands must be sorted from slow to fast.
    // With limits of 2, 5 and 9, a speed of 3 takes the band of 5, and 12 falls through to the
    // last.
    for (const ColorForSpeed& band : colorsForSpeed)
        if (band.maxSpeed >= speed) return band;
    return colorsForSpeed.empty() ? plain : colorsForSpeed.back();
}

// -- Lines on the table

void UICue::Line(SceneObject& container, UISprite& line, Vector3 worldStart, Vector3 worldEnd) {
    const float height = line.GetTransform().Position().y;
    const Vector3 start = OnGround(worldStart, height), end = OnGround(worldEnd, height);
    container.transform.SetPosition(start);
    container.transform.SetLocalRotation(RotationForDirection((end - start).Normalized()));
    const Transform& parent = line.Owner().Parent()->transform;
    // Sprite heights are in the parent's units, so both ends are converted before measuring. The
    // container must already be in place, as it may be that parent. The length is rounded to a
    // whole number.
    line.SetHeight(MathEx::RoundToInt(Distance(parent.PointToLocal(start), parent.PointToLocal(end))));
    BroadenFarAway(line, worldStart);
}

void UICue::BroadenFarAway(UISprite& line, Vector3 place) {
    constexpr float near = 1.2f, broadest = 2; // metres, and times as broad
    const Camera* camera = Camera::Main();
    const float away = camera ? Distance(camera->GetTransform().Position(), place) : near;
    // Grows with the root of the distance, to make up in part for lines looking thinner from afar:
    // 2.4 metres give about 1.41, and from 4.8 metres on it stays at 2. Without a camera it is 1.
    line.GetTransform().SetLocalScale({Clamp(std::sqrt(away / near), 1.0f, broadest), 1, 1});
}

void UICue::Line(UISprite& line, Vector3 worldStart, Vector3 worldEnd) {
    // The sprite serves as its own container here, so it is moved and turned itself.
    Line(line.Owner(), line, worldStart, worldEnd);
}

float UICue::AngleForDirection(Vector3 direction) { return AngleForAim(direction); }

Quaternion UICue::RotationForDirection(Vector3 direction) {
    return Quaternion::AngleAxis(AngleForDirection(direction), Axis::forward);
}

void UICue::SetScaleToFitRadius(Widget& widget, float radius) {
    const float unscaled =
        widget.Owner().Parent()->transform.WorldScale().x * static_cast<float>(widget.Height());
    // The diameter over the widget's unscaled size in the world. A radius of 0.03, a parent scale
    // of 0.001 and a height of 100 give 0.06 / 0.1 = 0.6. The parent's x scale stands for both
    // axes, so the parent must be scaled evenly.
    const float scale = Clamp(2 * radius / unscaled, 0.001f, 10.0f);
    widget.GetTransform().SetLocalScale({scale, scale, 1});
}
