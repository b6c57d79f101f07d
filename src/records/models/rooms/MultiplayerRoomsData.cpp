/*
 * Pairs the members of the player's room history with field numbers; these types lie in
 * ProtoModels itself and not in ProtoModels::Snooker like the room setup.
 */
#include "records/models/rooms/MultiplayerRoomsData.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(MultiplayerRoomsData::MultiplayerRoomData::RoomSponsorship::Sponsorship::Reward, FIELD(1, type),
       FIELD(2, cost));
// Type counts from 0 in the order of its names, so Win is 0 and Base is 3, and a name put in
// before Base would shift it. reward is number 4 here but 1 in Sponsorship.
RECORD(MultiplayerRoomsData::MultiplayerRoomData::RoomSponsorship::Sponsorship::Task, FIELD(1, type),
       FIELD(2, count), FIELD(3, countAchieved), FIELD(4, reward), FIELD(5, isRewardClaimed),
       FIELD(6, taskId), FIELD(7, isTaskCompleted));
RECORD(MultiplayerRoomsData::MultiplayerRoomData::RoomSponsorship::Sponsorship, FIELD(1, reward),
       FIELD(2, tasks), FIELD(3, cueName), FIELD(4, isClaimed), FIELD(5, currentUpdateIteration));
RECORD(MultiplayerRoomsData::MultiplayerRoomData::RoomSponsorship, FIELD(1, sponsorships),
       FIELD(2, timeOfLastUpdate), FIELD(3, currentUpdateIteration));
RECORD(MultiplayerRoomsData::MultiplayerRoomData, FIELD(1, roomType), FIELD(2, roomName),
       FIELD(3, timesPlayed), FIELD(4, seenUnlocked), FIELD(5, totalCashWon), FIELD(6, wonGames),
       FIELD(7, wonGamesInRow), FIELD(8, roomSponsorship));
RECORD(MultiplayerRoomsData::BrokenOffMatch, FIELD(1, service), FIELD(2, fee), FIELD(3, rating),
       FIELD(4, winsInRow));
RECORD(MultiplayerRoomsData, FIELD(1, rooms), FIELD(2, brokenOff));
