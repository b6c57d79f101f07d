#pragma once

#include "base/Color.h"
#include "engine/data/Fields.h"
#include "ui/widgets/InputControl.h"

#include <optional>

class Camera;
class Panel;
class PoolPlayerBase;
class UISprite;
class Widget;

// The handle beside the cue ball by which it is moved while it is in hand. The finger on the handle never
// hides the ball.
class MoveControl : public Component {
public:
    struct TouchParams {
        bool isMouseDown = false;
        int touchId = 0;
        Vector3 prevTouchPositionScreen;
        Vector3 startWorldPos, startCuePos;
    };

    Ref<Panel> container; // the handle stays inside
    Ref<Widget> myWidget;
    Ref<UISprite> lineSprite; // from the handle to the ball
    Vector2 lineGaps;         // how far it stays away from the middle of both
    Vector3 offsetFromCue;    // of the handle at rest, in the panel's units
    Vector3 systemScreenOffset;
    std::vector<Ref<UISprite>> coloredSprites;
    FIELDS(MoveControl, Component, container, myWidget, lineSprite, lineGaps, offsetFromCue,
           systemScreenOffset, coloredSprites)

    void Show(PoolPlayerBase& newPlayer);
    void Hide() { Owner().SetActive(false); }
    bool isMoving() const { return touch.isMouseDown; }

protected:
    void OnDisabled() override { touch = {}; }
    void OnFrame(float seconds) override;
    int StepOrder() const override { return -50; } // the press is taken before anybody aims with it

private:
    InputControl::InputControlData& inputControl() const;
    bool useOffsetFromCue() const; // seen from above the handle lies on the ball
    void SetColor(Color color);
    void Grab(const InputControl::Touch& finger);
    bool IsCueHit(Vector3 screenPos) const;
    bool IsBallSeen() const;
    std::optional<Vector3> PositionInWorld(Vector3 screenPos) const;
    void MoveBall(Vector3 screenPos);
    const Camera* Eye() const;
    Vector3 BallPosition() const;
    Vector3 OnPanel(Vector3 screenPos) const;
    Vector3 CueOnPanel() const;
    void PositionWidgetScreen(Vector3 screenPos);
    void PositionWidget();
    Vector3 PlaceBeside(Vector3 cue);
    Rect Room() const;
    float SideMargin() const;
    bool IsFree(Vector3 place) const;
    void PutHandle(Vector3 place, float margin);

    Ref<PoolPlayerBase> player;
    TouchParams touch;
    float side = 0;  // of the ball, in degrees from the usual one
    Vector3 lastCue; // on the panel
};
