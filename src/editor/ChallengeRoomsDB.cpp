/*
 * Tells whether a room belongs to the player, sells it, copies its settings into a challenge, and
 * looks up rooms and ratings with a fallback when none matches. What was bought is kept in
 * PlayerInventory under a key made from the room's name; the room itself is not changed by any of
 * this.
 */
#include "editor/ChallengeRoomsDB.h"

#include "economy/PlayerInventory.h"
#include "play/GameRecord.h"
#include "play/stages/PoolChallenges.h"

#include <algorithm>

DESCRIBED(ChallengeRoomsDB)

namespace {
// This key is saved with the player's things, so another prefix would leave bought rooms unowned.
std::string OwnedId(const ChallengeRoomsDB::Room& room) { return "USER_ROOMS" + room.roomName; }
} // namespace

bool ChallengeRoomsDB::Room::isOwned() const {
    return price.isFree() || PlayerInventory::instance()->IsOwned(OwnedId(*this));
}

bool ChallengeRoomsDB::Room::PayAndOwn() const {
    if (isOwned()) return true;
    // The lock is tested before Pay, since Pay already takes the money. A room that is owned never
    // comes this far, so it is not paid for twice.
    if (lockCondition.isLocked() || !price.Pay()) return false;
    PlayerInventory::instance()->BuyItem(OwnedId(*this), false);
    return true;
}

void ChallengeRoomsDB::Room::DifficultyDefinition::ApplyToChallenge(Challenge& challenge) const {
    challenge.aimLengthMult = aimLengthMult;
    challenge.aimingPressure = aimingPressure;
    challenge.aimingType = aimingType;
    challenge.useRoom = useRoom;
    challenge.roomType = roomType;
}

const ChallengeRoomsDB::Room::DifficultyDefinition* ChallengeRoomsDB::Room::selectedDifficulty() const {
    // Has to come before the clamp, whose upper bound would be -1 here. With three difficulties an
    // index of 5 gives the last and -1 the first.
    if (difficulties.empty()) return nullptr;
    return &difficulties[static_cast<size_t>(
        std::clamp(difficultyIndex, 0, static_cast<int>(difficulties.size()) - 1))];
}

void ChallengeRoomsDB::Room::ApplyTo(Challenge& challenge) const {
    challenge.rulesName = rulesName;
    challenge.tableConfigIndex = tableConfigIndex;
    challenge.arenaIndex = arenaIndex;
    challenge.playerType = playerType;
    challenge.controlsIndex = controlsIndex;
    challenge.shouldOverridePlayerType = challenge.shouldOverrideControlsIndex = true;
    challenge.rewindCost = rewindCost;
    challenge.numRewinds = freeReplaysWhenPlaying;
    challenge.energyRequired = energyWhenPlaying;
    challenge.creationVersion = minClientVersionThatCanPlay;
    if (const DifficultyDefinition* difficulty = selectedDifficulty())
        difficulty->ApplyToChallenge(challenge);
}

std::vector<PoolBallType> ChallengeRoomsDB::Room::BallsForRule() const {
    const GameRecord& game = GameRecord::Of(rulesName);
    const PoolBallType first = game.isSnooker() ? PoolBallType::RedBall : PoolBallType::PoolBall1;
    constexpr int colours = 7,
                  numbers = 15; // positions may have any ball, unless its number says when it is on
    // The types are counted up from the first one, so the enumerators must follow each other
    // without a gap. A game that plays the lowest ball with nine balls gets ten entries:
    // DontTouchType and then balls 1 to 9.
    const int count = game.isSnooker()                    ? colours
                      : game.on == GameRecord::On::Lowest ? game.balls.value
                                                          : numbers;
    std::vector<PoolBallType> types{PoolBallType::DontTouchType};
    for (int i = 0; i < count; i++)
        types.push_back(static_cast<PoolBallType>(static_cast<int>(first) + i));
    return types;
}

const ChallengeRoomsDB::Room& ChallengeRoomsDB::GetRoomForName(const std::string& roomName) const {
    // Static, because a reference is returned and must outlive the call when there are no rooms at
    // all.
    static const Room none;
    const auto found = std::ranges::find(rooms, roomName, &Room::roomName);
    return found != rooms.end() ? *found : rooms.empty() ? none : rooms.front();
}

const ChallengeRoomsDB::DifficultyDescriptor* ChallengeRoomsDB::GetDifficultyForRating(int rating) const {
    if (difficultyDescriptors.empty()) return nullptr;
    const auto found = std::ranges::find(difficultyDescriptors, rating, &DifficultyDescriptor::rating);
    return found == difficultyDescriptors.end() ? &difficultyDescriptors.back() : &*found;
}
