/*
 * Shows the contents of a box one card at a time, at the player's pace. Open gives the loot to the
 * player, stores it and gets DoShowLootElements going, a routine that runs from the chest's
 * arrival to GoBack. OnAreaClick reaches that routine through isClicked, which DoWaitForClick
 * checks once a frame. Because the loot is given beforehand, Cards3DUI counts up from the amounts
 * recorded in the LootElement and not from what the player has at present.
 */
#include "screens/boxes/OpenCardScreen.h"

#include "cues/ChestSkeletonAnimator.h"
#include "cues/PoolCueDefinition.h"
#include "engine/core/GameClock.h"
#include "engine/core/Operations.h"
#include "engine/widgets/SpriteEmitter.h"
#include "screens/cues/CueBoughtScreen.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(Cards3DUI)
DESCRIBED(OpenCardScreen)

namespace {

// These cards made the cue the player's.
bool IsCompleted(const LootElement& element) {
    // Being new is not enough: a new cue may still lack cards, and then it isn't owned.
    return element.cue && element.isNew() && element.cue->isOwned();
}

} // namespace

// ---- The card ----

int64_t Cards3DUI::Before() const {
    return element->elementType == LootElementType::Coins  ? element->coinsAtStart
           : element->elementType == LootElementType::Cash ? element->cashAtStart
                                                           : element->collectedCardsAtStart;
}

void Cards3DUI::SetLootElement(std::shared_ptr<const LootElement> shown) {
    element = std::move(shown);
    // Init has to come first, because it also sets the quantity, the level container and the
    // upgrade label. The lines below replace what it put there, so the container shows for money
    // as well.
    Init(*element);
    UITools::ChangeText(quantityLabel, "+" + std::to_string(element->quantity));
    Loc::ChangeText(seasonLabel, element->cue ? SeasonName(element->cue->season()) : L10N(""));
    UITools::SetActive(levelContainer, true);
    UITools::ClearText(upgradeLabel);
    ShowValue(static_cast<double>(Before()));
}

// A new cue first needs the cards that make it the player's; those after them count for its next level.
void Cards3DUI::ShowValue(double value) {
    const PoolCueDefinition* shownCue = element->cue;
    std::string text = "{0}";
    int needed = 1;
    // With minCards 10, 4 cards before and 8 gained, the bar climbs from 4/10, starts again from 0
    // once it reaches 10 and ends at 2 of the next level's cards. Money has no cue, so needed
    // stays 1 and the bar is full from a value of 1 on.
    const bool isLocked = shownCue && element->isNew() && value < shownCue->minCards();
    if (shownCue) {
        if (element->isNew() && !isLocked) value -= shownCue->minCards();
        needed = isLocked ? shownCue->minCards() : std::max(1, shownCue->numCardsForNextUpgrade());
        text += "/" + std::to_string(needed);
        UITools::ChangeText(cardLevelLabel, Loc::Format("Lv {0}", shownCue->currentLevel() + 1).ToString());
    }
    UITools::SetActive(cardLevelContainer, shownCue && !isLocked);
    UITools::SetActive(newContainer, isLocked);
    UITools::ChangeText(levelCollectedLabel, Text::Format(text, std::llround(value)));
    UITools::SetFill(levelFillSprite, Clamp01(static_cast<float>(value / needed)));
}

Routine Cards3DUI::DoShowFill(float duration, float delay) {
    co_await UIAnimTools::DoWaitScaledTime(delay);
    const auto from = static_cast<double>(Before());
    for (float time = 0; time < duration; co_await NextFrame{}) {
        // Time is added before the value is shown, so the last pass is clamped to 1 and ends
        // exactly on the start plus the quantity, however long the frame was.
        time += GameClock::Current().Delta();
        ShowValue(from + element->quantity * static_cast<double>(Clamp01(time / duration)));
    }
}

// ---- The screen ----

void OpenCardScreen::ListOperations(OperationList& list) {
    ChestLayer::ListOperations(list);
    list.Add("OnAreaClick", &OpenCardScreen::OnAreaClick);
}

void OpenCardScreen::Open(const Loot& opened) {
    opened.GiveLootToPlayer();
    NavigationManager* screens = NavigationManager::instance();
    auto* screen = screens ? screens->GetObject<OpenCardScreen>() : nullptr;
    if (!screen) return;
    screen->loot = opened;
    // A screen that is already a layer isn't pushed again, so OnEnabled is called by hand to start
    // over. The loot must be stored before either way is taken.
    if (screens->ContainsLayer(&screen->Owner()))
        screen->OnEnabled();
    else
        screens->Push(screen, true);
}

void OpenCardScreen::OnEnabled() {
    // Ends the routine of an earlier box; two of them would answer the same taps and move the same
    // card.
    StopRoutines();
    ShowChest(loot);
    Start(DoShowLootElements());
}

void OpenCardScreen::OnAreaClick() {
    // A tap that hastens a motion is used up by it and doesn't bring the next card too.
    if (!HastenMotion()) isClicked = true;
}

Routine OpenCardScreen::DoWaitForClick() {
    EndMotion();
    // Cleared on entry, so that a tap from before the wait can't end it.
    for (isClicked = false; !isClicked;)
        co_await NextFrame{};
    BeginMotion();
}

void OpenCardScreen::ShowCount(int cardsLeft) {
    Loc::ChangeText(countLabel, Loc::Format(cardsLeft == 1 ? "{0} card left" : "{0} cards left", cardsLeft));
    Loc::ChangeText(hintLabel, cardsLeft > 0 ? L10N("Tap for the next card") : L10N("All of it is yours"));
}

Routine OpenCardScreen::DoShowLootElements() {
    ChestSkeletonAnimator* chest = Chest();
    const int count = static_cast<int>(loot.lootList.size());
    UITools::SetActive(Ref<Component>(card.Get()), false);
    UITools::SetActive(cardCountContainer, true);
    ShowCount(count);
    // Replaces the hint that ShowCount has just written, so it has to come after it.
    Loc::ChangeText(hintLabel, L10N("Tap to open"));
    BeginMotion();
    UISounds::Play("panel");
    if (chest) {
        chest->Rest(false, 0);
        co_await chest->DoArriveCaseAnimation();
    }
    for (int i = 0; i < count; i++) {
        co_await DoWaitForClick();
        UITools::SetActive(Ref<Component>(card.Get()), false);
        if (i == 0) UISounds::Play("found");
        // With 3 cards the chest is told that 2, then 1, then 0 are left. Before the first it
        // rests closed, as the opening animation follows.
        if (chest) chest->Rest(i > 0, count - 1 - i);
        if (chest && i == 0) co_await chest->DoOpenCaseAnimation();
        if (chest) chest->Rest(true, count - 1 - i);
        ShowCount(count - 1 - i);
        co_await DoShowLootElement(loot.lootList[static_cast<size_t>(i)]);
        loot.lootList[static_cast<size_t>(i)]->isCollected = true;
    }
    co_await DoWaitForClick();
    GoBack();
}

Routine OpenCardScreen::DoShowLootElement(std::shared_ptr<const LootElement> element) {
    card->SetLootElement(element);
    UITools::SetActive(Ref<Component>(card.Get()), true);
    const bool isCompleted = IsCompleted(*element);
    if (isCompleted) element->cue->Use();
    UISounds::Play(isCompleted ? "win" : element->isCurrency() ? "coins" : "place", isCompleted ? 0.7f : 1);
    if (ChestSkeletonAnimator* chest = Chest()) Start(chest->DoCardExitBox());
    co_await DoCardRise(&card->Owner(), {0, 128, 0});
    if (card->particles && (element->isCurrency() || element->cue)) {
        card->particles->sprite = element->elementType == LootElementType::Coins  ? "money-coin"
                                  : element->elementType == LootElementType::Cash ? "money-cash"
                                                                                  : "money-cards";
        // 500 coins send at most 20 particles, 3 cards at most 3.
        card->particles->maxParticles = std::min(element->quantity, 20);
        card->particles->Play(card->levelFillSprite->GetTransform().Position());
    }
    co_await card->DoShowFill(countDuration, countDelay);
    // The label waits until the bar has finished, so the news doesn't come before the count that
    // leads to it.
    if (isCompleted) {
        const std::string rarity = EnumText(element->cue->cardDefinition.type);
        Loc::ChangeText(card->upgradeLabel, element->cue->cardDefinition.type == CollectableCardType::Normal
                                                ? L10N("new cue!").ToUpper()
                                                : Loc::Format("new {0} cue!", L10N(rarity)).ToUpper());
    } else if (element->cue && element->cue->canBeUpgraded()) {
        Loc::ChangeText(card->upgradeLabel, L10N("Can be upgraded"));
    }
}

void OpenCardScreen::GoBack() {
    NavigationManager::instance()->Pop();
    CueBoughtScreen::ShowAll(loot.NewCues(), {});
}
