#pragma once

#include "aiming/PoolPlayerController.h"
#include "cues/PoolCueProperties.h"
#include "engine/core/Curve.h"
#include "engine/core/Event.h"
#include "engine/core/PerGame.h"
#include "play/PoolPlayerBase.h"

#include <memory>
#include <optional>

class PoolGameParams;
class PoolPlayerControllerSwipeOnTablePosition;
class PoolPlayerControllerTouch;
class SelectInitialAimDirectionBase;
struct TouchPositionParams;

// What an aim is chosen from once a pocket has been called.
struct NominationAimingParameters {
    const TablePocket* nominatedPocket = nullptr;
    PoolBalls availableBalls;
    StartTurnParams turnParams;
};

// The seat of a person at this device. It takes the turn, aims at something playable, hands the fingers to
// the controller of the present view, and turns the release of the power into a strike. Two of them can share
// one display: only the one that is playing uses it.
class PoolPlayerExtendedPos : public PoolPlayerBase {
public:
    PoolPlayerExtendedPos();
    ~PoolPlayerExtendedPos() override;

    enum class NominationState { IsNominating, HasNominated, NoNomination };

    // The views, the first one behind the cue and the second from above; and who steers in them.
    std::vector<CameraDefinition> cameras;
    int forceCameraIndexWhenShooting = -1; // another view while power or spin is set
    Ref<PoolPlayerControllerTouch> touchControl;
    Ref<PoolPlayerControllerSwipeOnTablePosition> swipeControlOnTablePosition;

    // The strike.
    Curve powerCurve;       // from the pull to the power
    float maxAngleDeg = 17; // of the cue; over higher things the tip moves up the ball
    bool useIntegrateDeltaTime = true;
    float symDeltaTime = 0.5f, integrateDt = 1.0f / 60;

    // The stroke that is seen before it: back, and through the ball.
    bool animateHitBall = false;
    float addToNormTime = 0.5f, multWithNormTime = 1; // how far back
    float cueLerpSpeed = 10;
    float velocityMult = 1.5f;   // of the cue, against the ball's speed
    float maxStrokeDuration = 1; // seconds

    // With special effects the ball turns slowly, before the strike, as it will after it.
    bool rotateBallWithSpin = false;
    FloatRange rotRangeInverse{0, 360}, rotRange{0, 100}; // from the chosen spin to degrees a second
    Curve rotCurve;                                       // between them

    bool skipInitialAimDirection = false; // the view turns to the first aim, the aim itself waits
    bool changeAimAngleAfterHit = false;  // along the table, once the player stands
    bool controlCameraWhenNotPlaying = false;
    bool alwaysShowMarkers = false;
    float durationToAlwaysShowMarkers = 5;        // seconds of a turn
    Color ballMarkersSecondaryColour{1, 0, 0, 1}; // over the balls after the next
    int cueBallPositioningDivisionsCount = 10;    // directions in which a ball in hand looks for room

    FIELDS(PoolPlayerExtendedPos, PoolPlayerBase, cameras, forceCameraIndexWhenShooting, touchControl,
           swipeControlOnTablePosition, powerCurve, maxAngleDeg, useIntegrateDeltaTime, symDeltaTime,
           integrateDt, animateHitBall, addToNormTime, multWithNormTime, cueLerpSpeed, velocityMult,
           maxStrokeDuration, rotateBallWithSpin, rotRangeInverse, rotRange, rotCurve,
           skipInitialAimDirection, changeAimAngleAfterHit, controlCameraWhenNotPlaying, alwaysShowMarkers,
           durationToAlwaysShowMarkers, ballMarkersSecondaryColour, cueBallPositioningDivisionsCount)

    // The cue: the match's for this player, or the person's own.
    const PoolCueProperties& cue() const;

    int activeCameraIndex() const { return activeCameraIndex_; }
    const CameraDefinition& activeCamera() const { return CameraAt(activeCameraIndex_); }
    bool IsTopView() const { return cameras.size() > 1 && CameraIndex(activeCameraIndex_) == 1; }
    bool IsTopViewForGameType() const override;

    // A pocket must be called, or has been.
    NominationState state = NominationState::NoNomination;
    bool inDoHitBall = false;                 // the cue is on its way
    bool canChangePowerAndSpinDisplay = true; // a lesson may hold them still

    // The speed and spin that a strike gives the ball: what turns it is missing from its speed.
    KoruPhysics::MotionParams GetNewNewMotion(const KoruPhysics::PhysicsBody& body, Vector3 pointingDirection,
                                              float speed, Vector3 spinSetting) const;
    // Aims anew with another network to judge pots.
    void ChangeDifficultyFunction(const std::string& tag);
    // From where the player's ball lies, 0 to 1; 2 when nothing can be potted.
    static float GetDifficultyOfEasiestState(const PoolBalls& availableBalls, const PoolPlayerBase& player);

    void SetBallMarkersActive(bool active) override;
    CueAimingBase* usedAimingBase() const override { return aimingBase.get(); }
    bool canShowFXOnBalls() const override;
    PoolPlayerController* usedPlayerController() const override { return controller.Get(); }
    bool isHumanPlayer() const override { return true; }
    bool HasLetGo() const override { return inDoHitBall; }
    void SetupInitialAimDirection(const NominationAimingParameters& parameters) override;
    void ControlCueDuringShot(CueAnimator& cueAnimator, const HitBallParams& hitParams, float time,
                              float standupiness) override;
    void OnAimingBallChanged(std::optional<int> previousIndex, std::optional<int> currentIndex) override;
    Vector3 GetSpin() const override;
    SpreadDefinition::SpreadSettings GetCueShear(float normDist, float dot) const override;
    const PoolCueProperties* GetUsedCueProperties() const override { return &cue(); }
    const PoolCueDefinition* GetUsedCue() const override { return cue().cue; }
    SpreadDefinition::SpreadSettings GetObjectShear(float normDist, float dot) const override;
    void Init(PoolMatch& poolMatch, int seat) override;
    void StartTurn(PoolBall& cueBall, const StartTurnParams& params) override;
    void OnOtherPlayerStartTurn(PoolBall& cueBall, const StartTurnParams& params) override;
    void SetCameraForStartMatch(bool isStarting) override { aimAngle = isStarting ? 270.0f : 90.0f; }
    void OnPlayerHitProgress(const PlayerHitProgressParams& progress) override;
    void OnTimeout() override;
    void OnGameTypeControllingCameraChange() override;
    void OnReset() override;
    void StopTurn() override;
    KoruPhysics::MotionParams GetNewMotion(float normPower, float angle) const override;
    AngleSpinResult GetAngleSpinResult() const override;
    void PlaceCueBall(Vector3 desiredPosition) override;
    void ChangeCue(const PoolCueDefinition& newCue) override;

protected:
    Ref<PoolPlayerController> controller; // none once the power is let go
    virtual void HoldCue();               // in the hands of who looks around
    void OnFrame(float seconds) override;
    void OnDisabled() override { SetIdle(false); }
    void OnDestroyed() override;
    virtual PoolPlayerController* ControllerFor(const CameraDefinition& camera) const;

    std::unique_ptr<SelectInitialAimDirectionBase> aimDirectionSelect;

private:
    const PoolGameParams& game() const;
    PoolMatchUI& ui() const;
    float PulledPower() const;
    bool isControllingSpin() const;

    // PoolPlayerExtendedPos.cpp
    void HandOverCue(); // to all that aims and shows it
    void LetGoOfControls();
    size_t CameraIndex(int index) const { return static_cast<size_t>(index) % cameras.size(); }
    const CameraDefinition& CameraAt(int index) const { return cameras[CameraIndex(index)]; }
    void SetActiveCameraIndex(int index);
    void OnChangeCamera();
    void StopLookingAround();
    void EnterCamera(const CameraDefinition& camera);
    void ForceCamera(bool force);
    void OnConfigPathChanged() { myCue.reset(); }
    float SpectatorAim() const;
    void UpdateAimPos();
    int NominatedPocketForReport() const;
    void ChooseFrameRate(float seconds);
    void SetIdle(bool isIdle);

    // PersonTurn.cpp
    PoolBall& BallToStrike(PoolBall& cueBall, const StartTurnParams& params) const;
    bool canSetNumbersOnBalls() const;
    void ShowNumbersOnBalls();
    void ShowControls();
    void ShowHint(bool canMoveBall); // at the lower edge, until it is done
    void ShowHintLine();             // that, or how to walk around the table
    void TakeAim();
    void TakeView();
    void AskForPocket();
    void OnPocketChosen();
    void MarkBalls();

    // AimDisplay.cpp
    void DisplayTouchPositionSeparateClass();
    void RaiseCue();
    void DrawAim();
    void PreviewSpin(float seconds);
    void ShowCue();
    void ShowControlsForAim();
    ControllerType ShownControllerType() const;
    bool HasShear() const;

    // PersonStroke.cpp
    void OnStrengthDragComplete(float power);
    void HitBall(float normalizedPower);
    Routine DoHitBall(float normalizedPower, float totalAimAngle, Vector3 spin,
                      KoruPhysics::MotionParams newMotion);
    Routine SwingCue(TouchPositionParams& p, float fromPower, float toPower, float duration);
    void FinalHitBall(const KoruPhysics::MotionParams& newMotion, float normPower, float angle, Vector3 spin);
    void FinishShot();
    void GiveColoursBack() const;
    void ResetSpin();
    void EndStroke();

    std::unique_ptr<CueAimingBase> aimingBase;
    std::shared_ptr<PoolCueProperties> cueOverride;
    mutable std::optional<PoolCueProperties> myCue;

    // Who has not chosen sees what the friend beside him chose. The next match begins with the last choice.
    bool PlaysFromAbove() const;
    bool IsAboveForCall() const; // of a pocket, and not by his own choice
    std::optional<bool> wantsTopView;
    static inline PerGame<bool> lastWantsTopView;
    int activeCameraIndex_ = 0;
    bool myTurn = false;                              // until the other player's begins
    float turnTime = 0, timeSinceLastInteraction = 0; // seconds
    bool isIdle = false;                              // fewer pictures are drawn
    std::string hint;
    bool isWalking = false;
    Vector3 chosenSpin, shownSpin; // the person's, and what the table leaves of it
    float spinRise = 0;            // that a finger adds to the height at which the table holds the mark
    RoutineHandle stroke;
    Subscription cataloguesChange;
};
