#pragma once

#include "base/Range.h"
#include "display/ChangeWithCardType.h"
#include "display/TableMarker.h"
#include "play/display/FloatingPlayerDisplay.h"
#include "ui/animation/ResetAnimations.h"
#include "ui/animation/UIAnimationElement.h"

#include <vector>

class AvatarDisplay;
class Label;
class PoolCueDefinition;
class UISprite;

// The opponent's card: it floats beside the cue, joined to it by a line, and has a bubble for what he says.
class FloatingPlayerDisplay : public Component, public MatchDisplay::FloatingPlayerDisplay {
public:
    enum class ScalingType { MinCartesian, CameraForwardProjection };
    friend ENUM_NAMES(ScalingType, MinCartesian, CameraForwardProjection);

    Ref<Widget> enclosingWidget, innerScaleWidget;
    Ref<Widget> boundaryWidget; // holds it inside; none: the screen
    Vector3 screenOffset;       // from the cue, of a card in its full size
    bool restrictWidgetToScreen = true;

    bool changeScaleWithDistance = false; // within a boundary
    ScalingType scalingType = ScalingType::MinCartesian;
    FloatRange distanceRangeForScaleChange, scaleRangeWithDistance;

    Ref<Widget> cueContainer; // one layout: who plays with which cue
    Ref<Label> playerNameLabel, cueNameLabel, cueLevelLabel;
    Ref<UISprite> flagSprite;
    Ref<AvatarDisplay> avatarDisplay;
    std::vector<ChangeWithCardType> cardTypeSpecific;

    Ref<Widget> avatarContainer; // the other: a face
    Ref<Label> playerAvatarNameLabel;
    Ref<UISprite> playerSprite;

    Ref<UISprite> lineSprite;
    bool showLineSprite = false;
    Vector3 cueOffset; // of the followed point, seen from the cue

    Ref<Widget> messageContainer;
    Ref<Label> messageLabel;
    Ref<UIAnimationElement> messageIn, messageOut;
    int padding = 10; // the bubble is so much wider than its text

    Ref<UIAnimationElement> inAnimation;
    ResetAnimations reset; // before another player is shown
    std::vector<Ref<Widget>> widgetsToHide;

    FIELDS(FloatingPlayerDisplay, Component, enclosingWidget, innerScaleWidget, boundaryWidget, screenOffset,
           restrictWidgetToScreen, changeScaleWithDistance, scalingType, distanceRangeForScaleChange,
           scaleRangeWithDistance, cueContainer, playerNameLabel, cueNameLabel, cueLevelLabel, flagSprite,
           avatarDisplay, cardTypeSpecific, avatarContainer, playerAvatarNameLabel, playerSprite, lineSprite,
           showLineSprite, cueOffset, messageContainer, messageLabel, messageIn, messageOut, padding,
           inAnimation, reset, widgetsToHide)

    void ShowPlayer(const std::string& name, int flag, const PoolCueProperties& cueProperties) override;
    void ShowPlayer(const std::string& name, const std::string& avatarSpriteName) override;
    void ShowCareerPlayer(const CareerPoolAIPlayer* player) override; // nothing for the one shown last
    void SetName(const std::string& name, const std::string& avatarSpriteName) override;
    void ShowRemotePlayer(const MIntro& intro) override;
    void SetCueContainerActive(bool active) override;

    void Show(CueAnimator* animator, UICue* cue, Camera* mainCamera, bool updateWorldPosition) override;
    void SetWorldPosition(Vector3 position) override { lastWorldPosition = position; }
    void SetRestrictToScreen(bool restrict) override { restrictWidgetToScreen = restrict; }
    void SetAlpha(float alpha) override;
    float alpha() const { return enclosingWidget->Alpha(); }
    void SetScale(float scale) override;
    float scale() const { return enclosingWidget->GetTransform().LocalScale().x; }
    void Hide() override;

    void ShowMessage(float duration, const std::string& message) override;

    Vector3 systemScreenOffset; // of the view inside the screen

private:
    void OnLateFrame(float) override { SetToPosition(); }
    int LateStepOrder() const override { return 200; } // after the cameras
    void Init();
    void ShowCue(const std::string& name, int flag, const PoolCueDefinition& cue, int level);
    void SetToPosition();
    Vector3 FollowedPoint() const;
    float SizeFor(Rect room) const;
    Routine DoShowMessage(float duration);

    const CareerPoolAIPlayer* cachedPlayer = nullptr; // whom it shows; opponents are content and stay
    Ref<CueAnimator> cueAnimator;
    Ref<UICue> cue;
    Ref<Camera> mainCamera;
    bool updatesWorldPosition = false;
    Vector3 lastWorldPosition;
    float lastAlpha = 0;
};
