/*
 * Gathers what a match shows and what players aim with into one object shared by the match, its
 * seats and its cameras. The class works as it stands: apart from Init and SetControlsActive, its
 * methods do nothing or return null, false or a default vector, so a match without a window makes
 * the same calls to no effect. PoolMatch::Init adds such a bare display when the starter brings
 * none, and then calls Init to link it to the match. A derived display fills in the parts and
 * references and overrides the methods it can carry out.
 */
#pragma once

#include "base/Rect.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/data/Fields.h"
#include "play/DisplayPart.h"

// Declarations are enough here, because the members below hold these types through Ref,
// DisplayPart or pointers. Code that calls into a part has to include that part's own header.
class BallMarkersOptimal;
class BallPathDisplay;
class Camera;
class CenterDot;
class CueAnimator;
class CueRubberBandAiming;
class InputControl;
class KoruPWorld;
class MoveControl;
class OverPocketNominationManager;
class PoolCueDefinition;
class PoolMatch;
class SpinSelectButton;
class UIAimPowerVisualisation;
class UICue;
class UICueStrength;
class Widget;

namespace MatchDisplay {
class AppearingText;
class BallRampUI;
class BigTimeLabel;
class CentreGameMessage;
class CommentatorMessageText;
class CompleteAnimationScreen;
class DisconnectContainer;
class EnergyControl;
class FadeInText;
class FloatingPlayerDisplay;
class FoulMessageWidget;
class FwdClicker;
class GameMessages;
class HandController;
class InGameAvatar;
class InGamePottedBallsDisplay;
class InGameAchievementsMenu;
class Moments;
class MultiplayerGameDone;
class MultiplayerMessagesList;
class NewsTicker;
class NoMoreMovesDialog;
class NoStarScreen;
class OverBallsNumberOverlay;
class OverPocketDisplay;
class PauseMenuSimple;
class PlayerIntroScreen;
class PlayerSeats;
class PoolScoreBoard;
class PoolVSScoreBoard;
class ReplayScreen;
class ReplayShotButton;
class ReplayShotMini;
class RewindRequest;
class SimplifiedScoreDisplay;
class SnookerScoreBoard;
class SnookerSounds;
class SnookeredLabel;
class StageProgressControl;
class StaticRewindAnimation;
class TouchAnimation;
class TransitionAnimations;
class UIAnimateMessage;
class UICameraButtonInGame;
class UICueBallAnimation;
class UIPowerSlider;
class UIScoreCounter;
class UIScoreLabelsControl;
} // namespace MatchDisplay

// The match display, as everybody at the table reaches it. A match without a window has one without parts, so
// nobody needs to ask whether anything is shown. The display itself derives from it.
class PoolMatchUI : public Component {
public:
    // Set by the in-match screen.
    DisplayPart<MatchDisplay::PoolScoreBoard> poolScoreBoard;
    // Each kind of board is a separate part, and nothing in this class chooses between them or
    // fills them.
    DisplayPart<MatchDisplay::SnookerScoreBoard> snookerScoreBoard;
    DisplayPart<MatchDisplay::SimplifiedScoreDisplay> simplifiedScoreDisplay;
    DisplayPart<MatchDisplay::PoolVSScoreBoard> poolVSScoreBoard;
    DisplayPart<MatchDisplay::StageProgressControl> stageProgress;
    DisplayPart<MatchDisplay::PlayerSeats> seats;
    DisplayPart<MatchDisplay::InGameAvatar> inGameAvatar;
    DisplayPart<MatchDisplay::FloatingPlayerDisplay> floatingPlayerDisplay;
    DisplayPart<MatchDisplay::EnergyControl> energyControl;
    DisplayPart<MatchDisplay::UIScoreCounter> scoreCounter;
    DisplayPart<MatchDisplay::UIScoreLabelsControl> scoreLabelsControl;

    DisplayPart<MatchDisplay::InGamePottedBallsDisplay> inGamePottedBallsDisplay;
    DisplayPart<MatchDisplay::BallRampUI> ballRampUI;
    DisplayPart<MatchDisplay::OverPocketDisplay> overPocketDisplay;
    DisplayPart<MatchDisplay::OverBallsNumberOverlay> ballsNumberOverlay;
    DisplayPart<MatchDisplay::UICueBallAnimation> cueBallAnimation;

    DisplayPart<MatchDisplay::Moments> moments; // shows them with the parts below
    DisplayPart<MatchDisplay::GameMessages> gameMessages;
    DisplayPart<MatchDisplay::FoulMessageWidget> foulMessage;
    // PoolMatch::OfferRewind moves its completion into this part, so the answer to the offer has
    // to come from here.
    DisplayPart<MatchDisplay::RewindRequest> rewindRequest;
    DisplayPart<MatchDisplay::StaticRewindAnimation> rewindAnimation;
    DisplayPart<MatchDisplay::UIAnimateMessage> animate;
    DisplayPart<MatchDisplay::AppearingText> appearingText;
    DisplayPart<MatchDisplay::CommentatorMessageText> commentator;
    DisplayPart<MatchDisplay::SnookeredLabel> snookeredLabel;
    DisplayPart<MatchDisplay::CentreGameMessage> centreMessage;
    DisplayPart<MatchDisplay::BigTimeLabel> bigTimeLabel;
    DisplayPart<MatchDisplay::NewsTicker> newsTicker;
    DisplayPart<MatchDisplay::FadeInText> fadeInText;
    DisplayPart<MatchDisplay::NoMoreMovesDialog> noMoreMovesDialog;
    DisplayPart<MatchDisplay::NoStarScreen> noStar;
    DisplayPart<MatchDisplay::TransitionAnimations> transitionAnimations;
    DisplayPart<MatchDisplay::InGameAchievementsMenu> achievementsMenu;
    DisplayPart<MatchDisplay::MultiplayerMessagesList> multiplayerMessages;
    DisplayPart<MatchDisplay::PlayerIntroScreen> playerIntro;
    DisplayPart<MatchDisplay::CompleteAnimationScreen> completeAnimation;
    DisplayPart<MatchDisplay::MultiplayerGameDone> gameDoneScreen;
    DisplayPart<MatchDisplay::DisconnectContainer> disconnectContainer;

    DisplayPart<MatchDisplay::UICameraButtonInGame> cameraButton;
    DisplayPart<MatchDisplay::UIPowerSlider> powerSlider;
    DisplayPart<MatchDisplay::ReplayShotButton> replayShotButton;
    DisplayPart<MatchDisplay::ReplayShotMini> replayShotMini;
    DisplayPart<MatchDisplay::FwdClicker> fwdClicker;
    DisplayPart<MatchDisplay::ReplayScreen> replayScreen;
    DisplayPart<MatchDisplay::HandController> handController;
    DisplayPart<MatchDisplay::TouchAnimation> touchAnimation;
    DisplayPart<MatchDisplay::PauseMenuSimple> pauseMenuSimple;
    // PoolMatch plays the change of turn through this part in every kind of game, whatever the
    // name suggests.
    DisplayPart<MatchDisplay::SnookerSounds> sounds;

    // What seats, cameras and shots work with themselves; each may be missing.
    Ref<KoruPWorld> world, pocketWorld;
    // Plain references, unlike the parts above: test them before use.
    Ref<Camera> mainCamera, perspectiveCamera, topCamera, uiCamera;
    Ref<CueAnimator> cueAnimator, cueAnimator1;
    Ref<UICue> cue, cue2;
    Ref<UICueStrength> cueStrength;
    Ref<SpinSelectButton> spinSelect, lookSpin;
    Ref<CueRubberBandAiming> cueRubberBandAiming;
    Ref<MoveControl> moveControl;
    Ref<InputControl> inputControlWidget; // where fingers aim
    Ref<UIAimPowerVisualisation> powerVisualisation;
    Ref<CenterDot> centerDot;
    Ref<SceneObject> centerAimContainer; // a mark where the white will meet a ball
    Ref<Widget> header;                  // the boards along the upper edge; views from above keep below it
    Ref<OverPocketNominationManager> overPocketNominationManager;
    Ref<BallMarkersOptimal> ballMarkers;
    Ref<BallPathDisplay> ballPathDisplay;
    // Set by Init, which PoolMatch calls only after BuildTable, so code that runs while the table
    // is being built cannot count on it.
    Ref<PoolMatch> poolMatch;

    // The default covers the whole screen, and nothing in this class changes it; a display that
    // gives the table less room has to write the new area here.
    Rect activeCameraRect{0, 0, 1, 1}; // what the table's camera fills, in fractions of the screen

    // Lists the worlds, the cameras, the cue animators and the two ball displays, but not the
    // other references or the parts. A member added above does not join this list by itself.
    FIELDS(PoolMatchUI, Component, world, pocketWorld, mainCamera, perspectiveCamera, topCamera, uiCamera,
           cueAnimator, cueAnimator1, ballMarkers, ballPathDisplay)

    Event<> onChangeCamera, onToggleStandUp;

    // An override must still call this one or set poolMatch itself, or the link to the match stays
    // null.
    virtual void Init(PoolMatch& match);
    // PoolMatch calls this at the start of each turn and again at each strike, so an override must
    // cope with items that are already hidden.
    virtual void HideAllPlayerItems() {} // all that one aims with
    virtual void HideAllItems() {}
    virtual void SetPlayerUIActive(bool) {}
    virtual void LeaveScreen() {} // back to where the match was started from

    // Null in the bare display, so callers need a test before they use the camera.
    virtual Camera* activeCamera() const { return nullptr; }
    virtual void ShowPerspectiveCamera() {}
    virtual void SetPerspectiveCamera(Vector3 position) {}
    virtual void ShowStaticCamera() {} // the whole table, while no person aims
    virtual void EndStaticCamera() {}  // somebody else takes the view
    // The base leaves activeCameraRect untouched, so an override that resizes the view has to keep
    // that field in step.
    virtual void SetRectToPerspectiveCamera(Rect rect) {}
    virtual void SetCameraButtonLabelTopView(bool isTopViewNow) {}

    // Takes a pointer, so an override should be ready for null as well as for a cue.
    virtual void SetCue1(const PoolCueDefinition*) {}
    virtual void SetCue2(const PoolCueDefinition*) {}

    // Stands apart from the two methods below: the base does not pass the call on to them, so a
    // display that overrides only those will not react to this one.
    virtual void SetPowerAndSpinActive(bool) {}
    virtual void SetPowerActive(bool) {}
    virtual void SetSpinActive(bool) {}
    virtual void SetLookSpinActive(bool) {}
    // Not virtual: it is built from two overridable switches, and a display changes its effect by
    // overriding those. It does not go through SetPowerActive or SetSpinActive.
    void SetControlsActive(bool active) {
        SetPowerAndSpinActive(active);
        SetLookSpinActive(active);
    }
    virtual void ResetLookSpin() {}
    // The bare display answers with a default vector here and false below, so code that reads the
    // look spin needs no special case for a match without a window.
    virtual Vector3 lookSpinOffset() const { return {}; }
    virtual bool isControllingLookSpin() const { return false; }
};
