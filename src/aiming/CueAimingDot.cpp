/*
 * Points the cue with its lines hidden and lays a dot over the ghost ball, red when the ball in
 * the way may not be hit.
 */
#include "aiming/CenterDot.h"
#include "aiming/CueAimingSchemes.h"
#include "aiming/UICue.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "ui/tools/UITools.h"

DESCRIBED(CenterDot)

void CenterDot::SetColor(Color color) { UITools::SetColor(dotSprite, color); }

void CueAimingDot::DisplayTouchPosition(const TouchPositionParams& p) {
    const AimSight sight(*player, aimAngle());
    if (!sight.isColliding()) return;
    PointCue(sight, p, sight.At(std::max(sight.distance, sight.radius)), p.power, aimAngle(), true);
    if (UICue* shown = cue()) {
        shown->HideLines();
        UITools::SetActive(shown->cue, true);
    }
    FinishCue(p);
    HidePath();
    DrawCueBack(p);

    CenterDot* dot = ui().centerDot.Get();
    if (!dot) return;
    PlaceOverGhost(dot->Owner(), sight);
    dot->Owner().SetActive(!p.isControllingLookSpin);
    // Legality is asked only when there is a ball; any other hit keeps the default colour.
    dot->SetColor(sight.ball && !IsLegal(sight, p) ? Color{1, 0, 0} : Color{});
}
