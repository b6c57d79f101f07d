#pragma once

#include "aiming/PoolPlayerController.h"
#include "aiming/TurnFlight.h"
#include "cameras/aiming/SwipeOnTableSettings.h"
#include "engine/core/Curve.h"
#include "play/shots/HitBallParams.h"
#include "ui/widgets/InputControl.h"

#include <memory>

class TopViewCameraRender;

// The main way to play. A finger moved sideways turns the aim, and the camera with it; moved up and down it
// raises and lowers the camera, from close behind the cue to high over the table. While the look control is
// on, the same finger looks around. It flies to the ball when the turn begins, watches the shot and then the
// other player.
class PoolPlayerControllerSwipeOnTablePosition : public PoolPlayerController {
public:
    enum class Mode {
        NotInitialized,
        Play,
        Spectate,             // along the table
        SwitchPlayToSpectate, // the player's own shot runs
        SwitchSpectateToPlay,
        OffTable, // out of time: the camera drifts up
        NominatingPocket
    };

    // One finger, since it went down.
    struct TouchParams {
        bool isMouseDown = false;
        int touchId = 0;
        Vector3 prevTouchPositionScreen;
        float totalYOffset = 0;    // what it did to the height
        float totalAngleDelta = 0; // and to the aim
        float totalMoveSpeed = 0;  // smoothed, pixels a second
        Vector2 lately;            // where it has gone, the last steps counting most
        float time = 0;

        bool isTap() const { return time < 0.2f && totalAngleDelta < 1 && totalYOffset < 0.01f; }
    };

    // Where the camera shall be.
    struct PosRotParams {
        Vector3 pos, viewPos;
        Vector3 cameraOffset;
        float fov = 0;
        float cueOffset = 0;
        float viewMoveSpeed = 0; // 1 when it looks at where the cue ball will meet something
    };

    // How far a finger turns the aim: parts of a full turn for each width of the screen, by how fast it
    // moves.
    FloatRange angleSpeedRange;            // while the aim is on a ball that may be hit
    FloatRange nonTouchingAngleSpeedRange; // otherwise, and while looking around
    FloatRange fingerSpeedRange;           // pixels a second, from the slowest to the fastest
    float oldMoveSpeedInfluence = 0.75f;

    // The height: -1 lowest behind the cue, 0 aiming, 1 raised, 2 over the table, 3 on top.
    float yOffsetSpeed = 3; // for each height of the screen
    float yOffsetPullDownRangeMax = 2;
    float yOffsetAlovedRangeMax = 2, yOffsetAlovedRangeMaxSpectate = 2;
    bool canAllowPullDownFromXChange = true;
    bool sinksWhileTurning = true; // below the standard height, where turning makes room behind the ball
    float topYOffset = 0.8f;       // from here on it is a view from above
    float minYoffsetToShowAvailableBalls = 1.86f;

    // After the finger is lifted the height drifts on. The aim would too, were it not for its friction.
    bool inertiaAim = true;
    float yOffsetAimFriction = 0.05f;
    float xOffsetAimFriction = 10, xOffsetAimFriction2 = 10;

    bool alwaysAllowFastSwitch = false; // a camera that faces away jumps
    float collisionBallChangeSpeed = 5;
    TurnFlight::Settings flight;

    // A small picture from above, on the screen while the camera is raised; it comes over these heights.
    bool showTopViewOnTopRange = false;
    FloatRange yOffsetRangeForTopViewCamera, alphaRangeForTopViewCamera;
    Vector3Range scaleRangeForTopViewCamera;

    FIELDS(PoolPlayerControllerSwipeOnTablePosition, PoolPlayerController, angleSpeedRange,
           nonTouchingAngleSpeedRange, fingerSpeedRange, oldMoveSpeedInfluence, yOffsetSpeed,
           yOffsetPullDownRangeMax, yOffsetAlovedRangeMax, yOffsetAlovedRangeMaxSpectate,
           canAllowPullDownFromXChange, sinksWhileTurning, topYOffset, minYoffsetToShowAvailableBalls,
           inertiaAim, yOffsetAimFriction, xOffsetAimFriction, xOffsetAimFriction2, alwaysAllowFastSwitch,
           collisionBallChangeSpeed, flight, showTopViewOnTopRange, yOffsetRangeForTopViewCamera,
           alphaRangeForTopViewCamera, scaleRangeForTopViewCamera)

    // What whoever shows somebody else's view writes.
    float yOffset = 0;
    float lookCameraAngle = 0, lookCameraYOffset = 0;
    bool overrideLookSpin = false, overridenLookSpin = false;
    bool forceLookSpin = false;
    Vector3 forcedLookSpin;
    bool disableDirectControl = false; // no finger reaches it
    bool dissableYOffsetReturn = false;
    float cueStandUp = 0, desiredCueStandup = 0; // of the cue that is shown: 0 aiming, 1 upright

    void StopMoveInAnimation() override;
    void FinishMoveInAnimation(); // whoever is in a hurry goes on from the aim that it leads to
    bool isInMoveInAnimation() const override { return moveInEnumerator != nullptr; }
    bool isInTopView() const override { return yOffset >= topYOffset; }
    float restingHeight() const; // that a turn begins with, and to which a lower view comes up
    bool canAim() const override { return mode_ == Mode::Play || mode_ == Mode::NominatingPocket; }
    bool showAvailableBalls() const override {
        return mode_ == Mode::Play && yOffset >= minYoffsetToShowAvailableBalls;
    }
    bool isMoving() const override { return touch.isMouseDown; }
    bool isMovingHorizontal() const override { return isMoving() && touch.totalAngleDelta > 0; }
    bool isMovingVertical() const override { return isMoving() && touch.totalYOffset > 0; }
    void SetYOffset(float height) override;
    bool isControllingLookSpin() const override;

    void StartTurnWithControl(PoolPlayerBase& newPlayer, const CameraDefinition& view, bool instant) override;
    void EnterControl(PoolPlayerBase& newPlayer, const CameraDefinition& view, bool instant) override;
    void StartTurn() override;
    void UpdateControls() override { UpdateControlsInternal(true); }
    void UpdateControlsInternal(bool updateAim);
    void UpdateCamera() override;
    void HidePictureFromAbove(); // when another controller takes over
    void CueBallPositionChanged(Vector3 newPosition) override;

    Mode mode() const { return mode_; }
    void SetModeToPlay();
    void SetModeToSpectate();
    void SetModeToNominatingPocket(bool interruptAnimation);
    void SwitchToOffTable() { mode_ = Mode::OffTable; }
    void SwitchFromPlayToSpectate(const PlayerHitProgressParams& progress); // every frame of the own shot

    void ChangeAngle(float angleDelta) { ChangePlayerAngle(aimAngle() - angleDelta); }
    void ChangePlayerAngle(float newPlayerAngle);
    void ChangeCameraAngle(float newCameraAimAngle);
    // The camera keeps its distance to the ball, whichever way the rails run.
    void SetPlayerAimAnglePreserveDistance(float newPlayerAimAngle);

    Vector3 lookSpinOffset() const;
    InputControl::InputControlData& inputControl();

    // Where the camera shall be in this frame.
    void SetCameraPosition(bool forceInstant);
    PosRotParams GetPosRotForSetCameraPosition() { return TargetForView(true); }
    PosRotParams GetFullParams();
    const SwipeOnTableSettings& GetSwipeOnTableSettings() const;
    Vector3 GetCameraDisplace(float y2Offset, const SwipeOnTableSettings& s) const;
    float GetY2Offset(float height) const;
    float distance() const; // of the camera behind the rail

private:
    friend class TurnFlight;
    friend class StraightFlight;
    friend class SphericalFlight;

    // AimTouches.cpp
    void AdjustAim();
    void StartTouches(const InputControl::InputControlData& input);
    void EndTouch();
    void SelectTouchedBall(Vector3 pointOnTable);
    void Drag(Vector2 movement);
    void DragSideways(float movement);
    void DragUp(float movement);
    float HeightOf(float movement) const; // in levels
    void Settle();
    void SettleHeight(float seconds);
    void TurnOn(float seconds);

    // PoolPlayerControllerSwipeOnTablePosition.cpp
    void TakeView(PoolPlayerBase& newPlayer, const CameraDefinition& view);
    Vector3 ballPosition() const; // of the struck ball
    BallTable::CollisionPoint FindEdge(Vector3 origin, float angle, float extra, float corner = 0.25f) const;
    void MoveAttention(float fraction); // to the struck ball
    PosRotParams TargetForView(bool forFlight);
    std::optional<float> WatchingHeading(const PosRotParams& target) const;
    void Place(const PosRotParams& target, float fraction);
    void ShowPictureFromAbove();

    // AimingCamera.cpp
    struct FarView; // two settings and how far between them
    PosRotParams DesiredParams(float y2Offset, const SwipeOnTableSettings& s);
    PosRotParams DesiredParamsWatch(float y2Offset, const SwipeOnTableSettings& s);
    PosRotParams DesiredParamsLook(const SwipeOnTableSettings& s);
    PosRotParams DesiredParamsFar(const FarView& view);
    PosRotParams DesiredParamsClose2(float level, const SwipeOnTableSettings& s,
                                     const SwipeOnTableSettings::HumanCameraSettings& cs);
    PosRotParams DesiredParamsShot(const SwipeOnTableSettings& s);
    float AimLineLength() const;
    float HeadingOfHitBall(float maxAngleChange) const;
    float RiseWithCue(float behind, const SwipeOnTableSettings::HumanCameraSettings& cs) const;
    bool MustShowBaulk() const;
    float LowestView(Vector3 eye, Vector3 forward, float fov) const;
    void UpdateObjectCollision();
    Vector3 GetActiveBallPosition() const;
    float normalizedPower();
    float normalizedVisualPower();
    bool isPower() const;

    Mode mode_ = Mode::NotInitialized;
    bool initialized = false;
    TouchParams touch, secondTouch;
    float yOffsetAimSpeed = 0, xOffsetAimSpeed = 0; // levels and degrees a second
    bool canPullDownCamera = false;
    Ref<TopViewCameraRender> pictureFromAbove;

    struct AimHit { // the first thing that the aim meets
        bool isColliding = false, isBall = false;
        Vector3 ghost, point; // of the cue ball there, and where they touch
    };
    AimHit aimHit;
    Vector3 ghostPosition; // follows that of the aim
    Vector3 activeBallPosition;
    float lastPower = 0;
    PlayerHitProgressParams lastParams;

    bool inMoveInAnimation = false;
    Mode modeAfterComplete = Mode::Play;
    std::unique_ptr<TurnFlight> moveInEnumerator;
    InputControl::InputControlData fakeData; // for when no finger shall reach it
};
