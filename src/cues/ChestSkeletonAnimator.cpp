/*
 * Dresses the chest for the box being opened and moves it by code. SetLootTypeBox and Rest take
 * effect at once, while the three Do routines go through Carry, which hands the progress to a
 * small function frame by frame. Rest and the motions pose the same objects, so a motion leaves
 * them as its last frame put them until Rest or another motion sets them again.
 */
#include "cues/ChestSkeletonAnimator.h"

#include "engine/core/Application.h"
#include "engine/core/Easing.h"
#include "engine/core/GameClock.h"
#include "engine/render/MeshRenderer.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>

DESCRIBED(ChestSkeletonAnimator)

namespace {

// Hands on how far a motion is, from 0 to 1.
Routine Carry(float duration, std::function<void(float)> show) {
    // Time grows before each call, so the last call gets exactly 1: with 0.6 seconds and frames of
    // 0.25 it shows about 0.42, 0.83 and then 1.
    for (float time = 0; time < duration; co_await NextFrame{}) {
        time += GameClock::Current().Delta();
        show(Clamp01(time / duration));
    }
}

} // namespace

ChestSkeletonAnimator* ChestSkeletonAnimator::instance() {
    return Application::Current().scene.Find<ChestSkeletonAnimator>();
}

void ChestSkeletonAnimator::SetLootTypeBox(LootBoxType boxType) {
    const auto look = std::ranges::find(chests, boxType, &ChestLook::lootBoxType);
    // A type that has no look leaves the chest dressed as it was.
    if (look == chests.end()) return;
    for (const auto& part : woodParts) {
        part->SetMaterial(look->wood, 0);
        part->SetMaterial(look->rim, 1);
    }
    for (size_t i = 0; i < inlays.size(); i++)
        inlays[i]->SetActive(static_cast<int>(i) < look->inlays);
}

void ChestSkeletonAnimator::Rest(bool isOpen, int cardsLeft) {
    mainContainer->transform.SetLocalPosition({});
    mainContainer->transform.SetLocalRotation({});
    mainContainer->transform.SetLocalScale({1, 1, 1});
    SetLid(isOpen ? 1 : 0);
    for (size_t i = 0; i < cards.size(); i++)
        cards[i]->SetActive(isOpen && static_cast<int>(i) < cardsLeft);
}

void ChestSkeletonAnimator::SetLid(float open) {
    // Unclamped, because BackOut goes past 1 before it settles, and a clamped blend would cut that
    // swing off.
    lid->transform.SetLocalRotation(
        LerpUnclamped(closedLid->transform.LocalRotation(), openLid->transform.LocalRotation(), open));
}

Routine ChestSkeletonAnimator::DoArriveCaseAnimation() {
    return Carry(0.6f, [this](float part) {
        // Falls from 1 to 0, so the chest ends at the position and rotation that Rest sets.
        const float way = 1 - Ease(Easing::CubicOut, 0, 1, part);
        mainContainer->transform.SetLocalPosition({0, 0.5f * way, 0});
        mainContainer->transform.SetLocalRotation(Quaternion::AngleAxis(-50 * way, Axis::up));
    });
}

Routine ChestSkeletonAnimator::DoOpenCaseAnimation() {
    return Carry(0.35f, [this](float part) { SetLid(Ease(Easing::BackOut, 0, 1, part)); });
}

// It ducks, and the card is out.
Routine ChestSkeletonAnimator::DoCardExitBox() {
    return Carry(0.3f, [this](float part) {
        // Half a sine wave is 0 at both ends, so the scale comes back to 1; halfway the height is
        // 0.91.
        const float duck = std::sin(part * std::numbers::pi_v<float>);
        mainContainer->transform.SetLocalScale({1 + 0.03f * duck, 1 - 0.09f * duck, 1 + 0.03f * duck});
    });
}
