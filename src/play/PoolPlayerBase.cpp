/*
 * Gives a seat the behaviour its kinds share: which ball it strikes, how a strike reaches the
 * match, when ball markers show and how far the cue spreads. Init stores the match that the
 * aiming, marker and spread methods read, so it has to run before them.
 */
#include "play/PoolPlayerBase.h"

#include "play/GameRecord.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "table/BallMarkersOptimal.h"
#include "table/PoolBall.h"

#include <cmath>

DESCRIBED(PoolPlayerBase)

void PoolPlayerBase::Init(PoolMatch& poolMatch, int seat) {
    match = &poolMatch;
    playerTag = seat;
    hasChosenColor = false;
    isPlaying = false;
    lengthRange = {1, 1};
}

PoolBall* PoolPlayerBase::aimingBall() const {
    return ownAimingBall ? ownAimingBall.Get() : match->cueBall.Get();
}

void PoolPlayerBase::SetAimingBall(PoolBall* ball) {
    // The old index is read before the ref is overwritten, so the hook gets both. With no ball
    // set, it is looked up for null, not for the cue ball that aimingBall() falls back to.
    const std::optional<int> previous = match->getBallIndex(ownAimingBall.Get());
    ownAimingBall = ball;
    OnAimingBallChanged(previous, match->getBallIndex(ball));
}

PoolBall* PoolPlayerBase::SelectAimingBall() const {
    return match->cueBall && match->cueBall->inGame ? match->cueBall.Get() : match->GetFirstBallInGame();
}

void PoolPlayerBase::OnChosePutBallType(PoolBallType type) {
    // The first group stands; later calls change nothing until ResetPlay or Init clears the flag.
    if (hasChosenColor) return;
    typeToPot = type;
    hasChosenColor = true;
}

void PoolPlayerBase::MatchHitBall(const HitBallParams& hit) {
    // Stored before the match is told, so code that runs inside PlayerHit already reads this
    // strike.
    lastHitBallParams = hit;
    match->PlayerHit(*this, hit);
}

void PoolPlayerBase::SetBallMarkersActive(bool active) {
    BallMarkersOptimal* markers = match->ui ? match->ui->ballMarkers.Get() : nullptr;
    if (!markers) return;
    const bool isAnyBallOn =
        turnParams.isFirstBreak && GameRecord::Of(*match->starter->gameParams).on == GameRecord::On::OwnGroup;
    if (active && !isAnyBallOn)
        markers->ShowMarkers();
    else
        markers->HideMarkers();
}

KoruPhysics::PhysicsWorld* PoolPlayerBase::world() const { return match->world; }

SpreadDefinition::SpreadSettings PoolPlayerBase::GetCueShear(float normDist, float dot) const {
    if (!match->starter->gameParams->canUseShear || !spreadDef.useInBottomView)
        return SpreadDefinition::NoSpread();
    // Signs are dropped, so both sides spread alike: a dot of -0.8 or 0.8 passes 0.2, and 1 passes
    // 0.
    return spreadDef.GetCueSpread(std::fabs(normDist), 1 - std::fabs(dot), ControllerType::Swipe);
}

SpreadDefinition::SpreadSettings PoolPlayerBase::GetObjectShear(float normDist, float dot) const {
    if (!match->starter->gameParams->canUseShear || !spreadDef.useInBottomView)
        return SpreadDefinition::NoSpread();
    return spreadDef.GetObjectSpread(std::fabs(normDist), 1 - std::fabs(dot), ControllerType::Swipe);
}
