#pragma once

#include "engine/render/Camera.h"
#include "play/turns/BoardState.h"

// The table while an action moves the balls itself: the match stands still, and seats keep their hands off
// the view. Given back, the balls lie as they did, and the view is the one that there was.
class HeldTable {
public:
    void Take(PoolMatch& taken);
    void GiveBack(); // harmless when it comes twice, or when the match is gone
    explicit operator bool() const { return isHeld; }

private:
    Ref<PoolMatch> match;
    BoardState board;
    Vector3 eye;
    Quaternion heading;
    Camera::View view;
    bool isHeld = false;
};
