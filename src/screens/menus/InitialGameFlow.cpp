/*
 * Takes a new player from the first lesson to the screen where he continues, and points out loot
 * boxes he can open. Guidance is written as routines that look at the screens anew in each frame,
 * so it waits while something else lies on top. LeadToBox and LeadToCueBox find a box, LeadTo
 * lights one item and reports whether it was tapped, and LeadInside follows the tap until the box
 * opens. The highlighter and the list of highlightable items are shared state, which is why older
 * routines are stopped before a new start.
 */
#include "screens/menus/InitialGameFlow.h"

#include "boxes/LootBoxesBackend.h"
#include "career/PlayerCareerStages.h"
#include "engine/core/Application.h"
#include "foundation/switches/KoruTest.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/WalletManager.h"
#include "screens/boxes/LootBoxList.h"
#include "screens/career/CareerDetailsScreen.h"
#include "screens/career/PoolPlayerCareerLayer.h"
#include "screens/career/VariantCareerMainScreen.h"
#include "screens/menus/AchievementToolTip.h"
#include "screens/menus/FirstLesson.h"
#include "screens/online/RoomSelectButton.h"
#include "ui/guidance/HighlightDB.h"
#include "ui/guidance/HighlighterLayer.h"
#include "ui/navigation/NavigationManager.h"

#include <algorithm>
#include <memory>

DESCRIBED(InitialGameFlow)

void InitialGameFlow::StartInitialFlow() {
    if (FirstLesson::IsOpen()) Restart();
}

// Guidance that still runs is stopped first, as the lesson will start its own at the end. Without
// a FirstLesson among the screens nothing more happens.
void InitialGameFlow::Restart() {
    StopRoutines();
    if (auto* lesson = NavigationManager::instance()->GetObject<FirstLesson>())
        lesson->Begin([self = Ref(this)] {
            // The flow may be gone by the time the lesson ends, hence the Ref instead of a plain
            // pointer.
            if (self) self->OnLessonOver();
        });
}

// The match's screen is still open, and goes with all others.
void InitialGameFlow::OnLessonOver() {
    // Noted before any screen changes, so that a game closed from here on does not begin with the
    // lesson again.
    KoruPlayerSettings::instance()->model.Change([](auto& player) { player.shownTutorial = true; });
    NavigationManager& screens = *NavigationManager::instance();
    // The two switches below end the flow on a career screen, without a gift and without guidance.
    if (KoruTest::isVariantCareer()) {
        screens.ClearAllLayers(false);
        screens.Push(screens.GetStartLayerSceneObject(), false); // the levels have no tabs, but a way back
        return VariantCareerMainScreen::Open();
    }
    if (KoruTest::skipTutorialBoxes()) {
        screens.ClearAllLayers(false);
        return CareerDetailsScreen::StartFirstStage();
    }
    GoToRoomSelectScreen(); // first, or the box would also fly to it from the screen before
    GiveLootBox();
    Start(toBox, LeadToBox());
}

void InitialGameFlow::GiveLootBox() {
    // With no free space no gift is placed.
    if (LootBoxSpace* space = LootBoxesBackend::instance()->FirstFreeSpace())
        space->PlaceBoxInSpace(LootBoxType::Box1, LootBoxSubtype::CantGetNewCue, 0, false, false);
}

void InitialGameFlow::GoToRoomSelectScreen() {
    NavigationManager& screens = *NavigationManager::instance();
    // Rooms that are already open are uncovered by closing what lies above them. Otherwise all
    // layers go and the rooms are pushed as the first one.
    if (auto* rooms = screens.GetObjectFromStack<MultiplayerRoomSelect>())
        return screens.PopTillLayer(&rooms->Owner(), true);
    screens.ClearAllLayers(false);
    screens.Push(screens.GetObjectOrDefault<MultiplayerRoomSelect>(KoruTest::multiplayerRoomsScreenName()),
                 true);
}

// ---- To the box ----

void InitialGameFlow::GoOnToFirstBox() {
    auto* flow = NavigationManager::instance()->GetObject<InitialGameFlow>();
    // A running toBox already leads there, and a second routine would compete with it for the
    // highlighter.
    if (!flow || flow->toBox.IsRunning() || FirstLesson::HasPlayed()) return;
    const auto isFromLesson = [](const LootBoxSpace& place) { // only a match in a room gives another one
        return place.isOccupied() && place.subtype() == LootBoxSubtype::CantGetNewCue;
    };
    if (std::ranges::any_of(LootBoxesBackend::instance()->lootSpaces(), isFromLesson))
        flow->Start(flow->toBox, flow->LeadToBox());
}

// The first item in list order whose box may be opened, or null while the list is not registered
// or holds none.
HighlightableItem* InitialGameFlow::FirstBoxToOpen() {
    const auto* list = HighlightDB::instance()->GetItemsList("LootBoxListItem");
    if (!list) return nullptr;
    for (const Ref<HighlightableItem>& item : list->items) {
        const auto* box = item->Get<LootBoxListItem>();
        if (box && box->MayOpenWonBox()) return item.Get();
    }
    return nullptr;
}

// Starts over whenever the highlight ends without a tap, for instance because another layer came
// up. One tap ends the loop for good, whatever LeadInside then meets.
Routine InitialGameFlow::LeadToBox() {
    const auto top = [] { return NavigationManager::instance()->TopLayer(); };
    for (bool isTapped = false; !isTapped;) {
        co_await NextFrame{}; // the list fills itself
        if (!top() || !top()->Get<MultiplayerRoomSelect>()) continue;
        if (!KoruPlayerSettings::instance()->Model().multiplayerTutorialShown) continue; // the welcome first
        const Ref<SceneObject> rooms = top();
        const Ref<HighlightableItem> box = FirstBoxToOpen();
        if (!box) continue;
        co_await LeadTo(*box, L10N("You've earned a box!"), L10N("Tap to start opening"), isTapped);
        if (isTapped) co_await LeadInside(box, rooms);
    }
}

Routine InitialGameFlow::LeadInside(Ref<HighlightableItem> box, Ref<SceneObject> screen,
                                    const LootBoxSpace* gift) {
    // Refers to the parameter in this routine's own frame, so it stays valid through each wait. A
    // box that is gone counts as not opening.
    const std::function<bool()> isOpening = [&box] {
        return box && box->Get<LootBoxListItem>()->IsWonBoxOpening();
    };
    for (bool isTapped = false;;) {
        co_await NextFrame{};
        // Looked for before the box itself, because further down another layer above `screen`
        // merely makes the loop wait.
        if (HighlightableItem* button = HighlightDB::instance()->GetItem("LootBoxDialog.PurchaseButton")) {
            // The full price is added, not the difference: with 4 in the purse and a price of 10
            // he gets 10, pays 10 and keeps his 4.
            if (const auto price = gift ? gift->currentPriceToOpen() : SingleCurrencyPrice();
                !price.isPlayerAbleToBuy())
                KoruPlayerSettings::instance()->walletManager->AddCurrency(price.currency, price.cost);
            co_await LeadTo(*button, L10N(""), L10N("Tap to see what is inside!"), isTapped);
            co_return;
        }
        if (!box || !box->IsActive()) co_return;
        if (NavigationManager::instance()->TopLayer() != screen.Get()) continue; // a question comes first
        // Passing isOpening ends this highlight when the waiting time is over. The next round then
        // finds the box ready and shows the other text.
        if (isOpening())
            co_await LeadTo(*box, L10N(""), L10N("Wait.... or tap again"), isTapped, isOpening);
        else if (box->Get<LootBoxListItem>()->MayOpenWonBox())
            co_await LeadTo(*box, L10N(""), L10N("Tap to see what is inside!"), isTapped);
        else
            co_return; // it is open
    }
}

void InitialGameFlow::SelectGetNewCueBoxIfPossible(const UILayer& screen) {
    auto* flow = NavigationManager::instance()->GetObject<InitialGameFlow>();
    if (!flow || !NewCueBox::Place()) return;
    // Ends guidance towards the lesson's box too, so that two routines do not light different
    // items.
    flow->StopRoutines();
    flow->Start(flow->LeadToCueBox(&screen.Owner()));
}

Routine InitialGameFlow::LeadToCueBox(Ref<SceneObject> screen) {
    // Two frames in a row on top are needed. Top, covered, top, top counts 1, 0, 1, 2, so a screen
    // seen for a single frame between two others does not start the guidance.
    for (int frames = 0; frames < 2;) { // the screen comes, and what else is to be told or opened first
        co_await NextFrame{};
        if (!screen) co_return;
        frames = NavigationManager::instance()->TopLayer() == screen.Get() ? frames + 1 : 0;
    }
    // Looked up again after the wait, since the box may have been opened or moved meanwhile.
    const LootBoxSpace* place = NewCueBox::Place();
    HighlightableItem* box = FirstBoxToOpen();
    if (!place || !box) co_return;
    const bool opensAtOnce = place->isReadyToOpen() || place->isFreeToOpen();
    bool isTapped = false;
    // Named: g++ 12 destroys twice what a choice within a co_await makes.
    const L10NString title = opensAtOnce ? L10N("") : L10N("new box!").ToTitle();
    const L10NString text = opensAtOnce ? L10N("Tap to Open!") : L10N("Tap to start opening");
    co_await LeadTo(*box, title, text, isTapped);
    // A box that opens at once needs no more help after the tap. For the others `place` tells
    // LeadInside the price to cover.
    if (isTapped && !opensAtOnce) co_await LeadInside(box, screen, place);
}

// `isTapped` lives in the caller's frame, which stays alive as long as the caller awaits this
// routine. It is written just before the end, so leaving early keeps the caller's value.
Routine InitialGameFlow::LeadTo(HighlightableItem& item, L10NString title, L10NString text, bool& isTapped,
                                std::function<bool()> isWaiting) {
    HighlighterLayer* highlight = HighlighterLayer::instance();
    // Taken before the first wait: the item may vanish while the news is open, and from then on
    // `shown` is asked instead of `item`.
    const Ref<HighlightableItem> shown = &item;
    const Ref<AchievementToolTip> news = Application::Current().scene.Find<AchievementToolTip>();
    while (news && news->IsPanelOpen()) // together neither could be touched
        co_await NextFrame{};
    if (!highlight || !shown) co_return;
    highlight->ShowItem(shown.Get());
    highlight->SetText(title, text);
    highlight->SetTopArrowActive(!isWaiting);
    // Shared with the click handler, because the item may keep the handler longer than this
    // routine runs.
    const auto tapped = std::make_shared<bool>(false);
    shown->onClick = [tapped] { *tapped = true; };
    while (!*tapped && highlight->IsShowing(shown.Get()) && (!isWaiting || isWaiting()))
        co_await NextFrame{};
    isTapped = *tapped;
    highlight->ReturnActiveItem();
}
