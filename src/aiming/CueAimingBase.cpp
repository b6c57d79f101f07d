/*
 * Turns one touch position into what the player sees of the aim: the cue, the lines after the hit,
 * the target's colour and the balls' shading. An AimSight is cast first and everything else is
 * read from it; then the cue is pointed, the shot is played ahead, and the rebound lines are
 * drawn, with their spread set last. The widgets belong to the match display and keep their state
 * between calls, so each early exit has to hide or reset what it does not draw. The other schemes
 * reuse these steps in their own order.
 */
#include "aiming/CueAimingBase.h"

#include "aiming/CueAimingSchemes.h"
#include "aiming/SpinControl.h"
#include "aiming/SpinSelectButton.h"
#include "aiming/StrikeMotion.h"
#include "aiming/UIAimPowerVisualisation.h"
#include "aiming/UICue.h"
#include "base/Vector3Ex.h"
#include "cameras/CameraBehavioursDB.h"
#include "cues/PoolCueProperties.h"
#include "engine/render/Camera.h"
#include "engine/widgets/InterfaceRoot.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"
#include "ui/tools/UITools.h"

#include <algorithm>

std::unique_ptr<CueAimingBase> CueAimingBase::Create(PoolGameParams::AimingType aimingType) {
    using AimingType = PoolGameParams::AimingType;
    // The base class is a full scheme itself and serves any type not listed.
    switch (aimingType) {
    case AimingType::Back:
        return std::make_unique<CueAimingBack>();
    case AimingType::Pressure:
        return std::make_unique<CueAimingPressure>();
    case AimingType::CueControlled:
        return std::make_unique<CueAimingCueParamsControl>();
    case AimingType::CueControlledAdvanced:
        return std::make_unique<CueAimingCueParamsAdvanced>();
    case AimingType::CueControlledAdvancedMaxDistance:
        return std::make_unique<CueAimingCueParamsAdvancedMaxDistance>();
    case AimingType::Dot:
        return std::make_unique<CueAimingDot>();
    default:
        return std::make_unique<CueAimingBase>();
    }
}

float CueAimingBase::aimAngle() const { return player->aimAngle; }
// Read through player at each call, so player, its match and the display must be set before
// anything is shown.
PoolMatchUI& CueAimingBase::ui() const { return *player->match->ui; }
UICue* CueAimingBase::cue() const { return ui().cue.Get(); }
const PoolGameParams& CueAimingBase::params() const { return *player->match->starter->gameParams; }

void CueAimingBase::DisplayTouchPosition(const TouchPositionParams& p) {
    const AimSight sight(*player, aimAngle());
    // Comes before the test for a hit, so the ball's glow follows the power even when the aim
    // meets nothing.
    if (!p.inMoveInAnimation) SetGlow(p, *player->aimingBall());
    // Without a hit the cue's widgets and the stored collision stay as they were; only the shading
    // of the balls goes on.
    if (!sight.isColliding() || !p.isVisible) {
        SetDesat(p);
        return;
    }
    currentCollisionPosition = sight.ghost;
    currentCollisionBall = sight.ball;
    // The last argument is false because this method switches the cue's parts itself, further
    // down.
    PointCue(sight, p, sight.ghost, p.power, aimAngle(), false);
    DrawCueBack(p);
    FinishCue(p);
    // The cue has been placed by now and is only hidden, so it stands right when the move-in ends.
    if (p.inMoveInAnimation) {
        HideForMoveIn();
        SetDesat(p);
        return;
    }
    if (UICue* shown = cue()) {
        UITools::SetActive(shown->innerCue, true);
        UITools::SetActive(shown->cue, true);
        UITools::SetActive(shown->directionContainer, true);
        UITools::SetActive(shown->directionSprite2, false);
        UITools::SetActive(shown->directionSprite, true);
    }
    const bool hasPath = ShowPath(sight, p);
    if (sight.target == AimSight::Target::None) {
        ShowNoTarget();
        SetDesat(p);
        return;
    }

    const float normDist = NormalDistance(sight);
    const Spread cueSpread = CueSpread(sight, normDist), objectSpread = ObjectSpread(sight, normDist);
    Lengths lengths = LineLengths(p, normDist);
    if (isEscape(sight, p)) lengths.cue *= params().ballLineLengthMultInSnooker;
    // A hundredth of the length makes the lines vanish without a second way of hiding them, since
    // WayOf starts them no farther out than they end.
    if (p.isControllingLookSpin) lengths = {lengths.cue * 0.01f, lengths.object * 0.01f};
    // The path played ahead already shows the cue ball's way after the hit, so the straight line
    // would double it.
    if (hasPath)
        UITools::SetActive(cue()->reboundCue, false);
    else
        DisplayCueRebound(sight, sight.CueLineLength(lengths.cue), cueSpread.spread);
    DisplayObjectRebound(sight, sight.ObjectLineLength(lengths.object), objectSpread.spread);
    SetShearAndAlpha(params().canUseShear, cueSpread, objectSpread);
    if (UICue* shown = cue())
        UITools::SetActive(shown->ballAtTheEndOfDirection, !ui().isControllingLookSpin());
    ShowTarget(sight, p);
    SetDesat(p);
}

// -- The cue

void CueAimingBase::PointCue(const AimSight& sight, const TouchPositionParams& p, Vector3 end, float power,
                             float angle, bool changesVisibility) {
    UICue* shown = cue();
    if (!shown) return;
    // The speed comes from the touch position's power, even if a scheme passes another power for
    // drawing.
    const UICue::Aim aim{.worldStart = sight.origin,
                         .worldEnd = end,
                         .power = power,
                         .aimAngle = angle,
                         .spin = p.spin,
                         .powerFactor = GetSpeedFactorBecauseOfSpin(p.spin),
                         .speed = player->GetNewMotion(p.power, angle).velocity.Magnitude(),
                         .ballRadius = sight.radius};
    if (changesVisibility)
        shown->PointTo(aim);
    else
        shown->PointToDontChangeVisibility(aim);
}

float CueAimingBase::VisualPower(const TouchPositionParams& p) {
    return p.cue ? p.cue->GetVisualNormalizedPower(p.power, p.isFirstBreak()) : p.power;
}

void CueAimingBase::DrawCueBack(const TouchPositionParams& p) {
    UICue* shown = cue();
    if (!shown) return;
    shown->displayedPower = p.power;
    shown->SetCuePower(p.power, GetSpeedFactorBecauseOfSpin(p.spin),
                       player->GetNewMotion(p.power).velocity.Magnitude());
    const TableConfig& table = *player->match->starter->selectedTableConfig;
    const CameraBehavioursDB* db = CameraBehavioursDB::GetInstance(table.cameraBehaviourDBName);
    // Without a camera set or band settings the cue keeps its last displacement. The band is read
    // at the visual power, which the cue may map differently at the break.
    if (const auto* band = db ? db->GetRubberBandAimingParams(0) : nullptr)
        shown->SetCueDisplace(band->GetSettingsForPower(VisualPower(p)).cueDisplace);
}

void CueAimingBase::FinishCue(const TouchPositionParams& p) {
    UICue* shown = cue();
    if (!shown) return;
    shown->SetAngle(p.cueAngleDeg);
    UITools::SetActive(shown->spinHolderTransform, true);
    const Ref<SpinSelectButton>& button = ui().spinSelect;
    // A missing button or control counts as not setting spin.
    shown->SetIsPlayerAimingSpin(button && button->cueHitControl &&
                                 button->cueHitControl->isControllingSpin());
}

void CueAimingBase::HideForMoveIn() {
    UICue* shown = cue();
    if (!shown) return;
    for (const Ref<SceneObject>& part : {shown->innerCue, shown->cue, shown->directionContainer,
                                         shown->spinHolderTransform, shown->spinTargetInGame})
        UITools::SetActive(part, false);
    shown->HideReboundLines();
}

// -- A mark in place of lines

void CueAimingBase::PlaceOverGhost(SceneObject& mark, const AimSight& sight) const {
    const Camera* camera = ui().perspectiveCamera.Get();
    if (!camera) return;
    const float ballY = player->match->starter->selectedTableConfig->ballY();
    // Goes from the table to the screen, from there to the interface, and last into the parent's
    // own space, as the local position below needs it. The height of the ball's centre is used so
    // that the mark covers the ghost.
    const Vector3 onScreen = camera->WorldToScreen(Vector3Ex::OnGround(sight.ghost, ballY));
    const Vector3 place = InterfaceRoot::Current()->ScreenToWorld({onScreen.x, onScreen.y});
    const Vector3 local = mark.Parent() ? mark.Parent()->transform.PointToLocal(place) : place;
    mark.transform.SetLocalPosition({local.x, local.y, 0});
}

void CueAimingBase::ShowCentreMark(const AimSight& sight) {
    SceneObject* mark = ui().centerAimContainer.Get();
    if (!mark) return;
    PlaceOverGhost(*mark, sight);
    // In super elite games the mark is never shown. In elite games it goes once the score reaches
    // the limit: with a limit of 30 it is still there at 29 and gone at 30.
    const bool isGone =
        params().isSuperEliteMode ||
        (params().isEliteMode && player->match->gameType->totalScore() >= params().shotsTillDotDissapears);
    mark->SetActive(!isGone && !ui().isControllingLookSpin());
}

// -- The shot played ahead

bool CueAimingBase::ShowPath(const AimSight& sight, const TouchPositionParams& p) {
    UIAimPowerVisualisation* path = ui().powerVisualisation.Get();
    if (!path) return false;
    // Without power there is no motion to play ahead. The old path is hidden here, and false tells
    // the caller to draw the straight line instead.
    if (p.power == 0 || params().dissablePowerLines) {
        HidePath();
        return false;
    }
    // The shot is simulated in steps of 1/60 s with the player's angle displacement added, so the
    // path can differ from the straight line of aim.
    const bool reaches = path->Visualise(*player->aimingBall(), sight.contact, *player->world(),
                                         player->GetNewMotion(p.power, aimAngle() + playerAngleDisplace),
                                         1.0f / 60, params().canUseShear);
    if (UICue* shown = cue()) {
        // Fills the line of aim as far as the ball gets with this power.
        UITools::SetFill(shown->directionSpritePower, path->progressToBall);
        UITools::SetActive(shown->directionSpritePower, true);
    }
    return reaches;
}

void CueAimingBase::HidePath() {
    if (ui().powerVisualisation) ui().powerVisualisation->Hide();
    if (UICue* shown = cue()) UITools::SetActive(shown->directionSpritePower, false);
}

// -- The lines after the hit

float CueAimingBase::NormalDistance(const AimSight& sight) const {
    const Vector3 size = player->match->starter->selectedTableConfig->table->tableSize();
    // Measured against the longer side: a distance of 1 on a table 2.5 long gives 0.4.
    return sight.distance / std::max(size.x, size.z);
}

CueAimingBase::Lengths CueAimingBase::LineLengths(const TouchPositionParams& p, float normDist) const {
    // No cue means zero lengths, so no lines are seen.
    if (!p.cue) return {};
    const float seenFromAbove = p.isInTopView ? params().topViewDistanceMult : 1;
    // The cue ball's line has a fixed length, while that of the hit ball depends on how far away
    // the hit is. Both are scaled in the top view.
    return {p.cue->aimLineLength() * seenFromAbove,
            p.cue->GetAimLineLength(normDist) * params().aimLengthMult * seenFromAbove};
}

bool CueAimingBase::isEscape(const AimSight& sight, const TouchPositionParams& p) const {
    // Counts only while the cue ball may not be moved by hand and the first thing met is a
    // cushion. It needs a sight that has hit something, which the callers test before.
    return player->match->gameType->currentHit->isSnookered && !p.canMoveCueBall &&
           sight.contact.collidingBody2()->tag == PoolGameType::CushionsTag;
}

CueAimingBase::Spread CueAimingBase::CueSpread(const AimSight& sight, float normDist) const {
    // For unit directions the dot product is 1 when the ball runs straight on and 0 when it leaves
    // at a right angle, so the spread can grow with the cut.
    return player->GetCueShear(normDist, Dot(sight.direction, sight.cueDirection));
}
CueAimingBase::Spread CueAimingBase::ObjectSpread(const AimSight& sight, float normDist) const {
    return player->GetObjectShear(normDist, Dot(sight.direction, sight.objectDirection));
}

void CueAimingBase::DisplayCueRebound(const AimSight& sight, float length, float shear) {
    const Way way = WayOf(sight.ghost, sight.cueDirection, length, sight.radius);
    if (UICue* shown = cue()) shown->PointCueRebound(way.rim, way.end, shear);
}

void CueAimingBase::DisplayObjectRebound(const AimSight& sight, float length, float shear) {
    const Way way = WayOf(sight.object, sight.objectDirection, length, sight.radius);
    if (UICue* shown = cue()) shown->PointObjectRebound(way.rim, way.end, shear);
}

// It is seen from the ball's rim on, and ends at the table's.
CueAimingBase::Way CueAimingBase::WayOf(Vector3 ball, Vector3 direction, float length, float radius) const {
    // The min keeps the start from passing the end: with a radius of 0.026 and a length of 0.01
    // both lie at 0.01 and nothing is left of the line.
    return {ball + direction * std::min(radius, length),
            MappingReboundEndInTable(*player, ball, ball + direction * length)};
}

void CueAimingBase::DisplayBackArrow(const AimSight& sight, const TouchPositionParams& p) {
    UICue* shown = cue();
    if (!shown) return;
    const Vector3 rim = sight.objectDirection * sight.radius;
    const float back = p.cue ? p.cue->BackLineLength() : 0;
    // Starts where the balls touch and runs back through the ghost: BackLineLength 1 ends at its
    // centre, 2 at the opposite rim, and 0 leaves no arrow.
    shown->PointObjectArrow(sight.ghost + rim, sight.ghost + rim * (1 - back), 0);
}

void CueAimingBase::SetShearAndAlpha(bool canUseShear, const Spread& cueSpread, const Spread& objectSpread) {
    UICue* shown = cue();
    if (!shown) return;
    // Without shear the ends are made fully opaque again, which undoes fading left by an earlier
    // call.
    if (!canUseShear) {
        shown->SetTopBottomAlpha(1, 1);
        return;
    }
    if (shown->reboundCue) shown->reboundCue->SetTopBottomAlpha(cueSpread.alphaTop, cueSpread.alphaBottom);
    if (shown->reboundObject)
        shown->reboundObject->SetTopBottomAlpha(objectSpread.alphaTop, objectSpread.alphaBottom);
    // The lines of the path get the same spread as the straight ones, so both kinds look alike
    // whichever is shown.
    if (const UIAimPowerVisualisation* path = ui().powerVisualisation.Get()) {
        path->objectReboundLine.SetShear(objectSpread.spread);
        path->objectReboundLine.SetAlpha(objectSpread.alphaTop, objectSpread.alphaBottom);
        path->reboundLine.SetShear(cueSpread.spread);
        path->reboundLine.SetAlpha(cueSpread.alphaTop, cueSpread.alphaBottom);
    }
}

// -- What it is on

bool CueAimingBase::IsLegal(const AimSight& sight, const TouchPositionParams& p) {
    // An empty list means that no ball is forbidden, not that none may be hit.
    return p.availableBalls.empty() || std::ranges::count(p.availableBalls, sight.ball) > 0;
}

void CueAimingBase::ShowTarget(const AimSight& sight, const TouchPositionParams& p) {
    const bool isBall = sight.target == AimSight::Target::Ball;
    const bool isLegal = isBall && IsLegal(sight, p);
    // The markers on the balls to play help until the aim is on one of them.
    player->SetBallMarkersActive(!isLegal);
    UICue* shown = cue();
    if (!shown) return;
    // Three cases: a legal ball, a forbidden ball, and anything else, which gets the default
    // colour and is not marked as illegal.
    shown->SetObjectColor(isLegal ? shown->legalColor : isBall ? shown->illegalColor : Color{});
    shown->SetIllegal(isBall && !isLegal);
}

void CueAimingBase::ShowNoTarget() {
    // Undoes what ShowTarget and the line methods left from the last call, as their widgets would
    // otherwise keep showing an old target.
    player->SetBallMarkersActive(true);
    if (ui().powerVisualisation) ui().powerVisualisation->Hide();
    UICue* shown = cue();
    if (!shown) return;
    shown->HideReboundLines();
    shown->SetObjectColor({});
    shown->SetIllegal(false);
}

void CueAimingBase::SetDesat(const TouchPositionParams& p) {
    if (!p.canSetDesat) return;
    const auto isIn = [](std::span<const Ref<PoolBall>> balls, const Ref<PoolBall>& ball) {
        return std::ranges::find(balls, ball) != balls.end();
    };
    // The fade takes half a second from the start of the turn: at 0.2 s it is 0.4, and from 0.5 s
    // on it stays at 1.
    const float fading = Clamp01(p.turnTime / 0.5f);
    for (const Ref<PoolBall>& ball : player->match->balls) {
        const bool isPlain = ball == player->match->cueBall || isIn(p.availableBalls, ball);
        // The cue ball and the balls to play keep their colour, those that come next take 0.25 at
        // once, and the rest fade with time. A ball in both lists counts as one to play.
        ball->SetDesat(isPlain ? 0 : isIn(p.nextAvailableBalls, ball) ? 0.25f : fading);
    }
}

void CueAimingBase::SetGlow(const TouchPositionParams& p, PoolBall& ball) {
    // If effects are not allowed the ball keeps its last intensity; it is not set back to zero
    // here.
    if (p.canHaveEffects) ball.SetEffectsIntensity(p.effectsFactor * p.power, true);
}
