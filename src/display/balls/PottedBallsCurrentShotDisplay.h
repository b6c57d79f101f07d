#pragma once

#include "play/PoolBallType.h"
#include "ui/animation/UIAnimationElement.h"

#include <vector>

class UISprite;

namespace KoruPhysics {
class PhysicsBody;
}

// What stands for one kind of ball.
class AnimatedBallDisplay : public Component {
public:
    Ref<UIAnimationElement> showAnimation;
    PoolBallType type = PoolBallType::UnknownType;
    FIELDS(AnimatedBallDisplay, Component, showAnimation, type)
};

// Lists the balls of a turn as they are potted: at the lower edge, over the pocket, or both.
class PottedBallsCurrentShotDisplay : public Component {
public:
    struct DisplayPanel {
        Ref<SceneObject> displayPanel;
        Ref<UISprite> panelBck;     // grows with the row
        Ref<SceneObject> offsetObj; // the row stands below it
        Ref<UIAnimationElement> showAnimation, hideAnimation;
        std::vector<PoolBallType> ignoreBalls;
        FIELDS(DisplayPanel, NoBase, displayPanel, panelBck, offsetObj, showAnimation, hideAnimation,
               ignoreBalls)

        std::vector<Ref<AnimatedBallDisplay>> showBalls;
        void Clear();
    };

    std::vector<Ref<AnimatedBallDisplay>> showBallsTemplates;
    float startXPosition = 0, offsetXPosition = 0; // of the first ball, and from one to the next
    bool showAllBalls = false;                     // the lower row keeps those of earlier turns
    bool showOverPocket = false, showBottomPanel = false;
    int overPocketY = 0; // pixels above the pocket
    int minPanelSize = 0;
    DisplayPanel bottonPanel, overPocketPanel;
    FIELDS(PottedBallsCurrentShotDisplay, Component, showBallsTemplates, startXPosition, offsetXPosition,
           showAllBalls, showOverPocket, showBottomPanel, overPocketY, minPanelSize, bottonPanel,
           overPocketPanel)

    void AddBall(const PoolBall& ball, const KoruPhysics::PhysicsBody* pocket);
    void StartNewTurn();
    void StartNewGame();

private:
    void OnLateFrame(float seconds) override;
    int LateStepOrder() const override { return 200; } // after the cameras
    void ShowPanels() const;
    void Add(DisplayPanel& panel, PoolBallType type);

    Vector3 pocketPosition; // 0 until one is known
};
