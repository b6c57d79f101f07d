#pragma once

#include "aiming/PoolPlayerControllerSwipeOnTablePosition.h"
#include "cues/PoolCueProperties.h"
#include "engine/data/Fields.h"
#include "multiplayer/MRemotePosInfoLook.h"
#include "play/PoolPlayerBase.h"
#include "players/PlayerVisualState.h"

class CueAimingBase;
class CueAnimator;
class MultiplayerMatch;
struct MRemotePosInfo;

// The seat of somebody far away. His cue, his aim and where he looks are seen while he plays; his strikes
// come by the match.
class RemotePlayer : public PoolPlayerBase {
public:
    RemotePlayer();
    ~RemotePlayer() override;

    Ref<PoolPlayerControllerSwipeOnTablePosition> playerCameraController; // goes where he looks
    CameraDefinition camera;
    float minTimeBeforeSwitchToHuman = 3; // seconds of his turn, until then the view stays
    float floatingDisplayScaleWhenPlaying = 1.4f;
    float visualStateChangeSpeed = 8; // parts of the way, a second
    FIELDS(RemotePlayer, PoolPlayerBase, playerCameraController, camera, minTimeBeforeSwitchToHuman,
           floatingDisplayScaleWhenPlaying, visualStateChangeSpeed)

    void OnAimPosUpdate(const MRemotePosInfoLook& aim);
    void OnAimPosUpdate(const MRemotePosInfo& aim); // of an older game
    void SetCue(const std::string& cueName);
    void CallPockets(const std::vector<const TablePocket*>& called); // marked until the next turn
    void ChangeView(); // between his and the one from above; it stays for the match

    const PlayerVisualState& Shown() const { return shown; }
    bool isRemotePlayer() const override { return true; }
    bool IsTopViewForGameType() const override;
    bool isControllingCamera() const override;
    void Init(PoolMatch& poolMatch, int seat) override;
    void StartTurn(PoolBall& cueBall, const StartTurnParams& params) override;
    void StopTurn() override;
    void OnTimeout() override { StopTurn(); }
    void ControlCueDuringShot(CueAnimator& cueAnimator, const HitBallParams& hitParams, float time,
                              float standupiness) override;
    CueAimingBase* usedAimingBase() const override { return aimingBase.get(); }
    const PoolCueDefinition* GetUsedCue() const override { return cueProperties.cue; }
    const PoolCueProperties* GetUsedCueProperties() const override { return &cueProperties; }

protected:
    void OnFrame(float seconds) override;
    void OnLateFrame(float seconds) override;
    int LateStepOrder() const override { return 1; } // after the balls follow their bodies

private:
    void TakeBallAt(Vector3 place); // to strike
    void MarkBalls();
    void Follow(float part);
    void ShowCue();
    void ShowAim(float raised);

    // RemotePlayerView.cpp
    void BeginView();
    void EndView();
    void ShowView();
    void TakeView();
    void ShowHisView();
    void ShowCard(Vector3 place) const;

    PoolCueProperties cueProperties{false}; // of the one that he has brought
    std::unique_ptr<CueAimingBase> aimingBase;
    MRemotePosInfoLook heard; // what he did last
    bool isHeard = false;     // in this turn
    PlayerVisualState shown;  // follows him
    float timePlaying = 0, timeInHisView = 0;
    bool usePlayerView = true, hasChosenView = false;
    bool hasView = false, isInHisView = false;
};
