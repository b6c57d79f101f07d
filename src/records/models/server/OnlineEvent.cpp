/*
 * Supplies the record tables for online events as the server describes them, for the lists that
 * carry events or messages, and for the player's own progress. Nested records come under their
 * full names, and each has its own numbers.
 */
#include "records/models/server/OnlineEvent.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(OnlineEvent::DataPoint, FIELD(1, name), FIELD(2, data_string));
RECORD(OnlineEvent::InfoPanel, FIELD(1, imageUrl), FIELD(2, title), FIELD(3, footer), FIELD(4, main),
       FIELD(5, buttonList));
// One record is a single button with a text and an address; InfoPanel holds a list of them under
// number 5.
RECORD(OnlineEvent::ButtonList, FIELD(1, text), FIELD(2, url));
RECORD(OnlineEvent::EventMessage, FIELD(1, sender_image), FIELD(2, promoted_player_image),
       FIELD(3, promoted_player_name), FIELD(4, title), FIELD(5, open_link), FIELD(6, message));
RECORD(OnlineEvent, FIELD(1, startTimeTimestamp), FIELD(2, endTimeTimestamp), FIELD(3, name),
       FIELD(4, eventId), FIELD(5, min_client_version), FIELD(6, data), FIELD(7, imageUrl),
       FIELD(8, description), FIELD(9, panel), FIELD(10, messages));
RECORD(OnlineEventsList, FIELD(1, serverTimeTimestamp), FIELD(2, eventsList));
RECORD(OnlineEventMessageList, FIELD(1, messages));
// Jumps from 7 to 10, so stageStats and likes are 10 and 11 and not 8 and 9.
RECORD(OnlineEventsData::OnlineEventData, FIELD(1, id), FIELD(2, highestKnownRank), FIELD(3, challenges),
       FIELD(4, startTimestamp), FIELD(5, endTimestamp), FIELD(6, highestScore),
       FIELD(7, highestKnownRankName), FIELD(10, stageStats), FIELD(11, likes));
RECORD(OnlineEventsData::OnlineEventScore, FIELD(1, score), FIELD(2, score2), FIELD(3, stars));
RECORD(OnlineEventsData::LikesData, FIELD(1, playerId), FIELD(2, replayId));
RECORD(OnlineEventsData::StageStats, FIELD(1, timesPlayed), FIELD(2, timesPlayedSinceScoreIncrease),
       FIELD(3, totalCashSpent));
RECORD(OnlineEventsData, FIELD(1, events));
