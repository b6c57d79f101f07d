#pragma once

#include "economy/LootBoxType.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/data/Fields.h"

#include <memory>
#include <vector>

class Material;
class MeshRenderer;

// The chest on the table that every box is opened as: it wears the look of the box, arrives, opens, and
// pushes cards out. Its motions run on game time, so that whoever hastens that hastens them.
class ChestSkeletonAnimator : public Component {
public:
    struct ChestLook {
        LootBoxType lootBoxType = LootBoxType::Box1;
        std::shared_ptr<Material> wood, rim;
        int inlays = 0; // the rarer the box, the more
        FIELDS(ChestLook, NoBase, lootBoxType, wood, rim, inlays)
    };
    std::vector<ChestLook> chests;
    Ref<SceneObject> mainContainer, lid, closedLid, openLid; // the lid turns from one to the other
    std::vector<Ref<MeshRenderer>> woodParts;
    std::vector<Ref<SceneObject>> inlays, cards; // the next cards stand in the open chest
    FIELDS(ChestSkeletonAnimator, Component, chests, mainContainer, lid, closedLid, openLid, woodParts,
           inlays, cards)

    static ChestSkeletonAnimator* instance(); // the scene's; none where there is no table

    void SetLootTypeBox(LootBoxType boxType);
    void Rest(bool isOpen, int cardsLeft); // as it stands when nothing moves

    Routine DoArriveCaseAnimation();
    Routine DoOpenCaseAnimation();
    Routine DoCardExitBox();

private:
    void SetLid(float open); // 0 to 1, and a little beyond
};
