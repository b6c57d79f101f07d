#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "play/PoolBallType.h"

// The balls of a player's group: which are still to pot, and which are gone.
class PottedBallsDisplay : public Component {
public:
    struct ShowBall {
        Ref<SceneObject> showPotted;  // the ball that is still to pot
        Ref<SceneObject> showOnTable; // the place that it leaves
        PoolBallType type = PoolBallType::UnknownType;
        FIELDS(ShowBall, NoBase, showPotted, showOnTable, type)

        void SetPotted(bool isPotted) const;
    };

    Ref<SceneObject> display, stripesDisplay, solidsDisplay;
    Ref<SceneObject> inOrderDisplay; // where both players pot all of them
    Ref<SceneObject> openDisplay;    // until one of them is shown
    std::vector<ShowBall> showBalls;
    FIELDS(PottedBallsDisplay, Component, display, stripesDisplay, solidsDisplay, inOrderDisplay, openDisplay,
           showBalls)

    void SetActive(bool isActive); // for a new frame: all balls are there, and nobody has a group
    void SetBallsType(PoolBallType group);
    void ShowInOrder();
    void Show(const PoolBalls& onTheTable, const PoolBall& potted); // which may not have left yet
};
