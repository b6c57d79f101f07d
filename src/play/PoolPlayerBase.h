#pragma once

#include "cues/SpreadDefinition.h"
#include "engine/core/Component.h"
#include "physics/Motion.h"
#include "play/BallPocketState.h"
#include "play/shots/HitBallParams.h"
#include "play/turns/StartTurnParams.h"

class CueAimingBase;
class CueAnimator;
class PoolCueDefinition;
class PoolCueProperties;
class PoolMatch;
class PoolPlayerController;
struct NominationAimingParameters;

namespace KoruPhysics {
class PhysicsWorld;
}

// One seat at the table: a person, the computer, or somebody far away. The match tells it whose turn it is;
// the seat answers with one strike. This base sits there and does nothing.
class PoolPlayerBase : public Component {
public:
    using HitBallParams = ::HitBallParams;
    using AngleSpinResult = ::AngleSpinResult;
    using PlayerHitProgressParams = ::PlayerHitProgressParams;
    using CueBallRepositionBounds = ::CueBallRepositionBounds;
    using PositionBoundsType = ::PositionBoundsType;

    Ref<PoolMatch> match;
    int playerTag = 0;      // 0 or 1
    bool isPlaying = false; // its turn, and it has not struck yet
    StartTurnParams turnParams;
    bool canMoveCueBall = false;

    PoolBallType typeToPot = PoolBallType::Stripes; // its group, once it has one
    bool hasChosenColor = false;
    PoolBalls pottedBalls;
    PoolBalls availableBalls;     // to hit first now
    PoolBalls nextAvailableBalls; // and after that
    std::vector<const TablePocket*> nominatedPockets;
    int totalMiss = 0;
    int freePyramidPoints = 0;

    float aimAngle = 0; // degrees: 0 is +z, 90 is -x
    float desiredAimAngle = 0;
    AngleSpinResult lastAngleSpinResult;
    HitBallParams lastHitBallParams;
    float minHeight = 0, minDistance = 0; // the flattest cue: so high, so far behind the ball
    SpreadDefinition spreadDef;
    FloatRange lengthRange; // of a computer seat's aim line
    float maxObjectBallLineLength = 0.3f, maxCueBallLineLength = 0.3f;

    // What judges how hard a shot is, when it looks for one itself.
    enum class DifficultyType { Legacy, HumanRatingANN };
    friend ENUM_NAMES(DifficultyType, Legacy, HumanRatingANN);
    DifficultyType difficultyTypeForSwitchableCueAiming = DifficultyType::Legacy;
    std::string DifficultyANNTagSide = "UsersRatingZuvo"; // names of networks, by pocket
    std::string DifficultyANNTagMiddle = "SidePocketZuvo";

    FIELDS(PoolPlayerBase, Component, minHeight, minDistance, difficultyTypeForSwitchableCueAiming)

    // The ball that it strikes: the match's cue ball unless another was set.
    PoolBall* aimingBall() const;
    void SetAimingBall(PoolBall* ball);
    bool ifNeedAssignAimingBall() const { return !ownAimingBall; }
    PoolBall* SelectAimingBall() const;

    // The one way out of every strike, once, when the ball already has its motion.
    void MatchHitBall(const HitBallParams& hit);

    KoruPhysics::PhysicsWorld* world() const;

    virtual void SetBallMarkersActive(bool active); // over the balls that may be hit
    virtual CueAimingBase* usedAimingBase() const { return nullptr; }
    virtual bool canShowFXOnBalls() const { return true; }
    virtual PoolPlayerController* usedPlayerController() const { return nullptr; }
    virtual bool isHumanPlayer() const { return false; }
    virtual bool isRemotePlayer() const { return false; }
    virtual bool HasLetGo() const { return false; } // the cue is on its way to the ball
    virtual bool IsTopViewForGameType() const {
        return false;
    } // it looks down on the table, and wants to go on
    virtual void SetupInitialAimDirection(const NominationAimingParameters& parameters) {}
    virtual void ControlCueDuringShot(CueAnimator& cueAnimator, const HitBallParams& hitParams, float time,
                                      float standupiness) {}
    virtual void OnAimingBallChanged(std::optional<int> previousIndex, std::optional<int> currentIndex) {}
    virtual Vector3 GetSpin() const { return {}; }
    virtual SpreadDefinition::SpreadSettings GetCueShear(float normDist, float dot) const;
    virtual const PoolCueProperties* GetUsedCueProperties() const { return nullptr; }
    virtual const PoolCueDefinition* GetUsedCue() const { return nullptr; }
    virtual SpreadDefinition::SpreadSettings GetObjectShear(float normDist, float dot) const;
    virtual void Init(PoolMatch& poolMatch, int seat);
    void ResetPlay() { hasChosenColor = false; }
    void OnChosePutBallType(PoolBallType type); // the rules have given it a group
    virtual void StartTurn(PoolBall& cueBall, const StartTurnParams& params) {}
    virtual void ShowNomination() {}
    virtual void ShowNominationAndSelect(PocketDefinition& pocket) {}
    virtual void HideNomination() {}
    virtual void OnOtherPlayerStartTurn(PoolBall& cueBall, const StartTurnParams& params) {}
    virtual void SetCameraForStartMatch(bool isStarting) {}
    virtual void OnPlayerHitProgress(const PlayerHitProgressParams& progress) {} // every frame of a shot
    virtual float GetMaxLineLength() const { return 10000; }
    virtual void OnTimeout() {}
    virtual void OnGameTypeControllingCameraChange() {}
    virtual void OnReset() {}
    virtual void StopTurn() {} // without a strike
    virtual KoruPhysics::MotionParams GetNewMotion(float normPower) const {
        return GetNewMotion(normPower, aimAngle);
    }
    virtual KoruPhysics::MotionParams GetNewMotion(float normPower, float angle) const { return {}; }
    virtual AngleSpinResult GetAngleSpinResult() const { return {}; }
    virtual bool isControllingCamera() const { return false; }
    virtual void PlaceCueBall(Vector3 desiredPosition) {}
    virtual void RewindVisualState() {}
    virtual void ChangeCue(const PoolCueDefinition& cue) {}

private:
    Ref<PoolBall> ownAimingBall;
};
