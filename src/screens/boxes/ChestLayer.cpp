/*
 * Shows the chest on an empty table, lets a motion be hastened through the game clock's scale, and
 * moves a card out of the chest to its place. BeginMotion and EndMotion bracket a motion, and
 * HastenMotion changes the speed just between them. The clock outlives the layer, so EndMotion and
 * OnDisabled set its scale back to 1.
 */
#include "screens/boxes/ChestLayer.h"

#include "boxes/Loot.h"
#include "cues/ChestSkeletonAnimator.h"
#include "engine/core/Easing.h"
#include "engine/core/GameClock.h"
#include "table/MenuSceneController.h"

DESCRIBED(ChestLayer)

ChestSkeletonAnimator* ChestLayer::Chest() const { return ChestSkeletonAnimator::instance(); }

void ChestLayer::ShowChest(const Loot& loot) {
    MenuSceneController::ShowEmptyTable(MenuCameraPosition::OpenCardScreen);
    ChestSkeletonAnimator* chest = Chest();
    if (!chest) return;
    chest->SetLootTypeBox(loot.box ? loot.box->type : LootBoxType::Box3);
    chest->mainContainer->SetActive(true);
}

void ChestLayer::OnDisabled() {
    EndMotion();
    if (ChestSkeletonAnimator* chest = Chest(); chest && chest->mainContainer)
        chest->mainContainer->SetActive(false);
}

void ChestLayer::BeginMotion() {
    EndMotion();
    isMoving = true;
}

void ChestLayer::EndMotion() {
    isMoving = false;
    GameClock::Current().SetScale(1);
}

bool ChestLayer::HastenMotion() {
    if (isMoving) GameClock::Current().SetScale(fastTimeScale);
    return isMoving;
}

Routine ChestLayer::DoCardRise(Ref<SceneObject> card, Vector3 place) {
    constexpr float duration = 0.45f;
    constexpr Vector3 mouth{0, -120, 0}, small{0.3f, 0.3f, 1};
    for (float time = 0; card; co_await NextFrame{}) {
        const float way = Ease(Easing::CubicOut, 0, 1, Clamp01(time / duration));
        card->transform.SetLocalPosition(Lerp(mouth, place, way));
        card->transform.SetLocalScale(Lerp(small, {1, 1, 1}, way));
        // Tested after the card is placed, so the last step has way at 1 and leaves it exactly at
        // place in full size.
        if (time >= duration) break;
        time += GameClock::Current().Delta();
    }
}
