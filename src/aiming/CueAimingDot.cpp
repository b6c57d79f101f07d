#include "aiming/CenterDot.h"
#include "aiming/CueAimingSchemes.h"
#include "aiming/UICue.h"
#include "base/Vector3Ex.h"
#include "engine/render/Camera.h"
#include "engine/widgets/InterfaceRoot.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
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
    const Camera* camera = ui().perspectiveCamera.Get();
    if (!dot || !camera) return;
    const float ballY = player->match->starter->selectedTableConfig->ballY();
    const Vector3 onScreen = camera->WorldToScreen(Vector3Ex::OnGround(sight.ghost, ballY));
    const Vector3 place = InterfaceRoot::Current()->ScreenToWorld({onScreen.x, onScreen.y});
    const SceneObject* parent = dot->Owner().Parent();
    const Vector3 local = parent ? parent->transform.PointToLocal(place) : place;
    dot->GetTransform().SetLocalPosition({local.x, local.y, 0});
    dot->Owner().SetActive(!p.isControllingLookSpin);
    dot->SetColor(sight.ball && !IsLegal(sight, p) ? Color{1, 0, 0} : Color{});
}
