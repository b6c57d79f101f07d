#include "screens/cues/UpgradeCardDialog.h"

#include "cues/PoolCueConfig.h"
#include "engine/core/Easing.h"
#include "engine/core/GameClock.h"
#include "engine/core/Operations.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UITexture.h"

#include <algorithm>
#include <cmath>
#include <utility>

DESCRIBED(UpgradeCardDialog)

void UpgradeCardDialog::ListOperations(OperationList& list) {
    list.Add("ClickToGoFaster", &UpgradeCardDialog::ClickToGoFaster);
    list.Add("OnOk", &UpgradeCardDialog::OnOk);
}

void UpgradeCardDialog::Show(const PoolCueDefinition& cue, std::function<void()> onComplete) {
    NavigationManager& screens = *NavigationManager::instance();
    auto* dialog = screens.GetObject<UpgradeCardDialog>();
    if (!dialog) return;
    dialog->cue = &cue;
    dialog->onComplete = std::move(onComplete);
    if (!cue.isUpgradeSeen()) cue.SetSeenUpgradeLevel();
    screens.PushModal(&dialog->Owner());
}

void UpgradeCardDialog::OnEnabled() {
    if (cue) Start(DoShowWithAnimation());
}

void UpgradeCardDialog::OnOk() {
    NavigationManager::instance()->Pop();
    if (const auto done = std::exchange(onComplete, {})) done();
}

Routine UpgradeCardDialog::DoStep(float duration, std::function<void(float)> showPart) {
    for (float time = 0; time < duration && !shouldGoQuicker; time += GameClock::Current().RealDelta()) {
        showPart(time / duration);
        co_await NextFrame{};
    }
    showPart(1);
}

Routine UpgradeCardDialog::DoShowWithAnimation() {
    const PoolCueParams before = cue->prevUpgradeableParam(),
                        after = cue->GetUpgradeableParam(cue->currentLevel());
    const std::string rarity = EnumText(cue->cardDefinition.type);
    cueSprite->SetMainTexture(
        Texture::Load("textures/cues/" + cue->spriteName + "-large.png", {.mipmaps = true}));
    UITools::ChangeStyle(glow, "Glow.Card." + rarity);
    Loc::ChangeText(nameLabel, cue->L10NCueName());
    Loc::ChangeText(levelLabel, Loc::Format("Level {0}", before.index + 1));
    UITools::SetActive(okButton, false);
    lines.ClearPool(true);
    lines.HideUnused();
    shouldGoQuicker = false;

    // The cards that the level took.
    UITools::ChangeSprite(progressSprite, "bar-green");
    const int needed = before.cardsToCollect, left = cue->collectableItem().currentLevelCollectedCount;
    co_await DoStep(fillDuration, [&](float part) {
        const auto gone = static_cast<int>(std::lround(part * static_cast<float>(needed)));
        UITools::ChangeText(collectedLabel,
                            std::to_string(left + needed - gone) + "/" + std::to_string(needed));
        UITools::SetFill(progressSprite, 1 - part);
    });
    const int next = std::max(1, after.cardsToCollect);
    UITools::ChangeSprite(progressSprite, cue->canBeUpgraded() ? "bar-green" : "bar-amber");
    UITools::SetFill(progressSprite, std::min(1.0f, static_cast<float>(left) / static_cast<float>(next)));
    UITools::ChangeText(collectedLabel, cue->isMaxCollectableLevelReached()
                                            ? "max"
                                            : std::to_string(left) + "/" + std::to_string(next));
    Loc::ChangeText(levelLabel, Loc::Format("Level {0}", after.index + 1));
    UISounds::Play("good");
    co_await DoStep(levelScaleDuration, [&](float part) {
        UITools::SetScale(Ref<Widget>(levelLabel.Get()), Ease(Easing::BackOut, levelScaleFrom, 1, part));
    });

    for (const auto& shown : PoolCueConfig::instance()->displayProperties) {
        auto* line = lines.NextElement<CueStatLine>();
        if (!line) break;
        const auto from = cue->GetDisplayProperties(before, shown.property),
                   to = cue->GetDisplayProperties(after, shown.property);
        line->ShowBetween(from, to, 0);
        co_await DoStep(scaleInDuration, [&](float part) {
            line->GetTransform().SetLocalScale({part, part, 1});
        });
        if (to.displayValue > from.displayValue) UISounds::Play("place", 0.7f);
        co_await DoStep(fillPropertyDuration, [&](float part) { line->ShowBetween(from, to, part); });
    }
    UITools::SetActive(okButton, true);
}
