/*
 * Lets a developer open boxes and step through drop sequences. OnEnabled builds the lines from
 * LootBoxesDB: first one for each sequence of drop rates, then one for each variation of a box.
 * Both kinds end in Show, which fills the line with season buttons; a press creates the loot,
 * gives it to the player and shows it. The sequence lines share the screen's lootBoxIndex, and the
 * speed tabs write to LootBoxesBackend, from which ShowSpeed reads the active one back.
 */
#include "screens/boxes/LootTestScreen.h"

#include "boxes/LootBoxesBackend.h"
#include "boxes/LootShow.h"
#include "engine/core/Operations.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/UITabButton.h"
#include "ui/tools/UITools.h"

DESCRIBED(LootTestLineButton)
DESCRIBED(LootTestLine)
DESCRIBED(LootTestScreen)

void LootTestLineButton::ListOperations(OperationList& list) {
    list.Add("OnClick", &LootTestLineButton::OnClick);
}

void LootTestLineButton::Init(int season, std::function<void()> newOnClick) {
    UITools::ChangeText(label, season + 1);
    onClick = std::move(newOnClick);
}

// ---- A line ----

void LootTestLine::ListOperations(OperationList& list) {
    list.Add("OnNext", &LootTestLine::OnNext);
    list.Add("OnPrevious", &LootTestLine::OnPrevious);
    list.Add("OnReset", &LootTestLine::OnReset);
}

void LootTestLine::Init(const BoxDescriptor& box, const BoxDescriptor::Variation& variation) {
    // Lines come from a pool, so this one may have stepped through a sequence before. A null
    // dropRates makes Show hide the step buttons.
    dropRates = nullptr;
    Show(box, variation);
}

void LootTestLine::Show(const BoxDescriptor& box, const BoxDescriptor::Variation& variation) {
    UITools::SetActive(lootBoxListContainer, dropRates != nullptr);
    UITools::ChangeSprite(chestSprite, box.spriteName);
    Loc::ChangeText(chestLabel, Loc::Format("{0}, {1}:", box.L10NName(), EnumText(variation.subtype)));
    buttonPool.ClearPool(false);
    for (int season = 0; season < static_cast<int>(variation.seasonLoot.size()); season++)
        if (auto* button = buttonPool.NextElement<LootTestLineButton>())
            button->Init(season, [&box, &variation, season] {
                // This runs long after the loop, so box and variation, held by reference, must
                // stay where they are in LootBoxesDB.
                Loot loot = box.CreateLoot(variation, season);
                loot.GiveLootToPlayer();
                LootShow::Show(loot);
            });
    buttonPool.HideUnused();
}

void LootTestLine::InitWithLootBoxList(const BoxDropRates& rates, LootTestScreen& owner) {
    dropRates = &rates;
    screen = &owner;
    Step(0);
}

void LootTestLine::Step(int by) {
    const int count = dropRates->TotalBoxCount();
    if (count < 1) return;
    // Adding count keeps the sum from going negative: with 5 boxes, index 0 and a step of -1 give
    // 4. The remainder also brings an index left by a longer sequence into range, so 12 becomes 2.
    screen->lootBoxIndex = (screen->lootBoxIndex + by + count) % count;
    const BoxDescriptor* box =
        LootBoxesDB::instance()->GetBox(dropRates->GetBoxForIndex(screen->lootBoxIndex).boxType);
    if (box && !box->variations.empty()) Show(*box, box->variations.front());
}

void LootTestLine::OnReset() {
    LootBoxesBackend::instance()->ResetLootBoxProgress();
    screen->lootBoxIndex = 0;
    Step(0);
}

// ---- The screen ----

void LootTestScreen::ListOperations(OperationList& list) { list.Add("OnBack", &LootTestScreen::OnBack); }
void LootTestScreen::OnBack() { NavigationManager::instance()->Pop(); }
void LootTestScreen::Open() { NavigationManager::Open<LootTestScreen>(); }

void LootTestScreen::OnCreated() {
    for (size_t i = 0; i < speeds.size(); i++)
        speeds[i]->onSelected = [this, i](UITabButton&) {
            // The tabs must stand in the order of SpeedType, since their index is cast to it here
            // and compared with it in ShowSpeed.
            LootBoxesBackend::instance()->SetSpeedType(static_cast<LootBoxesBackend::SpeedType>(i));
            ShowSpeed();
        };
}

void LootTestScreen::OnEnabled() {
    ShowSpeed();
    boxLinePool.ClearPool(false);
    const LootBoxesDB& boxes = *LootBoxesDB::instance();
    for (const BoxDropRates& rates : boxes.dropRates)
        if (auto* line = boxLinePool.NextElement<LootTestLine>()) line->InitWithLootBoxList(rates, *this);
    for (const BoxDescriptor& box : boxes.boxes)
        for (const BoxDescriptor::Variation& variation : box.variations)
            if (auto* line = boxLinePool.NextElement<LootTestLine>()) line->Init(box, variation);
    boxLinePool.HideUnused();
    if (boxLinePool.usedCount() > 0)
        Start(UITools::DoAlignToTopOnScroll(boxLinePool.UsedObjects().front()->Get<Widget>(), scrollView, 0,
                                            4));
}

void LootTestScreen::ShowSpeed() {
    for (size_t i = 0; i < speeds.size(); i++)
        speeds[i]->SetTabActive(i == static_cast<size_t>(LootBoxesBackend::instance()->speedType()));
}
