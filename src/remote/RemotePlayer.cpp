#include "remote/RemotePlayer.h"

#include "aiming/StrikeMotion.h"
#include "base/Vector3Ex.h"
#include "cues/PoolCueConfig.h"
#include "multiplayer/MIntro.h"
#include "play/PoolGameType.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "players/CueAnimator.h"
#include "players/OverPocketNominationManager.h"
#include "remote/MultiplayerMatch.h"
#include "table/BallMarkersOptimal.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <cmath>

DESCRIBED(RemotePlayer)

using Pockets = OverPocketNominationManager;

void RemotePlayer::Init(PoolMatch& poolMatch, int seat) {
    PoolPlayerBase::Init(poolMatch, seat);
    const auto& online = match->starter->gameParams->multiplayerParams;
    cueProperties.cue = PoolCueConfig::instance()->GetCueUsedForNameOrDefault(online.cueId);
    cueProperties.level = online.opponentIntro ? online.opponentIntro->cueLevel() : 0;
}

void RemotePlayer::OnAimPosUpdate(const MRemotePosInfoLook& aim) {
    if (isPlaying && !aim.isMyTurn) return; // he still watched
    heard = aim;
    if (isPlaying) match->gameType->SetRemainingTime(aim.turnMaxTime, aim.turnSpentTime);
    aimAngle = aim.aimAngle;
    Pockets* pockets = match->ui->overPocketNominationManager.Get();
    if (!pockets || !isPlaying || !turnParams.isNominationOfPocketNeeded) return;
    if (OverPocketNomination* chosen = pockets->NominationForIndex(aim.nominatedPocketIndex)) {
        pockets->selectedNomination = chosen;
        CallPockets(pockets->GetSelectedPockets(
            static_cast<Pockets::PocketNominationType>(turnParams.nominationType)));
    }
}

void RemotePlayer::StartTurn(PoolBall& cueBall, const StartTurnParams& params) {
    turnParams = params;
    canMoveCueBall = params.canMoveCueBall;
    isPlaying = true;
    heard.cueBallPos = shownPlace = cueBall.body().currentTransform.position;
    heard.power = shownPower = 0;
    if (params.adjustStartAim) aimAngle = shownAngle = AngleForAim(params.aimDirection);
    match->ui->SetCue2(GetUsedCue());
    match->gameType->FillAvailableBalls(availableBalls);
    if (BallMarkersOptimal* markers = match->ui->ballMarkers.Get())
        markers->ShowMarkers(availableBalls, {1, 1, 1, 1}, true);
    SetBallMarkersActive(true);
    nominatedPockets.clear();
    if (Pockets* pockets = match->ui->overPocketNominationManager.Get()) pockets->StartOpponentsTurn(params);
}

void RemotePlayer::CallPockets(const std::vector<const TablePocket*>& called) {
    if (called == nominatedPockets) return;
    nominatedPockets = called;
    Pockets* pockets = match->ui->overPocketNominationManager.Get();
    if (!pockets || !turnParams.isNominationOfPocketNeeded) return;
    Pockets::Nominations marks;
    for (const TablePocket* pocket : called)
        marks.push_back(pockets->NominationForPocket(*pocket));
    pockets->SetNominationTableUIActive(Pockets::NominationState::JustNominated, marks, false);
}

void RemotePlayer::StopTurn() {
    if (CueAnimator* cue = isPlaying ? match->ui->cueAnimator1.Get() : nullptr) cue->Owner().SetActive(false);
    isPlaying = false;
    canMoveCueBall = false;
}

void RemotePlayer::OnFrame(float seconds) {
    if (!isPlaying) return;
    // Messages are rare; between them the cue follows the last one.
    constexpr float speed = 4;
    const float part = std::min(1.0f, speed * seconds);
    shownAngle += std::remainder(aimAngle - shownAngle, 360.0f) * part;
    shownPower += (heard.power - shownPower) * part;
    shownPlace += (heard.cueBallPos - shownPlace) * part;
    static_cast<MultiplayerMatch&>(*match).PlayRemoteTurn();
}

void RemotePlayer::OnLateFrame(float) {
    if (isPlaying) ShowCue();
}

void RemotePlayer::ShowCue() const {
    CueAnimator* cue = match->ui->cueAnimator1.Get();
    if (!cue) return;
    const PoolStarter& starter = *match->starter;
    PoolBall& white = *aimingBall();
    const Vector3 place =
        Vector3Ex::OnGround(canMoveCueBall ? shownPlace : white.body().currentTransform.position,
                            starter.selectedTableConfig->ballY());
    if (canMoveCueBall)
        white.GetTransform().SetPosition(place); // only to the eye: it lies where his strike says
    const float raised = FindAngleSpin(*this, heard.spin, 17, shownAngle, place).angleDeg;
    cue->Owner().SetActive(true);
    cue->SetNormalTransform(CueAnimator::GetNormalPosition(
        starter, CueAnimator::DisplaceForPower(starter, shownPower), place, shownAngle, raised, heard.spin));
}

void RemotePlayer::ControlCueDuringShot(CueAnimator& cueAnimator, const HitBallParams& hitParams, float time,
                                        float) {
    PoseCueDuringShot(cueAnimator, *this, hitParams, time);
}
