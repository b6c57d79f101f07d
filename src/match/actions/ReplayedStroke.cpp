#include "match/actions/ReplayedStroke.h"

#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"

void ReplayedStroke::Begin(const PoolMatch& match, int seat, const HitBallParams& hit) {
    End();
    const PoolPlayerBase& player = *match.GetPlayer(seat);
    cue = player.isHumanPlayer() ? match.ui->cueAnimator : match.ui->cueAnimator1;
    if (!cue) return;
    cue->Owner().SetActive(true);
    stroke.p.durationUp = 0.75f;
    stroke.Init(*cue, *match.starter, player.GetUsedCue(), hit);
}

void ReplayedStroke::End() {
    if (cue) cue->Owner().SetActive(false);
    cue = nullptr;
    stroke.state = {};
}

void ReplayedStroke::ShowAt(float time) {
    if (!cue) return;
    stroke.SetTransformsToTime(time);
    cue->Owner().SetActive(time < totalSeconds());
}

void ReplayedStroke::Stand(const Place& from, float time, float away) {
    if (!cue) return;
    cue->Owner().SetActive(true);
    cue->SetShadows(1, nullptr);
    stroke.AnimateFromPos(time, from.angle, from.ball, away);
}
