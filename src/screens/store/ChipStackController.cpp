/*
 * Lays out a stack of chips and lets them come and go one after another. Init must run first: it
 * fills chips in the order of chipDefs, and the other methods address the chips by that index.
 * ShowChipsAnimated gives each chip a delay of its own.
 */
#include "screens/store/ChipStackController.h"

#include "ui/animation/UIAnimTools.h"
#include "ui/animation/UIAnimationElement.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(ChipInStack)
DESCRIBED(ChipStackController)

void ChipInStack::Rest() {
    UITools::StopAnimations(inAnimation, outAnimation);
    UITools::ResetAlphaScalePos(Ref<Widget>(sprite.Get()));
}

void ChipInStack::Init(int type, int depth) {
    // A routine still waiting out its delay would otherwise change the chip after it has been
    // reset.
    StopRoutines();
    Rest();
    if (!spriteNames.empty())
        UITools::ChangeSprite(
            sprite,
            spriteNames[static_cast<size_t>(std::clamp(type, 0, static_cast<int>(spriteNames.size()) - 1))]);
    if (sprite) sprite->SetDepth(depth);
}

Routine ChipInStack::DoInAnimation(float delay) {
    Rest();
    // Unseen while it waits its turn, though the chip is already active.
    UITools::SetAlpha(Ref<Widget>(sprite.Get()), 0);
    co_await UIAnimTools::DoWaitRealTime(delay);
    UITools::SetAlpha(Ref<Widget>(sprite.Get()), 1);
    co_await inAnimation->PlayAndWaitTillOver();
}

Routine ChipInStack::DoOutAnimation(float delay) {
    Rest();
    co_await UIAnimTools::DoWaitRealTime(delay);
    co_await outAnimation->PlayAndWaitTillOver();
    // Switched off only after the animation, which needs the chip to be active.
    Owner().SetActive(false);
}

void ChipStackController::Init() {
    chipPool.ClearAndInit(false);
    chips.clear();
    for (const ChipDef& def : chipDefs) {
        auto* chip = chipPool.NextElement<ChipInStack>(false);
        if (!chip) return;
        chip->GetTransform().SetLocalPosition({def.position.x, def.position.y, 0});
        chip->Init(def.type, def.depth);
        chips.push_back(chip);
    }
    chipPool.HideUnused();
}

void ChipStackController::SetChipsActive(int numberOfChips) {
    for (int i = 0; i < static_cast<int>(chips.size()); i++)
        UITools::SetActive(chips[static_cast<size_t>(i)], i < numberOfChips);
}

void ChipStackController::ShowChipsAnimated(int fromChips, int toChips) {
    const int all = static_cast<int>(chips.size());
    const int from = std::clamp(fromChips, 0, all), to = std::clamp(toChips, 0, all);
    // Chips on their way out must be active to be seen leaving, so the larger number counts.
    SetChipsActive(std::max(from, to));
    for (int i = from; i < to; i++) {
        ChipInStack& chip = *chips[static_cast<size_t>(i)];
        // From 2 to 5, chips 2, 3 and 4 wait 0, 1 and 2 delays.
        chip.Start(chip.DoInAnimation(delayBetweenChipAnimsIn * static_cast<float>(i - from)));
    }
    // The last chip leaves first: from 5 to 2, chips 4, 3 and 2 wait 0, 1 and 2 delays. Only one
    // of the two loops runs, and neither does for equal numbers.
    for (int i = from - 1; i >= to; i--) {
        ChipInStack& chip = *chips[static_cast<size_t>(i)];
        chip.Start(chip.DoOutAnimation(delayBetweenChipAnimsOut * static_cast<float>(from - 1 - i)));
    }
}
