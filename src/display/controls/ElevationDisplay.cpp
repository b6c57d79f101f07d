#include "display/controls/ElevationDisplay.h"

#include "aiming/UICue.h"
#include "engine/core/Scene.h"
#include "play/PoolMatchUI.h"
#include "ui/tools/UITools.h"

DESCRIBED(ElevationDisplay)

void ElevationDisplay::OnLateFrame(float) {
    if (!ui) ui = GetScene().Find<PoolMatchUI>();
    const float angle = ui && ui->cue ? ui->cue->angleDeg : 0;
    UITools::SetActive(container, angle > flat);
    if (angle > flat) UITools::ChangeText(label, std::to_string(MathEx::RoundToInt(angle)) + "°");
}
