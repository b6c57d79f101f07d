#pragma once

#include "cues/PoolCueProperties.h"
#include "engine/data/Fields.h"
#include "multiplayer/MRemotePosInfoLook.h"
#include "play/PoolPlayerBase.h"
#include "players/PlayerVisualState.h"

class CueAnimator;
class MultiplayerMatch;

// The seat of somebody far away. His cue is seen as he aims; his strikes come by the match.
class RemotePlayer : public PoolPlayerBase {
public:
    FIELDS(RemotePlayer, PoolPlayerBase)

    void OnAimPosUpdate(const MRemotePosInfoLook& aim);
    void CallPockets(const std::vector<const TablePocket*>& called); // marked until the next turn

    bool isRemotePlayer() const override { return true; }
    void Init(PoolMatch& poolMatch, int seat) override;
    void StartTurn(PoolBall& cueBall, const StartTurnParams& params) override;
    void StopTurn() override;
    void OnTimeout() override { StopTurn(); }
    void ControlCueDuringShot(CueAnimator& cueAnimator, const HitBallParams& hitParams, float time,
                              float standupiness) override;
    const PoolCueDefinition* GetUsedCue() const override { return cueProperties.cue; }
    const PoolCueProperties* GetUsedCueProperties() const override { return &cueProperties; }

protected:
    void OnFrame(float seconds) override;
    void OnLateFrame(float seconds) override;
    int LateStepOrder() const override { return 1; } // after the balls follow their bodies

private:
    void ShowCue() const;

    PoolCueProperties cueProperties{false}; // of the one that he has brought
    MRemotePosInfoLook heard;               // what he did last
    float shownAngle = 0, shownPower = 0;
    Vector3 shownPlace; // of the white in his hand
};
