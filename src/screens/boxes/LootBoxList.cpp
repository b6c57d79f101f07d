/*
 * Draws boxes as list items: gifts, won boxes in their slots, boxes for sale, and one slot box
 * that promises a new cue. Each container wraps its source in a ChestDescriptionBase and gives it
 * to LootBoxListItem::Init, so one item class serves them all and asks the description for state,
 * texts and progress. A click then starts the unlocking, opens the dialog, or opens the box and
 * shows its loot. The containers refill their pools from the start and hide what is left over.
 */
#include "screens/boxes/LootBoxList.h"

#include "boxes/LootBoxesBackend.h"
#include "boxes/LootShow.h"
#include "career/PlayerCareerStages.h"
#include "engine/core/Operations.h"
#include "engine/widgets/Tween.h"
#include "foundation/switches/KoruTest.h"
#include "multiplayer/MultiplayerRooms.h"
#include "screens/boxes/LootBoxDialog.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <utility>

DESCRIBED(LootBoxListItem)
DESCRIBED(LootBoxList)
DESCRIBED(NewCueBox)
DESCRIBED(PurchasableChestContainer)

// ---- One box ----

void LootBoxListItem::ListOperations(OperationList& list) { list.Add("OnClick", &LootBoxListItem::OnClick); }

void LootBoxListItem::Init(std::shared_ptr<ChestDescriptionBase> description) {
    chest = std::move(description);
    // Items come from a pool and may have been left small by the arrival tween in
    // LootBoxList::Init.
    if (boxParts) boxParts->transform.SetLocalScale({1, 1, 1});
    Refresh();
}

void LootBoxListItem::Refresh() {
    if (!chest) return;
    using State = ChestDescriptionBase::State;
    const State state = chest->state();
    // A waiting box shows its timer only when some progress has been made; at 0 it is just dim.
    const bool isRunning = state == State::Opening || (state == State::Waiting && chest->progress() > 0);
    UITools::SetActive(emptyParts, state == State::Empty);
    UITools::SetActive(boxParts, state != State::Empty);
    UITools::SetActive(readyParts, state == State::Ready);
    UITools::SetActive(timerParts, isRunning);
    // The fill keeps at least 2 percent, so a box at 0 still shows a trace of its bar.
    UITools::SetFill(timerFill, std::clamp(chest->progress(), 0.02f, 1.0f));
    if (const BoxDescriptor* box = chest->box()) UITools::ChangeSprite(boxSprite, box->spriteName);
    const bool isDim = state == State::Closed || state == State::Waiting;
    UITools::SetAlpha(Ref<Widget>(boxSprite.Get()), isDim ? 0.6f : 1);
    Loc::ChangeText(headlineLabel, chest->headline());
    UITools::ChangeStyle(Ref<Widget>(headlineLabel.Get()), state == State::Ready     ? "Text.Gain"
                                                           : state == State::Opening ? "Text.Accent"
                                                                                     : "Text");
    Loc::ChangeText(lineLabel, chest->line());
    Loc::ChangeText(emptyLabel, chest->line());
    UITools::SetActive(emptyMark, !Loc::IsNullOrEmpty(chest->line()));
    const LootBoxesBackend& boxes = *LootBoxesBackend::instance();
    // Only free boxes and boxes for wins can stack, and the description's class tells which
    // counter applies. The badge appears from 2 on, as a single box needs no number.
    const int stacked = dynamic_cast<FreeChestDescription*>(chest.get())   ? boxes.stackedFreeBoxes()
                        : dynamic_cast<WinsChestDescription*>(chest.get()) ? boxes.stackedProgressBoxes()
                                                                           : 0;
    UITools::SetActive(stackedParts, stacked > 1);
    UITools::ChangeText(stackedLabel, stacked);
}

bool LootBoxListItem::MayOpenWonBox() const {
    using State = ChestDescriptionBase::State;
    // A cast from a null chest gives null, so an item that was never filled answers false.
    const auto* slot = dynamic_cast<const SlotDescription*>(chest.get());
    return slot && (slot->state() == State::Ready || slot->state() == State::Closed);
}

bool LootBoxListItem::IsWonBoxOpening() const {
    return dynamic_cast<const SlotDescription*>(chest.get()) &&
           chest->state() == ChestDescriptionBase::State::Opening;
}

void LootBoxListItem::OnClick() {
    if (!chest || chest->state() == ChestDescriptionBase::State::Empty) return;
    // Asked before the state is looked at, because without the server's time a free box can be
    // neither opened nor shown in the dialog.
    if (dynamic_cast<FreeChestDescription*>(chest.get()) && !TimeProvider::Server().IsTimeKnown())
        return BrisaDialog::instance()->Tell(
            L10N("no internet connection").ToTitle(),
            Loc::Format("{0}\n{1}", L10N("An internet connection is required to unlock this box!"),
                        L10N("Please check your internet connection and try again!")));
    using State = ChestDescriptionBase::State;
    const BoxDescriptor* box = chest->box();
    // A closed Box1 starts at once, without the dialog. Other closed boxes, and those that are
    // opening, waiting or for sale, go to the dialog below; a ready one passes both tests and is
    // opened.
    if (chest->state() == State::Closed && box && box->type == LootBoxType::Box1)
        return chest->StartOpening();
    if (chest->state() != State::Ready) return LootBoxDialog::Show(chest);
    if (const auto loot = chest->Open()) LootShow::Show(*loot);
}

// ---- All of them ----

void LootBoxList::OnEnabled() {
    // Done before Init, so that boxes given here are already in their slots when the list is
    // drawn.
    for (const auto* road : {PlayerCareerStages::instance(), PlayerCareerStages::Tournaments()})
        road->GiveOwedBoxes(); // a box that was opened here has left a place
    boxAdded = LootBoxesBackend::instance()->onAddedToSpace.Subscribe([this] { Init(); });
    Init();
}

void LootBoxList::Init() {
    giftPool.ClearPool(false);
    slotPool.ClearPool(false);
    // A server's rooms may all be closed to a newcomer.
    const auto& rooms = MultiplayerRooms::Active().rooms;
    // The two gifts are left out when boxes are disabled or the first room is locked. An empty
    // room list counts as not locked, and the test for it also guards front().
    if (!LootBoxesDB::instance()->disable && (rooms.empty() || !rooms.front().isLocked())) {
        if (auto* item = giftPool.NextElement<LootBoxListItem>())
            item->Init(std::make_shared<FreeChestDescription>());
        if (auto* item = giftPool.NextElement<LootBoxListItem>())
            item->Init(std::make_shared<WinsChestDescription>());
    }
    LootBoxesBackend& boxes = *LootBoxesBackend::instance();
    // Taking the list empties it, so an arrival is played once and the next Init shows the same
    // box at full size.
    const auto arrived = std::exchange(boxes.justOccupiedSpaces, {});
    for (const LootBoxSpace& space : boxes.lootSpaces()) {
        auto* item = slotPool.NextElement<LootBoxListItem>();
        // The pool has no further item to give, so the remaining spaces are not drawn.
        if (!item) break;
        item->Init(std::make_shared<SlotDescription>(space.index));
        if (std::ranges::find(arrived, space.index) == arrived.end() || !item->boxParts) continue;
        // It has just come. Its place stays as wide as it is, so that the row keeps still.
        item->boxParts->transform.SetLocalScale({0.6f, 0.6f, 1});
        BeginTween<ScaleTween>(*item->boxParts, 0.35f, Vector3{1, 1, 1}).easing = Easing::BackOut;
    }
    giftPool.HideUnused();
    slotPool.HideUnused();
    UITools::SetActive(line, giftPool.usedCount() > 0);
}

const std::vector<PurchasableChest::Offer>& PurchasableChestContainer::GetChests() const {
    // A set name that matches nothing falls back to the plain chests list.
    const auto set = std::ranges::find(chestSets, KoruTest::chestSetName(), &ChestsSet::name);
    return set == chestSets.end() ? chests : set->chests;
}

// Gives the first occupied slot that holds a Box1 with a guaranteed new cue and is ready or
// closed. One that is already opening is passed over, and null means there is none. The pointer
// leads into the backend's own spaces.
LootBoxSpace* NewCueBox::Place() {
    for (LootBoxSpace& space : LootBoxesBackend::instance()->lootSpaces()) {
        if (!space.isOccupied() || space.boxType() != LootBoxType::Box1 ||
            space.subtype() != LootBoxSubtype::GuaranteeNewCue)
            continue;
        const auto state = SlotDescription(space.index).state();
        if (state == ChestDescriptionBase::State::Ready || state == ChestDescriptionBase::State::Closed)
            return &space;
    }
    return nullptr;
}

void NewCueBox::Refresh() {
    const LootBoxSpace* place = Place();
    // Place passes over a box once it is opening, so the one shown last is kept here; without this
    // it would vanish as soon as the player starts it.
    if (!place && shown && shown->isOpening()) place = shown; // he looks on
    // The exchange stores the new place and gives back the former one, so the item is filled again
    // only when the place has changed. With no place, shown keeps its last value and the box is
    // just hidden.
    if (place && std::exchange(shown, place) != place)
        box->Init(std::make_shared<SlotDescription>(place->index));
    UITools::SetActive(Ref<Component>(box.Get()), place != nullptr);
}

void PurchasableChestContainer::OnEnabled() {
    elements.ClearPool(false);
    for (const auto& offer : GetChests())
        if (auto* item = elements.NextElement<LootBoxListItem>())
            item->Init(std::make_shared<PurchasableChest>(offer));
    elements.HideUnused();
}
