/*
 * Turns waiting device events into the state that one frame shows. A frame first drops what
 * belonged to the last one, then takes events from the front of the queue until one has to wait,
 * and finally works out the held buttons and the pointer. Fingers and their device numbers lie in
 * two lists that must keep the same order and length.
 */
#include "engine/input/Input.h"

#include <algorithm>
#include <cassert>

namespace {

Input* currentInput = nullptr;
constexpr double secondsAfterTouch = 5; // until the game may rest

using Kind = InputEvent::Kind;

// This and the next test compare positions in the enum, so the finger kinds must stay first and
// the mouse kinds together.
bool IsFinger(Kind kind) { return kind <= Kind::FingerCancel; }
bool IsMouse(Kind kind) { return kind >= Kind::MouseMove && kind <= Kind::MouseCancel; }
bool ChangesPress(Kind kind) { return kind != Kind::FingerMove && kind != Kind::MouseMove; }

bool IsSameDevice(const InputEvent& a, const InputEvent& b) {
    return IsFinger(a.kind) ? IsFinger(b.kind) && a.device == b.device : IsMouse(a.kind) && IsMouse(b.kind);
}

// One frame shows one change of each finger and of the mouse. A new finger also waits for the number of one
// that lifts.
bool MustWaitFor(const InputEvent& earlier, const InputEvent& event) {
    // If a finger goes down and up between two frames, the up waits, so the game sees the press
    // before its end. A move after the down waits too, but a down after a move does not.
    const bool isLift = earlier.kind == Kind::FingerUp || earlier.kind == Kind::FingerCancel;
    return (ChangesPress(earlier.kind) && IsSameDevice(event, earlier)) ||
           (isLift && event.kind == Kind::FingerDown);
}

} // namespace

// Inputs may nest: the newest is current and hands back to the one before it, so they must be
// destroyed in reverse order.
Input::Input() : previous(currentInput) { currentInput = this; }
Input::~Input() { currentInput = previous; }

Input& Input::Current() {
    assert(currentInput);
    return *currentInput;
}

void Input::CancelPresses() {
    // Presses still waiting are cancelled as well, or they would begin after the cancel.
    std::vector<int64_t> down = devices;
    for (const InputEvent& event : waiting)
        if (event.kind == Kind::FingerDown) down.push_back(event.device);
    for (const int64_t device : down)
        Feed({.kind = Kind::FingerCancel, .device = device});
    const auto isPress = [](const InputEvent& event) { return event.kind == Kind::MouseDown; };
    if (std::ranges::count(mouseHeld, true) > 0 || std::ranges::any_of(waiting, isPress))
        Feed({.kind = Kind::MouseCancel});
}

bool Input::WasTakenAway(int finger) const {
    // A negative number stands for the mouse.
    if (finger < 0) return wasMouseTakenAway;
    const auto found = std::ranges::find(fingers, finger, &Finger::id);
    return found != fingers.end() && found->phase == Finger::Phase::Cancelled;
}

void Input::OnInput() {
    EndLastFrame();
    size_t count = 0; // what cannot be shown yet waits, and all that came after it
    for (; count < waiting.size(); count++) {
        InputEvent& event = waiting[count];
        if (std::ranges::any_of(taken, [&](const InputEvent& e) { return MustWaitFor(e, event); })) break;
        Take(event);
        taken.push_back(std::move(event));
    }
    waiting.erase(waiting.begin(), waiting.begin() + count);

    // Rebuilt from the mouse alone in each frame, so that the finger added to button 0 below does
    // not stay in mouseHeld.
    std::ranges::copy(mouseHeld, isHeld);
    if (!taken.empty()) Application::Current().StayAwake(secondsAfterTouch);
    for (const Finger& finger : fingers) {
        // The finger with number 0 also acts as the pointer; other fingers leave it alone.
        if (finger.id != 0) continue;
        isHeld[0] |= !finger.IsUp();
        pointerMovement = finger.movement;
        pointer = finger.position;
    }
}

void Input::EndLastFrame() {
    // Runs backwards because erasing shifts the later entries. A lifted finger has been visible
    // for one frame by now, and its number becomes free here.
    for (size_t i = fingers.size(); i-- > 0;) {
        if (fingers[i].IsUp()) {
            fingers.erase(fingers.begin() + i);
            devices.erase(devices.begin() + i);
        } else {
            fingers[i].phase = Finger::Phase::Stationary;
            fingers[i].movement = {};
        }
    }
    // Must happen before isHeld is rebuilt, so that the two can be compared to find presses and
    // releases.
    std::ranges::copy(isHeld, wasHeld);
    wasMouseTakenAway = false;
    pointerMovement = wheel = {};
    keys.clear();
    typed.clear();
    taken.clear();
}

void Input::Take(const InputEvent& event) {
    switch (event.kind) {
    case Kind::FingerDown:
    case Kind::FingerMove:
    case Kind::FingerUp:
    case Kind::FingerCancel:
        return TakeFinger(event);
    case Kind::MouseMove:
        // Before the mouse has been seen there is no earlier mouse position to measure from, so
        // the first move only places the pointer.
        if (hasMouse) pointerMovement += event.position - pointer;
        pointer = event.position;
        hasMouse = true;
        return;
    case Kind::MouseDown:
    case Kind::MouseUp:
        assert(IsButton(event.code));
        mouseHeld[event.code] = event.kind == Kind::MouseDown;
        hasMouse = true;
        return;
    case Kind::MouseCancel:
        std::ranges::fill(mouseHeld, false);
        wasMouseTakenAway = true;
        return;
    case Kind::Wheel:
        wheel += event.position;
        return;
    case Kind::KeyDown:
    case Kind::KeyRepeat:
        return TakeKey(event.code, event.kind == Kind::KeyRepeat);
    case Kind::Text:
        typed += event.text;
        return;
    }
}

void Input::TakeFinger(const InputEvent& event) {
    Finger* finger = Find(event.device);
    if (event.kind == Kind::FingerDown) {
        // A second down of a known device is ignored, which keeps the device numbers unique.
        if (finger) return;
        fingers.push_back({LowestFreeId(), Finger::Phase::Began, event.position, {}});
        devices.push_back(event.device);
        return;
    }
    if (!finger) return;
    if (event.kind == Kind::FingerMove) {
        // Moves within a frame add up: from 10 to 12 and on to 17 gives 7.
        finger->movement += event.position - finger->position;
        finger->position = event.position;
        finger->phase = Finger::Phase::Moved;
    } else {
        finger->phase = event.kind == Kind::FingerUp ? Finger::Phase::Ended : Finger::Phase::Cancelled;
    }
}

void Input::TakeKey(int code, bool isRepeat) {
    // A repeat is no new press, yet it still types, so a held Backspace goes on erasing.
    if (!isRepeat) keys.push_back(code);
    if (code == Key::Backspace) typed += '\b';
    if (code == Key::Return) typed += '\n';
}

bool Input::WasKeyPressed(int key) const { return std::ranges::find(keys, key) != keys.end(); }

Finger* Input::Find(int64_t device) {
    const auto found = std::ranges::find(devices, device);
    return found == devices.end() ? nullptr : &fingers[found - devices.begin()];
}

// With 0 and 2 in use, the next finger gets 1.
int Input::LowestFreeId() const {
    int id = 0;
    while (std::ranges::find(fingers, id, &Finger::id) != fingers.end())
        id++;
    return id;
}
