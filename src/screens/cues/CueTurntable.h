#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "engine/widgets/Pointer.h"

class Camera;

// Walks the camera of the menus round a cue on the table: a finger turns it, and when none does, it goes on
// by itself.
class CueTurntable : public Component, public PointerListener {
public:
    float autoMoveSpeed = 8, timeBeforeAutomove = 3; // degrees a second; seconds
    float widestAutomove = 1e6f;                     // degrees from where it began; there it turns back
    float rotationSpeed = 240, rotationYSpeed = 3;   // for a way as wide or high as the screen
    float friction = 1.5f;
    float centerAngle = 90; // from here one sees the tip first
    FIELDS(CueTurntable, Component, autoMoveSpeed, timeBeforeAutomove, widestAutomove, rotationSpeed,
           rotationYSpeed, friction, centerAngle)

    void Begin(float angle); // there at once
    void TurnTo(float side); // as Side() counts
    float Side() const;      // 0 before the tip, 90 beside the cue, 180 behind it

    void OnPress(bool pressed) override;
    void OnDrag(Vector2 delta) override;

private:
    void OnFrame(float seconds) override;
    void Place(float part);

    bool isHeld = false;
    float begun = 0, angle = 0, height = 1, velocity = 0, secondsAtRest = 0, direction = 1;
    float wanted = 0; // while it turns to a side
    bool isTurning = false;
};
