#include "screens/editor/ChallengeRoomsView.h"

#include "editor/UserChallenge.h"
#include "editor/UserCreatedChallenges.h"
#include "engine/core/Operations.h"
#include "screens/editor/LevelEditorScreen.h"
#include "screens/editor/TableFromAbove.h"
#include "screens/goods/Purse.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/BeginAtLeft.h"

#include <algorithm>
#include <ranges>

DESCRIBED(ChallengeRoomListItem)
DESCRIBED(ChallengeRoomsView)

namespace {

// None: the player has laid no stage there.
const UserChallenge* LatestOn(const ChallengeRoomsDB::Room& room) {
    const auto stages = UserCreatedChallenges::instance()->All() | std::views::reverse;
    const auto found = std::ranges::find(stages, &room, [](const auto& stage) { return &stage->room(); });
    return found == stages.end() ? nullptr : found->get();
}

// Takes the place of the list of rooms; a stage there that is still empty comes first.
void LayOn(const ChallengeRoomsDB::Room& room) {
    auto& stages = *UserCreatedChallenges::instance();
    const auto empty = std::ranges::find_if(stages.All(), [&](const auto& stage) {
        const Challenge& position = stage->Position();
        return position.balls.empty() && position.props.empty() && stage->room().roomName == room.roomName;
    });
    const auto stage = empty != stages.All().end() ? *empty : stages.AddNew(room);
    NavigationManager::instance()->Pop(false, false);
    LevelEditorScreen::Open(stage);
}

} // namespace

// ---- A table ----

void ChallengeRoomListItem::ListOperations(OperationList& list) {
    list.Add("OnClick", &ChallengeRoomListItem::OnClick);
}

void ChallengeRoomListItem::Init(const ChallengeRoomsDB::Room& shown) {
    room = &shown;
    const bool isOpen = room->isOwned() && !room->lockCondition.isLocked();
    if (table) {
        const UserChallenge* latest = LatestOn(*room);
        Challenge position;
        room->ApplyTo(position);
        table->Show(latest ? latest->Position() : position);
        table->SetCloth(room->cloth);
    }
    Loc::ChangeText(titleLabel, L10N(room->displayName));
    Loc::ChangeText(descriptionLabel, room->lockCondition.isLocked() ? room->lockCondition.lockExplanation()
                                                                     : L10N(room->description));
    Loc::ChangeText(buttonLabel, isOpen ? L10N("place balls").ToTitle()
                                 : room->lockCondition.isLocked()
                                     ? L10N("locked").ToTitle()
                                     : Loc::Format("buy {0}", room->price.ToPriceString()).ToTitle());
    UITools::SetActive(lockedParts, room->lockCondition.isLocked());
    for (size_t i = 0; i < fillContainers.size(); i++) {
        const bool isShown = i < room->properties.size();
        UITools::SetActive(fillContainers[i].fill, isShown);
        UITools::SetActive(fillContainers[i].label, isShown);
        if (!isShown) continue;
        Loc::ChangeText(fillContainers[i].label, L10N(room->properties[i].text));
        UITools::SetFill(fillContainers[i].fill, room->properties[i].fill);
    }
}

void ChallengeRoomListItem::OnClick() {
    if (!room) return;
    if (room->lockCondition.isLocked())
        return BrisaDialog::instance()->Tell(L10N("room locked").ToTitle(),
                                             room->lockCondition.lockExplanation());
    if (room->isOwned()) return LayOn(*room);
    if (!room->price.isPlayerAbleToBuy())
        return ShowShopFor(room->price, [self = Ref(this)] {
            if (self && self->room->price.isPlayerAbleToBuy()) self->OnClick();
        });
    BrisaDialog::instance()->ShowYesNo(
        L10N("Purchase room?"), Loc::Format("Purchase room for {0}?", room->price.ToPriceString()),
        L10N("yes").ToTitle(), L10N("no").ToTitle(), [bought = room](bool isYes) {
            NavigationManager::instance()->Pop();
            if (isYes && bought->PayAndOwn()) LayOn(*bought);
        });
}

// ---- All of them ----

void ChallengeRoomsView::Open() { NavigationManager::Open<ChallengeRoomsView>(); }

void ChallengeRoomsView::OnEnabled() {
    Init();
    Start(BeginAtLeft(elementPool, scrollView, 24));
}

void ChallengeRoomsView::Init() {
    elementPool.ClearPool(false);
    for (const auto& room : ChallengeRoomsDB::instance()->rooms)
        if (auto* item = elementPool.NextElement<ChallengeRoomListItem>()) item->Init(room);
    elementPool.HideUnused();
}
