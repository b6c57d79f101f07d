/*
 * Decides where the player goes once a match in a room is over. LeadOnFromRoom does nothing unless
 * the room list is in the navigation stack and the result belongs to a room match that was not
 * against a friend. It first returns to the rooms if there is a reason to, then adds at most one
 * thing more: the message about the consolation box, or else a training.
 */
#include "screens/online/AfterRoom.h"

#include "boxes/LootBoxesBackend.h"
#include "career/TrainingChallenges.h"
#include "foundation/switches/KoruTest.h"
#include "multiplayer/MultiplayerRooms.h"
#include "play/GameDoneParams.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/career/PoolPlayerCareerLayer.h"
#include "screens/career/TrainingDetailsScreen.h"
#include "screens/online/RoomSelectButton.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/TrainerDialogLayer.h"

#include <algorithm>

namespace {

bool CanPayFeeOf(const RoomInfo& room) {
    const CurrencyType currency = MultiplayerRooms::instance()->multiplayerCurrencyType;
    // A balance equal to the fee is enough: 100 pays for a room that costs 100.
    return KoruPlayerSettings::instance()->walletManager->CurrencyCount(currency) >= room.fee;
}

// Whoever has played long enough in one room, and could pay for another, looks at all of them again.
bool ShouldLookAround(const std::vector<RoomInfo>& rooms, bool hasWon) {
    const TrainingChallenges& trainings = *TrainingChallenges::instance();
    const auto isOpen = [](const RoomInfo& room) {
        return room.room != MultiplayerRoomType::Training && !room.isOffline && !room.isLocked();
    };
    const auto affordable =
        std::ranges::count_if(rooms, [&](const RoomInfo& room) { return isOpen(room) && CanPayFeeOf(room); });
    // A single open room is reason enough, whatever it costs. Otherwise at least two must be
    // affordable: with a balance of 120 and fees of 50, 100 and 500 there are two, and then the
    // trainings have their say. After a defeat, dontVisitRoomsIfFail can still prevent the visit.
    return trainings.alwaysVisitRooms || std::ranges::count_if(rooms, isOpen) == 1 ||
           (affordable >= 2 && trainings.shouldVisitMultiplayerRooms() &&
            (hasWon || !trainings.dontVisitRoomsIfFail));
}

} // namespace

void LeadOnFromRoom(const GameDoneParams& result) {
    NavigationManager& screens = *NavigationManager::instance();
    auto* all = screens.GetObjectFromStack<MultiplayerRoomSelect>();
    if (!all || !result.roomInfo || !result.gameParams || result.gameParams->multiplayerParams.isPlayVSFriend)
        return;
    MultiplayerRooms& rooms = *result.roomInfo->rooms;
    // Kept in a variable because it counts twice: it leads to the rooms here, and further down it
    // holds back the training.
    const bool isNewOpen = rooms.UnlockedRoomThatHasNotBeenSeen() != nullptr;
    if (isNewOpen || result.isConsoled || !CanPayFeeOf(*result.roomInfo) ||
        LootBoxesBackend::instance()->isProgressBoxAvailable() ||
        ShouldLookAround(rooms.rooms, result.winnerIndex == 0))
        screens.GoToOrPush(&all->Owner());

    if (result.isConsoled)
        return TrainerDialogLayer::instance()->ShowOk(
            L10N("Congratulations on playing a great match! Take this box as a reward!"),
            L10N("ok").ToTitle(), {});
    TrainingChallenges& trainings = *TrainingChallenges::instance();
    if (isNewOpen || !trainings.shouldShowTraining() || KoruTest::goToRoomLayerInsteadOfTraining()) return;
    if (!KoruTest::goToCareerLayerInsteadOfTraining()) return TrainingDetailsScreen::Open();
    // On the way to the career the training is noted as shown from here, before the screen
    // changes.
    trainings.OnShowTraining();
    PoolPlayerCareerLayer::GoToCareer();
}
