#pragma once

#include "display/TableMarker.h"
#include "engine/widgets/Pointer.h"
#include "players/OverPocketNomination.h"
#include "ui/animation/UIAnimationElement.h"
#include "ui/style/UIStyledItem.h"

#include <vector>

class OverPocketNominationManager;
class UISprite;

// The mark over a pocket on the screen: a ring to choose it by, or the pin of the choice. It has one size
// near and far, which the player chooses. One outside the view rests at its edge while it matters, so that
// every pocket can be tapped.
class PocketMark : public OverPocketNomination {
public:
    enum class NominationState { NotShowing, ShowingOptions, Selecting, ShowingSelection };

    TableMarker marker;
    Ref<Widget> optionsBoundary, selectionBoundary; // the edges where marks rest
    Ref<UIAnimationElement> inAnimation;
    Ref<UIAnimationElement> optionsAnimation;       // of a choice, over and over
    Ref<UIAnimationElement> selectionAnimation;     // of one under the finger
    Ref<UIAnimationElement> selectedIndexAnimation; // of the chosen one, over and over
    std::vector<Ref<SceneObject>> objectsToHide;    // by every change of the look
    UIStyledItem::StyleSet optionsStyle, selectionStyle;
    Ref<UIStyledItem> interactivityStyle;
    Ref<UISprite> fingerPrintSprite;      // only while it can be tapped
    Ref<SceneObject> optionSpriteParent;  // takes the size
    Ref<SceneObject> colliderSceneObject; // answers as far as the pulse reaches
    Ref<SceneObject> eightBall;           // in the pin, where only its pocket is called
    float pixelConstant = 1;              // the size, as players choose it, at which it is drawn as it is
    FIELDS(PocketMark, OverPocketNomination, marker, optionsBoundary, selectionBoundary, inAnimation,
           optionsAnimation, selectedIndexAnimation, selectionAnimation, objectsToHide, optionsStyle,
           selectionStyle, interactivityStyle, fingerPrintSprite, optionSpriteParent, colliderSceneObject,
           eightBall, pixelConstant)

    void SetToOption(bool isInteractive) override;
    void SetToSelection() override;
    void Show(Vector3 worldPosition, Camera* camera, const std::string& interactiveStyleName,
              const std::string& nonInteractiveStyleName, bool isSelection, bool isInteractive) override;
    void Hide() override;

    void NotifySelection(bool isSelected); // pressed, released
    NominationState state() const { return currentState; }
    float CalculateScale() const;

private:
    void OnStarted() override;
    void OnLateFrame(float seconds) override;
    int LateStepOrder() const override { return 200; } // after the cameras
    void Place();
    void LayPin(float degrees);

    NominationState currentState = NominationState::NotShowing;
};

// On the collider of a mark.
class OverPocketNominationButton : public Component, public PointerListener {
public:
    Ref<OverPocketNominationManager> manager;
    Ref<PocketMark> nomination;
    FIELDS(OverPocketNominationButton, Component, manager, nomination)

    void OnPress(bool pressed) override { nomination->NotifySelection(pressed); }
    void OnClick() override;
};
