#pragma once

#include "base/Range.h"
#include "engine/core/Component.h"
#include "engine/core/Curve.h"
#include "engine/core/Event.h"
#include "engine/widgets/Pointer.h"
#include "foundation/localisation/L10NString.h"
#include "play/DisplayPart.h"
#include "play/display/HandController.h"
#include "ui/style/UIStyledItem.h"

class Label;
class PoolCueProperties;
class SpinSelectButton;
class UIAnimationElement;
class UISprite;
class Widget;

// A large cue ball on which a finger moves the mark where the tip will strike. With worksOnClick it is a
// switch instead: so the look control turns looking around on and off.
class SpinControl : public Component, public PointerListener {
public:
    struct DragState {
        bool pressed = false;
        Vector3 lastPos; // of the finger, in the interface
        int touchId = 0;
    };

    Ref<SceneObject> helpContainer;
    Ref<UISprite> cueBall, spinTarget;
    Ref<Widget> container; // where the finger moves
    bool worksOnClick = false;
    float sensitivity = 1;            // the mark moves at least so far as the finger
    bool normalize = true;            // the mark stays on a disc, not in a square
    FloatRange extremes{1, 1};        // how large the ball is with the weakest and the best cue
    Curve scalingCurve;               // over the cue's quality
    Ref<SpinSelectButton> spinButton; // mirrors this widget
    Ref<Label> instructionLabelinWalkView;
    Ref<SceneObject> spinTextContainer;
    Ref<Label> spinTextLabel;
    Ref<UISprite> lineSprite; // its texture runs
    float durationOfLine = 0.75f;
    Ref<Widget> whenActiveWidget; // shown while a finger is on it
    std::vector<Ref<Widget>> widgetsToHide, resetAlphaScale;
    std::vector<Ref<UIAnimationElement>> animations;
    Ref<UIAnimationElement> inAnimation;
    UIStyledItem::StyleSet activeStyle, notActiveStyle;

    FIELDS(SpinControl, Component, helpContainer, cueBall, spinTarget, container, worksOnClick, sensitivity,
           normalize, extremes, scalingCurve, spinButton, instructionLabelinWalkView, spinTextContainer,
           spinTextLabel, lineSprite, durationOfLine, whenActiveWidget, widgetsToHide, resetAlphaScale,
           animations, inAnimation, activeStyle, notActiveStyle)

    Event<> onPressedDelegate; // every press on the switch

    Vector3 spin; // x right, y up; 1 at the rim
    bool isControllingSpin() const { return isControllingSpinWithClick || state.pressed; }
    int touchId() const { return state.touchId; }

    void Init(const PoolCueProperties& cueProperties); // weak cues have a small ball
    void SetSpin(Vector3 newSpin);                     // no further out than the rim
    void ResetSpin() { SetSpin({}); }
    void resetState();                   // as if the finger were gone
    void SetButtonPressed(bool pressed); // the switch
    void setInstructionSelectBall();
    static L10NString WalkInstruction(); // for who looks around
    void OnExit();                       // closes the layer

    // A hint and the place that the mark shall come to. Whoever opens the ball sees both, until the mark is
    // near enough.
    void SetSpinTarget(const std::string& text, Vector3 target, Vector2 okDistance,
                       DisplayPart<MatchDisplay::HandController> hand);
    void HideSpinText();

    void ListOperations(OperationList& list) override;

protected:
    void OnPress(bool pressed) override;
    void OnDrag(Vector2 delta) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;

private:
    void UpdatePos(Vector2 screenPoint);
    void SetPressed(bool pressed);
    void UpdateSpinTargetPosition();
    Routine ShowSpinTarget();
    void ShowHand(bool isWanted);

    DragState state;
    bool isControllingSpinWithClick = false;
    Vector3 ballScale{1, 1, 1};
    float time = 0;

    bool hasTarget = false, isHandShown = false;
    Vector3 wantedSpin, handFrom, handTo;
    Vector2 tolerance;
    DisplayPart<MatchDisplay::HandController> handController;
};
