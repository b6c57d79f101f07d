/*
 * Lays out a cue of eight pieces, five of them owned, and checks how neighbors are joined and
 * where gaps are marked.
 */
#include "screens/cues/AssemblyCase.h"
#include "engine/TestInterface.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "engine/render/MeshRenderer.h"
#include "ui/widgets/UITexture.h"

#include <gtest/gtest.h>

namespace {

TEST(AssemblyCase, PiecesLieTogetherAndTheOthersHaveTheirPlaces) {
    TestInterface game;
    auto& cue = *Copy(*SceneTemplates::Find("screens/cues/CuePieces"), &game.GetScene().Make("Panel"))
                     .Get<AssemblyCase>();
    cue.numPieces = 8;
    // Sorted these are 0 to 2 and 5 to 6, two islands. Pieces 3, 4 and 7 stay empty, which makes
    // three places.
    cue.ownedPieces = {6, 0, 2, 1, 5};
    cue.Layout();
    ASSERT_EQ(cue.Islands().size(), 2u);
    EXPECT_EQ(cue.Islands()[0].endIndex(), 2);
    EXPECT_EQ(cue.Islands()[1].startPieceIndex, 5);
    EXPECT_EQ(cue.emptyPlacePool.usedCount(), 3);
    EXPECT_EQ(cue.shadowPool.usedCount(), 2);
    ASSERT_EQ(cue.cuePool.usedCount(), 2);
    // Both start beyond the far end of the mesh, so the first vertex replaces them.
    float low = 1, high = -1;
    for (const Vector3 point :
         cue.cuePool.UsedObjects()[1]->Get<UIMesh>()->meshCutter->Get<MeshRenderer>()->mesh->vertices)
        low = std::min(low, point.x), high = std::max(high, point.x);
    EXPECT_NEAR(low, 5 / 8.0f - 0.5f, 1e-5f);
    EXPECT_NEAR(high, 7 / 8.0f - 0.5f, 1e-5f);
}

} // namespace
