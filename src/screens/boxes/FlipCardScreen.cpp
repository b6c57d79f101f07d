/*
 * Runs a prize game: cards are dealt face up, turned over, shuffled and then picked by the player.
 * Show draws the loot, Init lays out the cards, and DoTotalFlow plays the opening up to the first
 * choice. A click goes from the card to OnCardClicked, which takes payment once the free picks are
 * spent, then to Take and DoOpen. The flag isChoosing is the gate: Take closes it and DoOpen opens
 * it again when the next pick may come. Leaving early goes through DoPickAndLeave, which uses up
 * the free picks before the exit.
 */
#include "screens/boxes/FlipCardScreen.h"

#include "cues/PoolCueDefinition.h"
#include "engine/core/GameClock.h"
#include "engine/core/Operations.h"
#include "engine/widgets/Tween.h"
#include "foundation/switches/KoruTest.h"
#include "screens/boxes/UIOpenCardsLootScreen.h"
#include "screens/cues/CueBoughtScreen.h"
#include "screens/goods/Purse.h"
#include "screens/store/BonusLayer.h"
#include "table/MenuSceneController.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

DESCRIBED(FlipCard)
DESCRIBED(FlipCardScreen)

// ---- A card ----

void FlipCard::ListOperations(OperationList& list) {
    list.Add("Callback_OnClick", &FlipCard::Callback_OnClick);
}

void FlipCard::Callback_OnClick() {
    if (screen) screen->OnCardClicked(*this);
}

void FlipCard::Init(FlipCardScreen& owner, std::shared_ptr<LootElement> prize, Vector3 place) {
    screen = &owner;
    lootElement = std::move(prize);
    desiredLocalPosition = place;
    isOpened = false;
    front->Init(*lootElement);
    // A prize without a cue counts as Normal and so gets an empty quality label.
    const auto rarity =
        lootElement->cue ? lootElement->cue->cardDefinition.type : CollectableCardType::Normal;
    Loc::ChangeText(front->qualityLabel, rarity == CollectableCardType::Rare   ? L10N("rare cue").ToTitle()
                                         : rarity == CollectableCardType::Epic ? L10N("epic cue!").ToTitle()
                                                                               : L10N(""));
    UITools::SetActive(price, false);
    UITools::ChangeText(costLabel, owner.priceForCard.ToPriceString());
    // Cards start in the middle, one on another; DoTotalFlow then sends each to its
    // desiredLocalPosition.
    GetTransform().SetLocalPosition({});
    GetTransform().SetLocalScale({1, 1, 1});
    SetFront(true);
}

void FlipCard::SetFront(bool isFront) {
    UITools::SetActive(Ref<Component>(front.Get()), isFront);
    UITools::SetActive(back, !isFront);
}

Routine FlipCard::DoTurn(bool isFront) {
    // The card shrinks to a sliver, changes its face while it is too narrow to see, and widens
    // again. Each wait matches its tween's 0.12 seconds; a shorter one would show the change.
    BeginTween<ScaleTween>(Owner(), 0.12f, Vector3{0.02f, 1, 1});
    co_await UIAnimTools::DoWaitRealTime(0.12f);
    SetFront(isFront);
    BeginTween<ScaleTween>(Owner(), 0.12f, Vector3{1, 1, 1});
    co_await UIAnimTools::DoWaitRealTime(0.12f);
}

// ---- The game ----

void FlipCardScreen::ListOperations(OperationList& list) {
    list.Add("Callback_OnWaitingForClickClicked", &FlipCardScreen::Callback_OnWaitingForClickClicked);
    list.Add("Callback_OnExit", &FlipCardScreen::Callback_OnExit);
}

void FlipCardScreen::ShowAfterMatch(const std::string& tableName) {
    const FlipCardLoot* table =
        KoruTest::showFlipCard() ? LootBoxesDB::instance()->GetFlipCardLoot(tableName) : nullptr;
    auto* screen = table ? NavigationManager::instance()->GetObject<FlipCardScreen>() : nullptr;
    if (screen) screen->Show(*table);
}

void FlipCardScreen::Show(const FlipCardLoot& table) {
    loot = table.GetLoot();
    isLeaving = false; // as he may have left the last one
    if (!NavigationManager::instance()->ContainsLayer(&Owner()))
        NavigationManager::instance()->Push(this, true);
    Init();
}

void FlipCardScreen::Init() {
    // An earlier game's routines must not go on over the cards that are laid out anew here.
    StopRoutines();
    cards.clear();
    cardPool.ClearPool(false);
    const Vector2 step{cardPool.templateWidth() + cardPadding, cardPool.templateHeight() + cardPadding};
    size_t next = 0;
    for (int column = 0; column < loot.columns; column++)
        for (int row = 0; row < loot.rows && next < loot.lootList.size(); row++) {
            auto* card = cardPool.NextElement<FlipCard>();
            if (!card) return;
            // The grid is centred on the origin. Three columns lie at -1, 0 and 1 times step.x,
            // two rows at -0.5 and 0.5 times step.y. Prizes fill one column after another, and the
            // last may stay short.
            const Vector3 place{
                (static_cast<float>(column) - static_cast<float>(loot.columns - 1) / 2) * step.x,
                (static_cast<float>(row) - static_cast<float>(loot.rows - 1) / 2) * step.y, 0};
            card->Init(*this, loot.lootList[next++], place);
            cards.push_back(card);
        }
    cardPool.HideUnused();
    opened = 0;
    isChoosing = isLeaving = false;
    UITools::SetActive(Ref<Component>(topCard.Get()), false);
    UITools::SetActive(doneButton, false);
    UITools::SetActive(waitForClickWidget, false);
    Start(DoTotalFlow());
}

void FlipCardScreen::OnEnabled() {
    MenuSceneController::ShowEmptyTable();
    if (isLeaving) {
        Start(DoPickAndLeave());
        return;
    }
    // Cards are put where their own data says: the face from isOpened, the price once the free
    // picks are spent, the place from desiredLocalPosition. No part of the opening flow is played
    // again.
    for (const Ref<FlipCard>& card : cards) {
        card->SetFront(card->isOpened);
        UITools::SetActive(card->price, isOver() && !card->isOpened);
        BeginTween<ScaleTween>(card->Owner(), 0.12f, Vector3{1, 1, 1});
        BeginTween<PositionTween>(card->Owner(), moveToCenterDuration, card->desiredLocalPosition);
    }
    UITools::SetActive(Ref<Component>(topCard.Get()), false);
    UITools::SetActive(waitForClickWidget, false);
    UITools::SetActive(doneButton, isOver());
    isChoosing = true;
    ShowHint();
}

void FlipCardScreen::ShowHint() {
    // With 3 cards to keep and 1 opened this asks for 2 more; at 0 the hint changes to the price.
    const int left = loot.numberOfCardsPlayerCanKeep - opened;
    Loc::ChangeText(hint, !isChoosing ? L10N("")
                          : left > 0
                              ? Loc::Format(Loc::StrPlural("Pick {0} card", left, "Pick {0} cards"), left)
                              : Loc::Format("1 card costs {0}", priceForCard.ToPriceString()));
}

FlipCardScreen::Cards FlipCardScreen::Closed() const {
    Cards closed = cards;
    std::erase_if(closed, [](const Ref<FlipCard>& card) { return card->isOpened; });
    return closed;
}

Routine FlipCardScreen::DoTotalFlow() {
    ShowHint();
    for (const Ref<FlipCard>& card : cards) {
        BeginTween<PositionTween>(card->Owner(), moveToCenterDuration, card->desiredLocalPosition);
        UISounds::Play("place", 0.6f);
        co_await UIAnimTools::DoWaitRealTime(moveToCenterDelay);
    }
    co_await DoWaitForClick(maxSecondsWaitingForFirstClick);
    co_await DoShuffle(cards);
    isChoosing = true;
    ShowHint();
}

// The list is taken by value, so the routine holds its own cards while it waits, whatever becomes
// of the caller's.
Routine FlipCardScreen::DoTurnAll(Cards turned, bool isFront) {
    for (const Ref<FlipCard>& card : turned)
        card->Start(card->DoTurn(isFront));
    // Just longer than one DoTurn, which waits twice 0.12 seconds, as the turns run side by side
    // and are not awaited.
    co_await UIAnimTools::DoWaitRealTime(0.3f);
}

Routine FlipCardScreen::DoShuffle(Cards shuffled) {
    co_await DoTurnAll(shuffled, false);
    for (const Ref<FlipCard>& card : shuffled)
        BeginTween<PositionTween>(card->Owner(), moveToCenterDuration, Vector3{});
    co_await UIAnimTools::DoWaitRealTime(moveToCenterDuration);
    // Only the places are mixed; each card keeps its prize. Cards at A, B and C may end at C, A
    // and B. Since the places come from the given cards alone, a shuffle of the closed ones never
    // lands on an opened one.
    std::vector<Vector3> places;
    for (const Ref<FlipCard>& card : shuffled)
        places.push_back(card->desiredLocalPosition);
    UITools::Shuffle(places);
    for (size_t i = 0; i < shuffled.size(); i++) {
        // Stored as well as tweened to, because OnEnabled and the next shuffle start from this
        // value.
        shuffled[i]->desiredLocalPosition = places[i];
        BeginTween<PositionTween>(shuffled[i]->Owner(), moveToCenterDuration, places[i]);
        UISounds::Play("place", 0.6f);
        co_await UIAnimTools::DoWaitRealTime(moveToCenterDelay);
    }
    co_await UIAnimTools::DoWaitRealTime(moveToCenterDuration);
}

Routine FlipCardScreen::DoWaitForClick(float maxSeconds) {
    // Cleared first, or a tap from before this wait would end it at once. The time is counted with
    // RealDelta, apart from the game clock's Delta.
    isTapped = false;
    UITools::SetActive(waitForClickWidget, true);
    for (float waited = 0; waited < maxSeconds && !isTapped; waited += GameClock::Current().RealDelta())
        co_await NextFrame{};
    UITools::SetActive(waitForClickWidget, false);
}

void FlipCardScreen::OnCardClicked(FlipCard& card) {
    // Stops a second pick while the first is still being shown, and a second payment for the same
    // card.
    if (!isChoosing || card.isOpened) return;
    // Pay is reached only when isOver() holds, so free picks cost nothing.
    if (isOver() && !priceForCard.Pay()) { // the card stays as it is, unless he comes back with the money
        // This may run much later, so both references are tested again. The money is checked too,
        // since OnCardClicked would otherwise just make the offer once more.
        const auto tryAgain = [self = Ref(this), wanted = Ref(&card)] {
            if (self && wanted && self->priceForCard.isPlayerAbleToBuy()) self->OnCardClicked(*wanted);
        };
        const L10NString title = Loc::Format("1 card costs {0}", priceForCard.ToPriceString());
        if (!BonusLayer::Offer(title, priceForCard, tryAgain)) ShowShopToBuy(priceForCard, tryAgain);
        return;
    }
    Take(card);
    Start(DoOpen(&card));
}

void FlipCardScreen::Take(FlipCard& card) {
    card.lootElement->GiveLootToPlayer();
    card.isOpened = true;
    opened++;
    isChoosing = false;
}

void FlipCardScreen::ShowPrize(const LootElement& prize) {
    UITools::SetActive(Ref<Component>(topCard.Get()), true);
    topCard->Init(prize);
    topCard->GetTransform().SetLocalScale({0.5f, 0.5f, 1});
    BeginTween<ScaleTween>(topCard->Owner(), 0.3f, Vector3{1, 1, 1}).easing = Easing::BackOut;
    UISounds::Play(prize.cue && prize.isNew() ? "win" : "good", 0.7f);
    topCard->Start(topCard->DoAnimateFill(0.3f, 0.5f));
    topCard->Start(topCard->DoCountMoney(0.7f));
}

Routine FlipCardScreen::DoOpen(Ref<FlipCard> card) {
    ShowHint();
    UITools::SetActive(doneButton, false);
    UITools::SetActive(card->price, false);
    co_await card->DoTurn(true);
    co_await UIAnimTools::DoWaitRealTime(0.4f);
    ShowPrize(*card->lootElement);
    co_await DoWaitForClick(maxSecondsWaitingForCardClick);
    UITools::SetActive(Ref<Component>(topCard.Get()), false);
    // With no card left to buy there is nothing to choose, so the game ends by itself.
    if (Closed().empty()) {
        co_await DoExit();
        co_return;
    }
    // Equality makes this happen once, right after the last free pick. With 3 to keep it runs at
    // opened 3, and not at 4 or 5, which were paid for.
    if (opened == loot.numberOfCardsPlayerCanKeep) { // a look at what else there is, and another chance
        for (const Ref<FlipCard>& left : Closed())
            UITools::SetActive(left->price, true);
        co_await DoTurnAll(Closed(), true);
        co_await DoWaitForClick(maxSecondsWaitingForSecondClick);
        co_await DoShuffle(Closed());
    }
    UITools::SetActive(doneButton, isOver());
    isChoosing = true;
    ShowHint();
}

// When the free picks are spent this is a plain exit. Otherwise the running flow is stopped first,
// so that it can't set isChoosing again while chance picks. A second call during that time does
// nothing.
void FlipCardScreen::GoBack() {
    if (isLeaving) return;
    if (isOver()) return Callback_OnExit();
    isLeaving = true;
    isChoosing = false;
    StopRoutines();
    UITools::SetActive(waitForClickWidget, false);
    ShowHint();
    Start(DoPickAndLeave());
}

Routine FlipCardScreen::DoPickAndLeave() {
    // With 3 to keep and 1 opened, two more are taken. The closed cards are gathered anew each
    // round, because Take has just opened one, and the loop also ends if they run out first.
    for (Cards closed = Closed(); !isOver() && !closed.empty(); closed = Closed()) {
        UITools::Shuffle(closed);
        Take(*closed.front());
        ShowPrize(*closed.front()->lootElement);
        co_await UIAnimTools::DoWaitRealTime(1.2f);
    }
    co_await DoExit();
}

Routine FlipCardScreen::DoExit() {
    // Pop names no layer, so leaving waits until this screen is on top; otherwise the store above
    // it could be the one removed.
    while (NavigationManager::instance()->TopLayer() != &Owner()) // he looks into the store
        co_await NextFrame{};
    Callback_OnExit();
}

void FlipCardScreen::Callback_OnExit() {
    // Popped before the new cues are shown, so that Pop meets this screen and not theirs.
    NavigationManager::instance()->Pop();
    CueBoughtScreen::ShowAll(loot.NewCues(), {});
}
