#pragma once

#include "ui/navigation/UILayer.h"

class ChestSkeletonAnimator;
struct Loot;

// What screens share that open a box on the table: its chest, and a player who need not wait for it.
class ChestLayer : public UILayer {
public:
    float fastTimeScale = 10; // the game's speed while the player hastens a motion
    FIELDS(ChestLayer, UILayer, fastTimeScale)

protected:
    // The empty table with the box on it. There is no chest where there is no table.
    void ShowChest(const Loot& loot);
    ChestSkeletonAnimator* Chest() const;

    // A touch hastens what moves.
    void BeginMotion();
    void EndMotion();
    bool HastenMotion(); // false when nothing moves

    // Out of the chest to where the card is read.
    Routine DoCardRise(Ref<SceneObject> card, Vector3 place);
    void OnDisabled() override;

private:
    bool isMoving = false;
};
