/*
 * Lets a finger shift the spin mark on a large ball, or acts as a switch that each press flips.
 * OnPress catches one finger in state, OnDrag turns its steps into a new spin, and SetSpin limits
 * that spin, places the mark and passes it to the button. resetState lets the finger go and
 * restores the resting look. A hint set by SetSpinTarget is judged again after each drag.
 */
#include "aiming/SpinControl.h"

#include "aiming/SpinSelectButton.h"
#include "base/MathEx.h"
#include "cues/PoolCueProperties.h"
#include "engine/core/GameClock.h"
#include "engine/core/Operations.h"
#include "engine/widgets/InterfaceRoot.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(SpinControl)

void SpinControl::Init(const PoolCueProperties& cueProperties) {
    // The mark gets the inverse scale: a ball at 1.25 goes with a mark at 0.8, and the product
    // stays 1. ballScale itself takes effect in SetPressed, which resetState calls, so that comes
    // last.
    const float size = extremes.Lerp(scalingCurve(cueProperties.spinStats()));
    ballScale = {size, size, size};
    if (spinTarget) spinTarget->GetTransform().SetLocalScale({1 / size, 1 / size, 1 / size});
    resetState();
}

// -- The spin

void SpinControl::SetSpin(Vector3 newSpin) {
    if (normalize) {
        // A spin of 0.9 and 1.2 has length 1.5 and becomes 0.6 and 0.8, which keeps its direction.
        // Clamping would make it 0.9 and 1.
        const float length = newSpin.Magnitude();
        spin = length > 1 ? newSpin / length : newSpin;
    } else {
        spin = {Clamp(newSpin.x, -1.0f, 1.0f), Clamp(newSpin.y, -1.0f, 1.0f), Clamp(newSpin.z, -1.0f, 1.0f)};
    }
    if (spinTarget && cueBall) PlaceSpinMark(*spinTarget, *cueBall, spin);
    if (spinButton) spinButton->SetSpin(spin);
}

void SpinControl::OnPress(bool pressed) {
    if (worksOnClick) {
        if (!pressed) return;
        // The switch flips before the event, so listeners that ask isControllingSpin() get the new
        // answer. Releases do nothing here, and state is not filled, so OnDrag has no finger to
        // follow.
        SetButtonPressed(!isControllingSpinWithClick);
        onPressedDelegate();
        return;
    }
    const Pointer::Touch& finger = Pointer::Current();
    if (!pressed && finger.id == state.touchId) resetState();
    if (!pressed || state.pressed) return; // the finger that caught it keeps it
    // Drags are measured from this place, so the mark does not jump to the finger.
    state = {true, InterfaceRoot::Current()->ScreenToWorld(finger.position), finger.id};
    UITools::SetActive(whenActiveWidget, true);
    SetPressed(true);
}

void SpinControl::OnDrag(Vector2) {
    const Pointer::Touch& finger = Pointer::Current();
    if (!state.pressed || finger.id != state.touchId) return;
    UpdatePos(finger.position);
    UpdateSpinTargetPosition();
}

// The mark and the finger reach the edge that they move towards together, in however many steps.
void SpinControl::UpdatePos(Vector2 screenPoint) {
    const Transform& space = GetTransform();
    const Vector3 position = InterfaceRoot::Current()->ScreenToWorld(screenPoint);
    const Vector3 from = space.PointToLocal(state.lastPos);
    const Vector3 movement = space.PointToLocal(position) - from;
    state.lastPos = position;
    if (!container) return;

    // Works in halves of the container, with the edge at 1 or -1. Take a half width of 100, the
    // mark at 0 and the finger at 50, moving right by 10: the mark has twice the finger's room
    // left, so it moves by 0.2, not 0.1. The rooms are then 0.8 and 0.4, still two to one. The
    // 0.01 avoids a division by zero at the edge, and SetSpin cuts what overshoots.
    const auto follow = [this](float& mark, float moved, float finger, int size) {
        const float half = static_cast<float>(size) / 2;
        const float edge = MathEx::SignZeroPositive(moved);
        const float fingerRoom = std::max(0.01f, std::fabs(edge - finger / half));
        mark += moved / half * std::max(std::fabs(edge - mark) / fingerRoom, sensitivity);
    };
    Vector3 moved = spin;
    follow(moved.x, movement.x, from.x, container->Width());
    follow(moved.y, movement.y, from.y, container->Height());
    SetSpin(moved);
}

// -- Its looks

void SpinControl::resetState() {
    state = {};
    UITools::SetActive(whenActiveWidget, false);
    SetPressed(false);
}

void SpinControl::SetButtonPressed(bool pressed) {
    isControllingSpinWithClick = pressed;
    SetPressed(pressed);
}

void SpinControl::SetPressed(bool pressed) {
    if (cueBall) {
        const float grown = pressed && container ? static_cast<float>(container->Width()) /
                                                       static_cast<float>(cueBall->Width())
                                                 : 1;
        // A pressed ball 100 wide in a container 150 wide grows by 1.5, on top of its cue's scale:
        // 0.8 becomes 1.2.
        cueBall->GetTransform().SetLocalScale(ballScale * grown);
    }
    (pressed ? activeStyle : notActiveStyle).Apply();
    if (pressed) Loc::ChangeText(instructionLabelinWalkView, WalkInstruction());
    UITools::SetActive(widgetsToHide, false);
    UITools::StopAnimations(animations);
    UITools::ResetAlphaScale(resetAlphaScale);
    StopRoutines();
    // Comes after the stop and the reset, which would otherwise undo it. The switch can also be
    // set while the widget is inactive, and then nothing plays.
    if (pressed && IsActive()) UITools::PlayAnimation(inAnimation);
}

L10NString SpinControl::WalkInstruction() { return Loc::Format("< {0} >", L10N("swipe To walk").ToTitle()); }

void SpinControl::setInstructionSelectBall() {
    Loc::ChangeText(instructionLabelinWalkView,
                    Loc::Format("< {0} >", L10N("select the cue ball").ToTitle()));
}

void SpinControl::OnEnabled() {
    state = {};
    UITools::StopAnimations(animations);
    UITools::ResetAlphaScale(resetAlphaScale);
    UITools::SetActive(helpContainer, false);
    if (hasTarget) Start(ShowSpinTarget());
}

void SpinControl::OnDisabled() {
    ShowHand(false);
    // resetState does not clear the switch, so it is done here. hasTarget stays, and the hint
    // returns with the next opening.
    isControllingSpinWithClick = false;
    resetState();
}

void SpinControl::OnFrame(float seconds) {
    time += seconds;
    // A larger durationOfLine runs faster: at 0.75 the texture needs 1.33 seconds to come round.
    if (lineSprite) lineSprite->SetTileOffset(Repeat(time * durationOfLine, 1));
}

void SpinControl::OnExit() {
    if (NavigationManager* navigation = NavigationManager::instance()) navigation->Pop();
}

void SpinControl::ListOperations(OperationList& list) { list.Add("OnExit", &SpinControl::OnExit); }

// -- Hints

void SpinControl::SetSpinTarget(const std::string& text, Vector3 target, Vector2 okDistance,
                                DisplayPart<MatchDisplay::HandController> hand) {
    // The old hand has to go before handController is replaced, or nothing here could hide it any
    // more.
    ShowHand(false);
    handController = hand;
    Loc::ChangeText(spinTextLabel, L10N(text));
    wantedSpin = target;
    tolerance = okDistance;
    hasTarget = true;
    if (IsActive()) Start(ShowSpinTarget());
}

void SpinControl::HideSpinText() {
    hasTarget = false;
    ShowHand(false);
    UITools::SetActive(spinTextContainer, false);
}

// Layout has to place the ball first.
Routine SpinControl::ShowSpinTarget() {
    co_await NextFrame{};
    if (!cueBall) co_return;
    handFrom = cueBall->WorldCenter();
    handTo =
        cueBall->GetTransform().PointToWorld(wantedSpin * (0.5f * static_cast<float>(cueBall->Height())));
    UpdateSpinTargetPosition();
}

void SpinControl::UpdateSpinTargetPosition() {
    if (!hasTarget) return;
    // Each axis has its own tolerance, so the accepted area is a rectangle. Dragging out of it
    // brings the hint back.
    const bool isNear =
        std::fabs(spin.x - wantedSpin.x) <= tolerance.x && std::fabs(spin.y - wantedSpin.y) <= tolerance.y;
    ShowHand(!isNear);
    UITools::SetActive(spinTextContainer, !isNear);
}

void SpinControl::ShowHand(bool isWanted) {
    // Skips repeated calls, so the hand is not started anew at each drag. It also keeps an early
    // ShowHand(false) away from a handController that was not set yet.
    if (isWanted == isHandShown) return;
    isHandShown = isWanted;
    isWanted ? handController->Show(handFrom, handTo, true) : handController->Hide();
}
