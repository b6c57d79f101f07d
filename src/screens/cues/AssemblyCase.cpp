#include "screens/cues/AssemblyCase.h"

#include "cues/PoolCueDefinition.h"
#include "engine/render/BuiltMesh.h"
#include "engine/render/Texture.h"
#include "ui/widgets/MeshCutter.h"
#include "ui/widgets/UITexture.h"

#include <algorithm>
#include <cmath>
#include <numeric>

DESCRIBED(AssemblyCase)

namespace {

// The large picture of a cue, 1 long, from its butt to where it ends.
std::shared_ptr<Mesh> CuePicture() {
    constexpr float half = 0.5f, halfHeight = half * 132 / 1760;
    auto mesh = std::make_shared<Mesh>();
    mesh->vertices = {
        {-half, -halfHeight, 0}, {-half, halfHeight, 0}, {half, halfHeight, 0}, {half, -halfHeight, 0}};
    mesh->uv = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    mesh->triangles = {0, 1, 2, 0, 2, 3};
    return mesh;
}
const BuiltMesh cuePicture("CuePicture", &CuePicture);

} // namespace

void AssemblyCase::Show(const PoolCueDefinition& cue) {
    texture = Texture::Load("textures/cues/" + cue.spriteName + "-large.png", {.mipmaps = true});
    numPieces = cue.minCards();
    ownedPieces.resize(static_cast<size_t>(std::max(0, numPieces - cue.cardsLeftToOwn())));
    std::iota(ownedPieces.begin(), ownedPieces.end(), 0);
    Layout();
}

bool AssemblyCase::IsOwned(int index) const {
    return std::ranges::any_of(pieceIslands, [index](const PieceIsland& island) {
        return index >= island.startPieceIndex && index <= island.endIndex();
    });
}

void AssemblyCase::Layout() {
    std::ranges::sort(ownedPieces);
    pieceIslands.clear();
    for (const int piece : ownedPieces)
        if (!pieceIslands.empty() && piece == pieceIslands.back().endIndex() + 1)
            pieceIslands.back().count++;
        else
            pieceIslands.push_back({piece, 1});
    for (UIElementPool* pool : {&emptyPlacePool, &shadowPool, &cuePool})
        pool->ClearPool(true);
    for (int piece = 0; piece < numPieces; piece++)
        if (!IsOwned(piece))
            if (auto* place = emptyPlacePool.NextElement<Widget>()) Place(*place, piece, 1);
    for (const PieceIsland& island : pieceIslands)
        ShowPiece(island);
}

void AssemblyCase::ShowPiece(const PieceIsland& island) {
    if (auto* shadow = shadowPool.NextElement<Widget>()) Place(*shadow, island.startPieceIndex, island.count);
    auto* piece = cuePool.NextElement<UIMesh>();
    auto* cutter = piece && piece->meshCutter ? piece->meshCutter->Get<MeshCutter>() : nullptr;
    if (!cutter) return;
    const auto all = static_cast<float>(numPieces);
    cutter->CreateNewMesh(static_cast<float>(island.startPieceIndex) / all,
                          static_cast<float>(island.endIndex() + 1) / all, cutter->axis, false, 0);
    piece->texture = texture;
    piece->scale = static_cast<float>(container->Width());
    piece->MarkAsChanged();
}

// Over so many pieces.
void AssemblyCase::Place(Widget& widget, int from, int count) const {
    const auto step = static_cast<float>(container->Width()) / static_cast<float>(numPieces);
    const float width = step * static_cast<float>(count);
    widget.SetWidth(static_cast<int>(std::lround(width)));
    Vector3 place = widget.GetTransform().LocalPosition();
    place.x = step * static_cast<float>(from) + (width - static_cast<float>(container->Width())) / 2;
    widget.GetTransform().SetLocalPosition(place);
}
