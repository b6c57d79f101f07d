#include "display/controls/PowerNumber.h"

#include "aiming/UICueStrength.h"
#include "base/MathEx.h"
#include "ui/tools/UITools.h"

DESCRIBED(PowerNumber)

void PowerNumber::OnLateFrame(float) {
    const float power = strength->power();
    UITools::SetActive(tag, power > 0);
    if (!(power > 0)) return;
    UITools::ChangeText(number, std::max(1, MathEx::RoundToInt(100 * power)));
    UITools::ChangeStyle(style, power < hard ? "Text.Accent" : "Text.Warning");
    const Vector3 tip = cue->GetTransform().PointToWorld({0, cue->LocalRect().yMax(), 0});
    Transform& place = tag->GetTransform();
    place.SetPosition({place.Position().x, tip.y, place.Position().z});
}
