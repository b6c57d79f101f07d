#include "table/effects/TileScroller.h"

#include "engine/render/MeshRenderer.h"

DESCRIBED(TileScroller)

void TileScroller::OnFrame(float seconds) {
    auto* renderer = Get<MeshRenderer>();
    if (!renderer || renderer->MaterialCount() == 0) return;
    // Pictures repeat: only the part beyond a whole one counts, and stays exact for as long as it runs.
    offset = {Repeat(offset.x + scrollSpeedX * seconds, 1), Repeat(offset.y + scrollSpeedY * seconds, 1)};
    Material* material = renderer->GetMaterial(Clamp(materialIndex, 0, renderer->MaterialCount() - 1));
    if (material) material->SetTextureOffset(shaderTextureName, offset);
}
