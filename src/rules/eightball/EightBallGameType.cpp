/*
 * Plays eight-ball on LiveGameType and chooses by gameCamera how a shot is shown. With TV the
 * strike, its contacts and its frames go to LiveGameType, which writes the shot down while the
 * balls roll. With another camera the shot goes to TurnGameType, and contacts and rolling frames
 * are ignored here. Between shots the turn clock of LiveGameType runs for either kind.
 */
#include "rules/eightball/EightBallGameType.h"

#include "play/MatchDisplay.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/shots/ShownShot.h"
#include "rules/eightball/PoolRack.h"
#include "rules/framework/MatchBalls.h"
#include "rules/framework/MatchStart.h"
#include "rules/framework/NextTurn.h"
#include "rules/framework/TurnMoment.h"
#include "table/PoolBall.h"

#include <algorithm>

DESCRIBED(EightBallGameType)

void EightBallGameType::LayBalls() {
    MatchBalls::PlaceCueBall(*match, MatchBalls::SpotOf(*match, PoolBallType::BrownBall));
    PoolRack::CreateBalls(*match);
}

void EightBallGameType::SetUpDisplay() { MatchStart::SetUpPoolBoard(*match); }

MatchDisplay::ScoreBoard& EightBallGameType::Board() const { return *match->ui->poolScoreBoard; }

void EightBallGameType::ShowActivePlayer() const {
    match->ui->poolScoreBoard->SetActivePlayer(activePlayerTag());
    match->ui->seats->SetActivePlayer(activePlayerTag());
}

bool EightBallGameType::IsOn(const PoolBall& ball) const {
    PoolBalls available;
    match->gameType->FillAvailableBalls(available);
    // Balls are compared by identity and not by type. LiveGameType asks this when a ball comes
    // back out of the jaws.
    return std::ranges::any_of(available, [&](const Ref<PoolBall>& each) { return each == &ball; });
}

void EightBallGameType::Break(const StartTurnParams& turn) {
    // The turn comes in const, so the bounds are replaced in a copy and the rest of it goes on as
    // given.
    StartTurnParams fromKitchen = turn;
    fromKitchen.bounds = {.boundsType = PositionBoundsType::RestrictInBulk};
    match->ui->moments->Tell(*match, {.kind = MatchDisplay::Moment::Kind::Break, .seat = activePlayerTag()});
    BeginTurn(fromKitchen);
}

// -- The shot

void EightBallGameType::ShowShot(const ShownShot& shot) {
    if (gameCamera == CameraType::TV) return LiveGameType::ShowShot(shot);
    ShownShot seen = shot;
    seen.camera = gameCamera;
    TurnGameType::ShowShot(seen);
}

void EightBallGameType::OnCollision(KoruPhysics::Collision& collision) {
    if (gameCamera == CameraType::TV) LiveGameType::OnCollision(collision);
}

void EightBallGameType::OnFrame(float seconds) {
    // While balls move, LiveGameType would judge the shot as soon as they rest, which belongs to
    // live shots alone. At rest the same call runs the clock, so it must get through for other
    // cameras too.
    if (gameCamera == CameraType::TV || !currentHit->isMoving) LiveGameType::OnFrame(seconds);
}

void EightBallGameType::ShowVerdict(const Verdict& verdict) {
    if (verdict.isGroupGiven) match->ui->poolScoreBoard->SetBallsType(currentHit->playerIndexThatHasStripes);
}

void EightBallGameType::GoOn(PoolPlayerBase& striker, const Verdict& verdict) {
    // A frame that goes on takes the base's path. One that has ended is finished at once, except
    // with FirstPerson, where the last shot is replayed first.
    if (!verdict.end) return GoOnAfterReplay(striker, verdict);
    if (gameCamera != CameraType::FirstPerson) return LiveGameType::GoOn(striker, verdict);
    match->ReplayLastShot(*actionManager, currentHit->CloneShot(),
                          {[self = Ref<EightBallGameType>(this), last = Ref(&striker), verdict] {
                              // The replay may outlast this call, so the verdict is captured by
                              // value, and the end is skipped if the game has gone or the match is
                              // already done.
                              if (self && !self->match->gameDone) self->LiveGameType::GoOn(*last, verdict);
                          }});
}

void EightBallGameType::Announce(const NextTurn& next) {
    match->ui->moments->Tell(*match, TurnMoment::Of(*this, next));
    BeginTurn(currentHit->startTurnParams);
}
