#pragma once

#include "base/Vector.h"
#include "engine/core/Application.h"

#include <cstdint>
#include <string>
#include <vector>

// Screen points are pixels of the drawn picture from its bottom left corner, y up.

struct Finger {
    enum class Phase { Began, Moved, Stationary, Ended, Cancelled };

    int id = 0; // the lowest number free when it touched: a single finger is always 0
    Phase phase = Phase::Began;
    Vector2 position;
    Vector2 movement; // since the last frame

    bool IsUp() const { return phase == Phase::Ended || phase == Phase::Cancelled; }
};

// Printable keys are their lower-case character; these are the others.
namespace Key {
enum : int {
    Backspace = 8,
    Tab = 9,
    Return = 13,
    Escape = 27, // also the back key of a phone
    Space = 32,
    Delete = 127,
    Up = 273,
    Down = 274,
    Right = 275,
    Left = 276,
    Home = 278,
    End = 279,
    RightShift = 303,
    LeftShift = 304,
};
}

// What a device reports. Whoever has one (a window, a test, a recording) feeds these.
struct InputEvent {
    enum class Kind {
        FingerDown,   // device, position
        FingerMove,   // device, position
        FingerUp,     // device
        FingerCancel, // device
        MouseMove,    // position
        MouseDown,    // code: 0 left, 1 right, 2 middle
        MouseUp,      // code
        MouseCancel,  // all buttons: whoever holds one is elsewhere
        Wheel,        // position: the way turned, up is positive y
        KeyDown,      // code
        KeyRepeat,    // code
        Text,         // text: typed characters in UTF-8
    };
    Kind kind;
    int64_t device = 0; // any number that tells fingers apart
    Vector2 position = {};
    int code = 0;
    std::string text = {};
};

// The fingers, mouse and keys of this frame. Add it to the application before whatever reads it; it must
// outlive the scene.
class Input : public FramePart {
public:
    Input();
    ~Input() override;
    Input(const Input&) = delete;
    static Input& Current();

    // Takes effect with the next frame. A press and its release are never seen in one frame, however short
    // the tap was. The mouse events that a system makes up for fingers must not be fed.
    void Feed(InputEvent event) { waiting.push_back(std::move(event)); }
    // The player goes elsewhere: no finger or button that is down now will be seen going up.
    void CancelPresses();

    const std::vector<Finger>& Fingers() const { return fingers; }
    // In this frame, for a call, a gesture of the system or another window: that is no release. The mouse is
    // finger -1.
    bool WasTakenAway(int finger) const;

    static constexpr bool IsButton(int code) { return code >= 0 && code < buttons; }
    // The button follows finger 0 too. The mouse counts as absent while fingers are down.
    bool IsButtonHeld(int button = 0) const { return isHeld[button]; }
    bool WasButtonPressed(int button = 0) const { return isHeld[button] && !wasHeld[button]; }
    bool WasButtonReleased(int button = 0) const { return !isHeld[button] && wasHeld[button]; }
    bool IsMousePresent() const { return hasMouse && fingers.empty(); }
    Vector2 PointerPosition() const { return pointer; } // of the mouse, or of finger 0
    Vector2 PointerMovement() const { return pointerMovement; }
    Vector2 Wheel() const { return wheel; }

    bool WasKeyPressed(int key) const;
    // What was typed in this frame, in UTF-8, with '\b' for backspace and '\n' for return, also held ones.
    const std::string& Typed() const { return typed; }

    // The events that made this frame, for a recording.
    const std::vector<InputEvent>& FrameEvents() const { return taken; }

    void OnInput() override;

private:
    void EndLastFrame();
    void Take(const InputEvent& event);
    void TakeFinger(const InputEvent& event);
    void TakeKey(int code, bool isRepeat);
    Finger* Find(int64_t device);
    int LowestFreeId() const;

    static constexpr int buttons = 3;
    std::vector<InputEvent> waiting, taken;
    std::vector<Finger> fingers;
    std::vector<int64_t> devices; // parallel to fingers
    std::vector<int> keys;
    std::string typed;
    Vector2 pointer, pointerMovement, wheel;
    bool mouseHeld[buttons] = {}, isHeld[buttons] = {}, wasHeld[buttons] = {};
    bool hasMouse = false, wasMouseTakenAway = false;
    Input* previous;
};
