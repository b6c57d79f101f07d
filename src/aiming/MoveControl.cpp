/*
 * Keeps a handle near the cue ball and, while a finger holds it, turns the finger's path into a
 * path of the ball on the table. Show hands over the player; from then on each frame hides the
 * handle, grabs it, drags it or lets it rest. Finger and ball are compared on the level plane
 * through the ball, while the handle is laid out in the panel's units. The touch record decides
 * between dragging and resting, and the last side and ball position keep the resting handle from
 * jumping about.
 */
#include "aiming/MoveControl.h"

#include "aiming/AimSight.h"
#include "aiming/AimingControls.h"
#include "aiming/PoolPlayerController.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Panel.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "table/PoolBall.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>
#include <utility>

DESCRIBED(MoveControl)

namespace {

const Color grabbed{0.388f, 0.827f, 0.608f}, resting;
constexpr float controlsWidth = 126; // of power and spin at the sides, where the handle does not rest
constexpr float arrowLength = 22;    // around the handle

Vector2 OnScreen(Vector3 point) { return {point.x, point.y}; }

} // namespace

void MoveControl::Show(PoolPlayerBase& newPlayer) {
    player = &newPlayer;
    side = 0;
    Owner().SetActive(true);
    myWidget->SetAlpha(0); // until it is known to be of use
    SetColor(resting);
}

void MoveControl::SetColor(Color color) {
    for (const Ref<UISprite>& sprite : coloredSprites)
        UITools::SetColor(sprite, color);
}

InputControl::InputControlData& MoveControl::inputControl() const {
    const Ref<InputControl>& widget = player->match->ui->inputControlWidget;
    return widget ? widget->myControlData : InputControl::controlData();
}

bool MoveControl::useOffsetFromCue() const {
    const PoolPlayerController* controller = player->usedPlayerController();
    return !controller || !controller->isInTopView();
}

void MoveControl::OnFrame(float) {
    // Must come first: the helpers below follow the player, its match and the camera without
    // asking again.
    if (!player || !player->match || !Eye()) return;
    const PoolPlayerController* controller = player->usedPlayerController();
    const bool isFlying = controller && controller->isInMoveInAnimation(); // the view, to the ball
    const bool isLooking = player->match->ui->isControllingLookSpin();     // around the table
    // A held handle stays of use even if the ball leaves the picture or the view starts to fly, so
    // a drag is not cut off halfway.
    const bool isOfUse = touch.isMouseDown || (!isFlying && !isLooking && IsBallSeen());
    myWidget->SetAlpha(isOfUse ? 1 : 0);
    if (!isOfUse) {
        side = 0;
        return;
    }
    const InputControl::InputControlData& input = inputControl();
    if (!touch.isMouseDown && input.isTrackedTouchDown()) {
        const InputControl::Touch finger = input.firstDownTouch();
        // A press elsewhere is left alone, and the handle goes on resting. After a grab the frame
        // ends, so the ball moves from the next frame on.
        if (IsCueHit(finger.pos)) {
            Grab(finger);
            return;
        }
    }
    if (touch.isMouseDown && input.GetTouch(touch.touchId).isUp) {
        touch.isMouseDown = false;
        SetColor(resting);
    }
    if (touch.isMouseDown)
        MoveBall(input.GetTouch(touch.touchId).pos);
    else
        PositionWidget();
}

void MoveControl::Grab(const InputControl::Touch& finger) {
    touch = {};
    // Both starting places are kept so that the ball moves by the finger's way and does not jump
    // under it. If the finger's ray misses the plane, the record stays empty and nothing is held.
    if (const std::optional<Vector3> place = PositionInWorld(finger.pos))
        touch = {true, finger.id, finger.pos, *place, BallPosition()};
    SetColor(touch.isMouseDown ? grabbed : resting);
}

// A thumb lands above or below the handle as often as on it: it answers on twice its height.
bool MoveControl::IsCueHit(Vector3 screenPos) const {
    // The point is relative to the widget's pivot. The Lerp terms below shift it to the middle:
    // pivot 0 subtracts half the width, 0.5 nothing, and 1 adds half.
    const Vector3 point =
        myWidget->GetTransform().PointToLocal(InterfaceRoot::Current()->ScreenToWorld(OnScreen(screenPos)));
    const auto width = static_cast<float>(myWidget->Width()), height = static_cast<float>(myWidget->Height());
    const Vector2 pivot = myWidget->PivotOffset();
    return std::fabs(point.x + Lerp(-width, width, pivot.x) / 2) <= width / 2 &&
           std::fabs(point.y + Lerp(-height, height, pivot.y) / 2) <= height;
}

bool MoveControl::IsBallSeen() const {
    const Vector3 seen = Eye()->WorldToViewport(BallPosition());
    // Points behind the camera have no positive depth and could otherwise pass the test of x and
    // y, which accepts 0 to 1 with both ends.
    return seen.z > 0 && seen.x == Clamp01(seen.x) && seen.y == Clamp01(seen.y);
}

const Camera* MoveControl::Eye() const { return player->match->ui->perspectiveCamera.Get(); }

Vector3 MoveControl::BallPosition() const { return CentreOf(*player->aimingBall()); }

std::optional<Vector3> MoveControl::PositionInWorld(Vector3 screenPos) const {
    const Ray ray = Eye()->ScreenToRay(OnScreen(screenPos));
    const std::optional<float> distance = ray.HitPlane(BallPosition(), Axis::up);
    return distance ? std::optional(ray.At(*distance)) : std::nullopt;
}

void MoveControl::MoveBall(Vector3 screenPos) {
    const std::optional<Vector3> place = PositionInWorld(screenPos);
    if (!place) return;
    // Measured from the grab and not from the last frame, so rounding does not add up. With the
    // ball at x 1 and the finger grabbed at 3, a finger at 5 asks for 1 + (5 - 3) = 3.
    const Vector3 wanted = touch.startCuePos + (*place - touch.startWorldPos);
    player->PlaceCueBall({wanted.x, BallPosition().y, wanted.z});
    PositionWidgetScreen(screenPos);
}

// -- The handle

Vector3 MoveControl::OnPanel(Vector3 screenPos) const {
    return container->GetTransform().PointToLocal(
        InterfaceRoot::Current()->ScreenToWorld(OnScreen(screenPos)));
}

Vector3 MoveControl::CueOnPanel() const {
    return OnPanel(Eye()->WorldToScreen(BallPosition()) + systemScreenOffset);
}

// A dragged handle may go nearer to the sides than a resting one: a tenth of the width, against at
// least a quarter.
void MoveControl::PositionWidgetScreen(Vector3 screenPos) { PutHandle(OnPanel(screenPos), 0.1f); }

void MoveControl::PositionWidget() {
    const bool isBeside = useOffsetFromCue();
    const Vector3 cue = CueOnPanel();
    if (isBeside)
        PutHandle(PlaceBeside(cue), SideMargin());
    else
        myWidget->GetTransform().SetLocalPosition({cue.x, cue.y, myWidget->GetTransform().LocalPosition().z});
    UITools::SetActive(lineSprite, isBeside);
}

// Turned around the ball where it would hide another one or leave the picture. It stays where it has gone,
// until the view moves on.
Vector3 MoveControl::PlaceBeside(Vector3 cue) {
    // The exchange stores the new position in each call, so this compares neighbouring frames: a
    // drift of up to one panel unit a frame counts as standing still.
    const bool isViewMoving = Distance(cue, std::exchange(lastCue, cue)) > 1;
    const auto turned = [&](float degrees) {
        return cue + Quaternion::Euler({0, 0, degrees}) * offsetFromCue;
    };
    // In a still view a free place is kept even if one earlier in the list below has become free.
    if (!isViewMoving && IsFree(turned(side))) return turned(side);
    // In order of preference: the usual side, the opposite one, then steps further round on
    // either. With an offset of (100, 0), 180 gives (-100, 0). If none is free, the old side stays
    // and the handle goes there all the same.
    for (const float degrees : {0, 180, -28, 208, 28, 152, -50, 230, 50, 130, 70, 110})
        if (IsFree(turned(degrees))) {
            side = degrees;
            break;
        }
    return turned(side);
}

// The part of the panel where the table is seen.
Rect MoveControl::Room() const {
    const Rect panel = container->LocalRect(), view = player->match->ui->activeCameraRect;
    // The camera's rectangle is in parts of the panel: a panel from -500, 1000 wide, with a view
    // at 0.5 of width 0.5 gives a room from 0, 500 wide.
    return {panel.x + view.x * panel.width, panel.y + view.y * panel.height, panel.width * view.width,
            panel.height * view.height};
}

// A part of the width: in half a screen the controls take more of it, most beside a notch.
float MoveControl::SideMargin() const {
    const Screen::Margins& notches = Screen::Current().SafeArea();
    const float controls = controlsWidth + std::max(notches.left, notches.right);
    // With a handle 80 wide and no notch, the controls take 126 + 40 = 166 units. That is 0.166 of
    // a room of 1000, so 0.25 holds; in a room of 500 it is 0.332.
    return std::max(0.25f, (controls + static_cast<float>(myWidget->Width()) / 2) / Room().width);
}

bool MoveControl::IsFree(Vector3 place) const {
    const Rect panel = Room();
    const float radius = static_cast<float>(myWidget->Width()) / 2;
    const float aside = panel.width * SideMargin();
    if (place.x < panel.x + aside || place.x > panel.xMax() - aside ||
        place.y < panel.y + AimingControls::HintTop() + radius + arrowLength ||
        place.y > panel.yMax() - radius)
        return false;
    constexpr float ballRadius = 24; // as large as any that is seen from behind the cue
    return std::ranges::none_of(player->match->balls, [&](const Ref<PoolBall>& ball) {
        // The cue ball does not count, since the handle belongs beside it, nor do balls that are
        // out of play.
        if (!ball->inGame || ball == player->aimingBall()) return false;
        const Vector3 seen = OnPanel(Eye()->WorldToScreen(CentreOf(*ball)));
        // The two are taken as circles on the panel: a handle 80 wide needs its middle at least 40
        // + 24 = 64 units from a ball's.
        return std::hypot(seen.x - place.x, seen.y - place.y) < radius + ballRadius;
    });
}

// Inside the panel, so far from its sides as this part of its width; with the line to the ball.
void MoveControl::PutHandle(Vector3 place, float margin) {
    const Rect panel = Room();
    Transform& handle = myWidget->GetTransform();
    const float x = Clamp(place.x, panel.x + panel.width * margin, panel.xMax() - panel.width * margin);
    const float y = Clamp(place.y, panel.y, panel.yMax());
    handle.SetLocalPosition({x, y, handle.LocalPosition().z});
    // Taken from the clamped place, so the line still points at the ball when the handle was
    // pushed back inside.
    const Vector3 cue = CueOnPanel(), way{cue.x - x, cue.y - y, 0}, direction = way.Normalized();
    // Near the ball the two gaps can overlap. With 50 units between them and gaps of 30 and 30,
    // the end would be 20, before the start; the maximum makes it 30, a line of no length.
    const float end = std::max(lineGaps.x, way.Magnitude() - lineGaps.y);
    UITools::LineLocalSpace(lineSprite, direction * lineGaps.x, direction * end, 5000);
}
