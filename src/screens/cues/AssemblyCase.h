#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "ui/widgets/UIElementPool.h"

#include <memory>

class PoolCueDefinition;
class Texture;
class Widget;

// A cue in pieces, side by side as they belong together: those that the player has, and empty places for the
// others.
class AssemblyCase : public Component {
public:
    Ref<Widget> container;                    // as wide as the whole cue
    UIElementPool emptyPlacePool, shadowPool; // widgets
    UIElementPool cuePool;                    // a UIMesh each, which shows what its MeshCutter cuts
    int numPieces = 1;
    std::vector<int> ownedPieces; // from 0
    FIELDS(AssemblyCase, Component, container, emptyPlacePool, shadowPool, cuePool, numPieces, ownedPieces)

    void Show(const PoolCueDefinition& cue); // each card that it takes is a piece
    void Layout();
    bool IsOwned(int index) const;

    struct PieceIsland { // pieces without a gap between them
        int startPieceIndex = 0, count = 0;
        int endIndex() const { return startPieceIndex + count - 1; }
    };
    const std::vector<PieceIsland>& Islands() const { return pieceIslands; }

private:
    void ShowPiece(const PieceIsland& island);
    void Place(Widget& widget, int from, int count) const;

    std::vector<PieceIsland> pieceIslands;
    std::shared_ptr<Texture> texture;
};
