/*
 * Deals the contents of a box onto the table, with the newest card in the middle and the earlier
 * ones beside it. Two values hold the progress: isOpen and drawn, the number of cards taken out.
 * LayOut builds the resting picture from them, so a change of state sets these two, calls LayOut
 * and then starts a routine that animates on top of it. Show begins a box, Draw takes one more
 * card and DoOpenAll takes the rest. Routines can therefore be stopped at any point, since the
 * next LayOut puts things right.
 */
#include "screens/boxes/UIOpenCardsLootScreen.h"

#include "boxes/DeckCardsDB.h"
#include "cues/ChalkDefinitionDB.h"
#include "cues/ChestSkeletonAnimator.h"
#include "cues/PoolCueConfig.h"
#include "engine/core/GameClock.h"
#include "engine/core/Operations.h"
#include "engine/widgets/InterfaceRoot.h"
#include "foundation/core/KoruFormat.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/boxes/ChestDescription.h"
#include "screens/cues/CueBoughtScreen.h"
#include "screens/cues/CueShopScrollingScreen.h"
#include "ui/animation/EnumeratorsList.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/SettingsUI.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

DESCRIBED(UIOpenCardsLootCard)
DESCRIBED(UIOpenCardsLootScreen)

namespace {

CollectableCardType RarityOf(const LootElement& element) {
    // Money has none of the three and counts as Normal, which also picks its styles in Init.
    return element.cue        ? element.cue->cardDefinition.type
           : element.chalk    ? element.chalk->rarity
           : element.deckCard ? element.deckCard->rarityType
                              : CollectableCardType::Normal;
}

const char* MoneyOf(const LootElement& element) {
    return element.elementType == LootElementType::Cash ? "money-cash" : "money-coin";
}

constexpr Vector3 cardPlace{0, 120, 0};

} // namespace

// ---- A card ----

void UIOpenCardsLootCard::ListOperations(OperationList& list) {
    list.Add("Callback_OnClick", &UIOpenCardsLootCard::Callback_OnClick);
}

void UIOpenCardsLootCard::Callback_OnClick() {
    // A card that doesn't lie under this screen finds none above it, and the tap does nothing.
    if (auto* screen = GetAbove<UIOpenCardsLootScreen>()) screen->CallbackCard_OnCardClicked(cue);
}

void UIOpenCardsLootCard::Init(const LootElement& element) {
    cue = element.cue;
    // Zero for anything but money, which makes DoCountMoney leave the label alone.
    money = element.isCurrency() ? element.quantity : 0;
    const CollectableCardType rarity = RarityOf(element);
    const std::string rarityName(EnumText(rarity));
    UITools::SetActive(Ref<Component>(cuePicture.Get()), element.cue);
    UITools::SetActive(Ref<Component>(picture.Get()), !element.cue);
    if (element.cue)
        UITools::ChangeSprite(cuePicture, element.cue->spriteName);
    else
        UITools::ChangeSprite(picture, element.isCurrency() ? MoneyOf(element)
                                       : element.chalk      ? element.chalk->spriteName
                                                            : "money-cards");

    Loc::ChangeText(nameLabel, element.cue                                    ? element.cue->L10NCueName()
                               : element.chalk                                ? element.chalk->L10NName()
                               : element.deckCard                             ? L10N(element.deckCard->name)
                               : element.elementType == LootElementType::Cash ? L10N("Cash")
                                                                              : L10N("Coins"));
    UITools::ChangeText(quantityLabel,
                        (element.isCurrency() ? "+" : "×") + KoruFormat::FormatPriceLong(element.quantity));
    UITools::SetActive(newContainer, element.cue && element.isNew());
    UITools::SetActive(qualityContainer, !element.isCurrency());
    UITools::ChangeText(qualityLabel, SettingsUI::instance()->GetString(
                                          rarity == CollectableCardType::Normal ? "cards.normal.title"
                                          : rarity == CollectableCardType::Rare ? "cards.rare.title"
                                                                                : "cards.epic.title"));
    // The style names are built from the text of the enum, so a rarity that is renamed or added
    // needs styles to match, here and for the glow.
    UITools::ChangeStyle(Ref<Widget>(qualityLabel.Get()), "Rarity." + rarityName);
    UITools::ChangeStyle(Ref<Widget>(glow.Get()), "Glow.Card." + rarityName);
    ShowLevel(element);
}

// What the cards do for the cue. They are his already, so the bar begins where it was before them.
void UIOpenCardsLootCard::ShowLevel(const LootElement& element) {
    const bool isFull = cue && cue->isFull();
    const bool hasLevel = cue && cue->isCollectable() && !isFull;
    UITools::SetActive(levelContainer, hasLevel);
    // Why these cards bring nothing.
    Loc::ChangeText(upgradeLabel, isFull && !element.isNew() ? L10N("max level").ToSentence() : L10N(""));
    UITools::ChangeStyle(Ref<Widget>(upgradeLabel.Get()), isFull ? "Text.Second" : "Text.Gain");
    news = "";
    if (!hasLevel) return;
    if (element.isNew()) {
        needed = cue->minCards();
        // Cards beyond those that unlock the cue aren't shown here: with minCards 10 and 12
        // collected, the bar ends at 10/10.
        collectedNow = std::min(cue->totalCollectedCount(), needed);
        if (cue->isOwned()) news = "The cue is yours";
    } else {
        needed = cue->numCardsForNextUpgrade();
        collectedNow = cue->collectableItem().currentLevelCollectedCount;
        if (cue->canBeUpgraded()) news = "Can be upgraded";
    }
    // The present count can be lower than the one at the start, because it is read anew whenever
    // the card is laid out. With 5 then and 2 now, the bar begins and ends at 2 and doesn't run
    // backwards.
    collectedBefore = std::min(element.collectedCardsAtStart, collectedNow);
    UITools::ChangeSprite(levelFillSprite, "bar-amber");
    // Where no cards are needed the bar is full, which also avoids dividing by zero.
    UITools::SetFill(
        levelFillSprite,
        needed > 0 ? std::min(1.0f, static_cast<float>(collectedBefore) / static_cast<float>(needed)) : 1);
    UITools::ChangeText(levelCollectedLabel, std::to_string(collectedBefore) + "/" + std::to_string(needed));
}

Routine UIOpenCardsLootCard::DoAnimateFill(float delay, float duration) {
    // ShowLevel hides the container for money and for cues without a level to show; needed and the
    // counts aren't set for those.
    if (!UITools::IsActiveSelf(levelContainer)) co_return;
    co_await UIAnimTools::DoWaitRealTime(delay);
    const auto part = [this](int cards) {
        return needed > 0 ? std::min(1.0f, static_cast<float>(cards) / static_cast<float>(needed)) : 1.0f;
    };
    EnumeratorsList both; // they end with the routine that asked for them, not with the card
    both.Add(UIAnimTools::DoFillFromTo(levelFillSprite, part(collectedBefore), part(collectedNow), duration))
        .Add(UIAnimTools::DoFillLabelFromTo(levelCollectedLabel, collectedBefore, collectedNow,
                                            Loc::StrNotLoc("{0}/" + std::to_string(needed)), duration));
    while (both.Update())
        co_await NextFrame{};
    // ShowLevel has chosen the news already, but it is held back until the bar has arrived.
    if (!*news) co_return;
    UITools::ChangeSprite(levelFillSprite, "bar-green");
    Loc::ChangeText(upgradeLabel, L10N(news));
    UISounds::Play("good", 0.6f);
}

Routine UIOpenCardsLootCard::DoCountMoney(float duration) {
    // The count starts at 1, so a single coin has nothing to count.
    if (money > 1)
        co_await UIAnimTools::DoFillCurrencyLongFromToScaledTime(quantityLabel, 1, money, "+{0}", duration);
}

// ---- The screen ----

void UIOpenCardsLootScreen::ListOperations(OperationList& list) {
    list.Add("Callback_OnReset", &UIOpenCardsLootScreen::Callback_OnReset);
    list.Add("ButtonCallback_OnOpenAll", &UIOpenCardsLootScreen::ButtonCallback_OnOpenAll);
    list.Add("Callback_OnExit", &UIOpenCardsLootScreen::Callback_OnExit);
}

void UIOpenCardsLootScreen::Open(const Loot& loot) {
    if (NavigationManager* screens = NavigationManager::instance())
        if (auto* screen = screens->GetObject<UIOpenCardsLootScreen>()) screen->Show(loot);
}

void UIOpenCardsLootScreen::Show(const Loot& opened) {
    opened.GiveLootToPlayer(); // whoever opened the box may have done so: each thing comes once
    if (opened.lootList.empty()) return;
    // The state is complete before the push, so that OnEnabled finds the new loot with nothing
    // drawn. The steps after the push also serve a screen that was open already, whose old
    // routines must not go on with the new loot.
    loot = opened;
    drawn = 0;
    isOpen = false;
    if (!NavigationManager::instance()->ContainsLayer(&Owner()))
        NavigationManager::instance()->Push(this, true);
    StopRoutines();
    LayOut();
    Start(DoArrive());
}

// Also when the player has looked at a cue in between.
void UIOpenCardsLootScreen::OnEnabled() {
    // The screen can be enabled before it has been given a box.
    if (loot.lootList.empty()) return;
    ShowChest(loot);
    LayOut();
    // LayOut has put the bar back to where it was before the cards, so it has to fill once more.
    if (drawn > 0) Start(centerCard->DoAnimateFill(0, 0.4f));
}

// Where everything stands when nothing moves.
void UIOpenCardsLootScreen::LayOut() {
    // A routine that was stopped midway never reached its own EndMotion, so this makes up for it.
    EndMotion();
    if (ChestSkeletonAnimator* chest = Chest()) chest->Rest(isOpen, Count() - drawn);
    UITools::SetActive(Ref<Component>(light.Get()), isOpen);
    UITools::SetActive(Ref<Component>(centerCard.Get()), drawn > 0);
    // With 3 drawn the middle shows index 2, and LayOutOpened places 0 and 1.
    if (drawn > 0) centerCard->Init(*loot.lootList[static_cast<size_t>(drawn - 1)]);
    LayOutOpened();
    for (int i = 0; i < drawn; i++)
        loot.lootList[static_cast<size_t>(i)]->isCollected = true;

    Loc::ChangeText(countLabel, isOpen     ? Loc::Format("{0} of {1}", drawn, Count())
                                : loot.box ? loot.box->L10NName()
                                           : L10N("Box"));
    Loc::ChangeText(hintLabel, isAllSeen() ? L10N("All of it is yours")
                               : isOpen    ? L10N("Tap for the next card")
                               : loot.box
                                   ? Loc::Format("{0} · {1}", SeasonOfBox(loot.season), L10N("Tap to open"))
                                   : L10N("Tap to open"));
    const bool isFirstBox = KoruPlayerSettings::instance()->Model().lootCratesModel &&
                            KoruPlayerSettings::instance()->Model().lootCratesModel->numberOFBoxesGiven <= 1;
    // With 5 cards the button goes once 4 are drawn, since a tap does the same for the last one.
    // In the player's first box it shows only if there are more than three full rows of cards.
    UITools::SetActive(openAllButton,
                       isOpen && Count() - drawn > 1 && (!isFirstBox || Count() > 3 * maxColumnsInRow));
    UITools::SetActive(exitButtonContainer, isAllSeen());
}

// Beside the one in the middle, each where it stays: on the left, then on both sides, then in two rows.
void UIOpenCardsLootScreen::LayOutOpened() {
    openedCardsPool.ClearPool(false);
    const InterfaceRoot* root = InterfaceRoot::Current();
    // Half the width, less a margin, half a card and the distance of the nearest column from the
    // middle: at 1280 that is 640 - 24 - 66 - 218 = 332.
    const float nearest = 218, room = static_cast<float>(root ? root->Width() : 1280) / 2 - 24 - 66 - nearest;
    // Places are counted from the whole box and not from what is drawn, so that a card doesn't
    // move when later ones come. If inRow is 3, a box of 9 has 8 places, which is more than 2 * 3:
    // two sides, two rows and (8 + 3) / 4 = 2 columns on each side.
    const int inRow = 1 + static_cast<int>(room / columnWidth), places = Count() - 1;
    const int sides = places > inRow ? 2 : 1, rows = places > 2 * inRow ? 2 : 1, inColumn = sides * rows;
    const int columns = (places + inColumn - 1) / inColumn;
    // Columns that don't fit at full width move closer and overlap: 4 of them in a room of 332
    // stand at most 110 apart.
    const float gap =
        columns > 1 ? std::min(columnWidth, room / static_cast<float>(columns - 1)) : columnWidth;
    // From left to right: where they overlap, the beginning of each can be read.
    for (int column = -columns; column <= columns; column++)
        for (int row = 0; row < rows && column != 0; row++) {
            // The inner columns fill first. With two sides and two rows, cards 0 to 3 go to the
            // upper left, upper right, lower left and lower right of the nearest column, and card
            // 4 begins the next one on the left.
            const int card = (std::abs(column) - 1) * inColumn + row * sides + (column > 0 ? 1 : 0);
            // Index drawn - 1 is the card in the middle, so it and the ones still in the box are
            // left out.
            if (card >= drawn - 1 || (column > 0 && sides == 1)) continue;
            auto* shown = openedCardsPool.NextElement<UIOpenCardsLootCard>();
            if (!shown) return;
            shown->Init(*loot.lootList[static_cast<size_t>(card)]);
            const float x = nearest + gap * static_cast<float>(std::abs(column) - 1);
            const float y = rows == 1 ? 0 : row == 0 ? rowHeight / 2 : -rowHeight / 2;
            shown->GetTransform().SetLocalPosition({column < 0 ? -x : x, y, 0});
            shown->GetTransform().SetLocalScale({1, 1, 1});
        }
    openedCardsPool.HideUnused();
}

Routine UIOpenCardsLootScreen::DoArrive() {
    UISounds::Play("panel");
    BeginMotion();
    if (ChestSkeletonAnimator* chest = Chest()) co_await chest->DoArriveCaseAnimation();
    EndMotion();
}

// The box opens, or pushes out the next card.
void UIOpenCardsLootScreen::Draw() {
    // Has to be read before isOpen is set, as it decides whether DoDraw plays the opening.
    const bool isOpening = !isOpen;
    isOpen = true;
    drawn = std::min(drawn + 1, Count());
    StopRoutines();
    LayOut();
    Start(DoDraw(isOpening));
}

Routine UIOpenCardsLootScreen::DoDraw(bool isOpening) {
    BeginMotion();
    ChestSkeletonAnimator* chest = Chest();
    if (isOpening) {
        // LayOut shows the first card at once; it stays hidden until the box is open.
        UITools::SetActive(Ref<Component>(centerCard.Get()), false);
        UISounds::Play("found");
        if (chest) co_await chest->DoOpenCaseAnimation();
        UITools::SetActive(Ref<Component>(centerCard.Get()), true);
    }
    // Set when the card appears and not at the tap, so that the opening animation doesn't count as
    // time to look at it.
    tappedAt = GameClock::Current().RealTime();
    const LootElement& element = *loot.lootList[static_cast<size_t>(drawn - 1)];
    const bool isGreat = element.cue && element.isNew();
    UISounds::Play(isGreat ? "win" : element.isCurrency() ? "coins" : "place", isGreat ? 0.7f : 1);
    if (chest) Start(chest->DoCardExitBox());
    Start(centerCard->DoCountMoney(0.9f));
    co_await DoCardRise(&centerCard->Owner(), cardPlace);
    // Motion ends before the bar fills, so a tap during the filling draws the next card, and Draw
    // stops the rest of it.
    EndMotion();
    // One card fills in 0.4 seconds, 5 in 0.75, and from 8 on it takes 1.2.
    co_await centerCard->DoAnimateFill(0,
                                       std::clamp(static_cast<float>(element.quantity) * 0.15f, 0.4f, 1.2f));
}

void UIOpenCardsLootScreen::Callback_OnReset() {
    // The first tap during a motion hastens it; a card is drawn only when there is nothing to
    // hasten.
    if (!HastenMotion() && !isAllSeen()) Draw();
}

void UIOpenCardsLootScreen::CallbackCard_OnCardClicked(const PoolCueDefinition* cue) {
    if (!isAllSeen()) return Callback_OnReset();
    // Whoever still taps for the next card has not seen yet that there is none.
    constexpr float longEnough = 2.5f;
    const float now = GameClock::Current().RealTime();
    // A tap that comes too early restarts the wait. If the card appeared at 10, taps at 11.5 and
    // 13 do nothing, and one at 16 opens the shop. A card without a cue leaves the time untouched.
    if (!cue || now - std::exchange(tappedAt, now) < longEnough) return;
    UISounds::Play("tick");
    CueShopScrollingScreen::Open(cue);
}

void UIOpenCardsLootScreen::ButtonCallback_OnOpenAll() {
    // Stops a draw or an earlier run of DoOpenAll; as drawn keeps the progress, the new run goes
    // on from there.
    StopRoutines();
    Start(DoOpenAll());
}

Routine UIOpenCardsLootScreen::DoOpenAll() {
    while (drawn < Count()) {
        drawn++;
        LayOut();
        // LayOut shows the button again while more than one card is left, so it is hidden after
        // each call.
        UITools::SetActive(openAllButton, false);
        // The rise of a card may have been cut short, which would leave it off its place or at
        // another size.
        centerCard->GetTransform().SetLocalPosition(cardPlace);
        centerCard->GetTransform().SetLocalScale({1, 1, 1});
        UISounds::Play("place", 0.7f);
        co_await UIAnimTools::DoWaitRealTime(0.12f);
    }
    co_await centerCard->DoAnimateFill(0, 0.4f);
}

// Whoever has a cue that he didn't have before sees it come out of its case.
void UIOpenCardsLootScreen::Callback_OnExit() {
    NavigationManager::instance()->Pop();
    CueBoughtScreen::ShowAll(loot.NewCues(), {});
}

// Going back shows the rest first.
void UIOpenCardsLootScreen::GoBack() {
    if (isAllSeen()) return Callback_OnExit();
    // The box may still be closed, and LayOut would go on showing it so while the cards come out.
    isOpen = true;
    ButtonCallback_OnOpenAll();
}
