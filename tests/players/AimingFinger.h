#pragma once

#include "engine/TestGame.h"
#include "play/PoolPlayerBase.h"

#include <cmath>

// A finger that steers by what it sees: fast while the aim is far off, slower and slower towards the end, and
// lifted whenever it runs out of room.
class AimingFinger {
public:
    explicit AimingFinger(TestGame& touchedGame) : game(touchedGame) {}

    // Stays on the glass. False when it does not get there within half a minute.
    bool AimAt(const PoolPlayerBase& person, float angle, float accuracy) {
        game.Press(at, finger);
        for (int frame = 0; frame < 1800; frame++, seconds += 1.0f / 60) {
            const float error = DeltaAngle(person.aimAngle, angle);
            if (std::fabs(error) < accuracy) return true;
            if (at.x < 100 || at.x > 1000) {
                game.Release(finger);
                at = {550, 300};
                game.Press(at, finger);
            }
            const float size = std::fabs(error);
            const float pixels = size > 10 ? 30.0f : size > 2 ? 8.0f : size > 0.2f ? 2.0f : 0.5f;
            at.x -= std::copysign(pixels, error); // to the right lowers the angle
            game.Move(at, finger);
        }
        return false;
    }
    float seconds = 0; // that it has aimed
    void Lift() { game.Release(finger); }

private:
    static constexpr int finger = 3;
    TestGame& game;
    Vector2 at{550, 300};
};
