#pragma once

#include "ai/HittableBall.h"
#include "ai/PlayerDefinition.h"
#include "ai/snooker/AimSettings.h"
#include "ai/snooker/ShotTrial.h"
#include "cues/PoolCueProperties.h"
#include "play/ComputerSeat.h"
#include "play/PoolPlayerBase.h"

class AimSight;

// The computer at snooker. It looks at the table and decides to pot, to play safe or to get out of a snooker;
// then it tries strikes on a table of its own, one a frame, and plays the best as well as it can.
class SnookerAIPlayer : public PoolPlayerBase, public ComputerSeat {
public:
    std::string aiPlayerDefinitionName; // among the PoolAIPlayers; else their first

    int maxSides = 3, maxSidesEscape = 3; // cushions that the cue ball may touch
    int maxLips = 0;                      // and jaws of pockets
    float safetySnooker = 3;              // what it is worth that the other player can hit no ball on,
    float safetyNotTouchable = 2.5f;      // or pot none
    float maxDistanceMult = 1.25f;        // and to leave the cue ball far away
    bool alwaysUseAimMiss = false;        // in place of misses by chance:
    float aimMiss = 0;                    // so many radii beside the pocket
    float aimChangeSpeed = 2;             // of the aim that it shows, per second
    float maxAngleDeg = 17;               // of the cue

    FIELDS(SnookerAIPlayer, PoolPlayerBase, aiPlayerDefinitionName, maxSides, maxSidesEscape, maxLips,
           safetySnooker, safetyNotTouchable, maxDistanceMult, alwaysUseAimMiss, aimMiss, aimChangeSpeed,
           maxAngleDeg)

    const PlayerDefinition& definition() const;
    const PoolCueDefinition& myCue() const;
    void SetPlayerDefinition(const std::string& name) override { aiPlayerDefinitionName = name; }
    const PoolCueDefinition* GetUsedCue() const override { return &myCue(); }
    const PoolCueProperties* GetUsedCueProperties() const override;

    void StartTurn(PoolBall& cueBall, const StartTurnParams& params) override;
    void OnOtherPlayerStartTurn(PoolBall&, const StartTurnParams&) override;
    void OnTimeout() override { FinishShot(); }
    void StopTurn() override { FinishShot(); }

    using PoolPlayerBase::GetNewMotion;
    KoruPhysics::MotionParams GetNewMotion(float normalizedPower, float angle, Vector3 spin) const;

protected:
    void OnFrame(float seconds) override;
    Routine DoHit(AimSettings strike, float delay); // aims, and strikes after so many seconds

private:
    Routine PlayTurn();
    void FinishShot();
    void PutCueAway();
    void PrepareToJudge();            // draws what it thinks of pots this time
    BestPoolBallResult LookAtTable(); // fills the balls on and those that it can hit
    bool ShouldReturn(float shotDifficulty) const;
    float GetScoreDifference() const;

    Routine DoExploreMoveCue();
    void PutCueBall(Vector3 place) const;

    // SnookerSearches.cpp
    Routine DoSearchForHit(BallPocketState pot);
    Routine DoSearchForSafety();
    Routine DoSearchForEscape();
    Routine Try(AimSettings strike, SymResult& result);
    float AngleToPot(const BallPocketState& pot, float aside) const;
    const SymResult* BestForNextPot() const;
    float SafetyScore(const SymResult& result) const;
    bool IsWithinSafetyLimits(const PoolBall* aimedAt);
    std::vector<float> EscapeAngles() const;

    HitBallParams CreateHit(const AimSettings& strike) const;

    // SnookerAimDisplay.cpp
    void DisplayInitialTouchPosition(const AimSettings& aim);
    void SetCuePosition(const AimSettings& aim);                  // on the screen
    void HoldCue(const AimSettings& aim, float drawnBack);        // so many metres
    bool ShowPath(const AimSight& sight, const AimSettings& aim); // whether the white's is drawn
    static float SecondsToAim(float shotDifficulty);              // never the same twice

    AimSettings currentSettings, desiredSettings; // shown now, and where that is going
    bool hasAim = false;                          // else nothing of it is seen
    bool inHit = false;                           // it has decided, and strikes soon
    float standup = 1;                            // 0 bent over the cue
    bool comesToTable = true;                     // the other player has just left it
    float secondsToThink = 0;                     // that have passed and were not used yet

    PotDifficulty difficulty;
    TableStateCheck tableStateCheck;
    mutable std::optional<PoolCueProperties> cue; // made when first asked for
    ShotTrial trial;
    std::vector<float> offsets; // where on a ball it looks for a way to hit it, in radii
    std::vector<HittableBall> hittableBalls;
    std::vector<SymResult> symResults; // strikes worth playing
};
