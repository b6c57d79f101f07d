/*
 * Pairs the members of the leaderboard, prize, answer and winnings records with field numbers.
 * Numbers are local to a record, so the same name can have another number elsewhere: totalInLead
 * is 6 in a leaderboard but 5 in a LeadPosition. The unknownFields members of the header are left
 * out of the lists.
 */
#include "records/models/career/Lead.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

// The numbers run from 1 to 11 and then jump to 20 for rank2, so 12 to 19 are unused in this
// record.
RECORD(Lead::Leaderboard::Ranking, FIELD(1, name), FIELD(2, playerId), FIELD(3, stars), FIELD(4, country),
       FIELD(5, score), FIELD(6, leaderboardIndex), FIELD(7, imageUrl), FIELD(8, score2),
       FIELD(9, scoreComposit), FIELD(10, replayId), FIELD(11, replayLikes), FIELD(20, rank2));
RECORD(Lead::Leaderboard::Prize, FIELD(1, prize_rank), FIELD(2, prize_cash), FIELD(3, prize_coins),
       FIELD(4, name), FIELD(5, min_rank), FIELD(6, max_rank), FIELD(7, min_rank_value_type),
       FIELD(8, max_rank_value_type), FIELD(9, prize_group_id), FIELD(10, rewards));
RECORD(Lead::Leaderboard, FIELD(1, name), FIELD(2, rankings), FIELD(3, player), FIELD(4, prizes),
       FIELD(5, winnings), FIELD(6, totalInLead));
RECORD(Lead::SegmentedLeaderboard::RankRange::Prizes, FIELD(1, gets_coins), FIELD(2, gest_cash));
RECORD(Lead::SegmentedLeaderboard::RankRange, FIELD(1, name), FIELD(2, prizes), FIELD(3, players));
RECORD(Lead::SegmentedLeaderboard, FIELD(1, name), FIELD(2, priority), FIELD(3, rankRange), FIELD(4, player),
       FIELD(5, winnings), FIELD(6, totalInLead));
RECORD(Lead, FIELD(1, competitionIndex), FIELD(2, leaderboards), FIELD(3, compEndTimestamp));
RECORD(CombinationLeads, FIELD(1, competitionIndex), FIELD(2, segmentedLeaderboards),
       FIELD(3, nonSegmentedLeaderboards), FIELD(4, compEndTimestamp));
// Not laid out like CombinationLeads: 2 and 3 are the two timestamps here, which moves
// segmentedLeaderboards from 2 to 4.
RECORD(EventLeads, FIELD(1, competitionIndex), FIELD(2, endTimestamp), FIELD(3, startTimestamp),
       FIELD(4, segmentedLeaderboards), FIELD(5, nonSegmentedLeaderboards), FIELD(6, eventId));
// Here 5 is score1 and 9 is score, while in Lead::Leaderboard::Ranking 5 is score and 9 is
// scoreComposit, so the two lists can't stand in for each other.
RECORD(UpdateLeadResponse::LeaderboardUpdate::Ranking, FIELD(1, name), FIELD(2, playerId), FIELD(3, stars),
       FIELD(4, country), FIELD(5, score1), FIELD(6, leaderboardIndex), FIELD(7, imageUrl), FIELD(8, score2),
       FIELD(9, score));
RECORD(UpdateLeadResponse::LeaderboardUpdate::Prize, FIELD(1, prize_rank), FIELD(2, prize_cash),
       FIELD(3, prize_coins), FIELD(4, name), FIELD(5, min_rank), FIELD(6, max_rank),
       FIELD(7, min_rank_value_type), FIELD(8, max_rank_value_type), FIELD(9, prize_group_id),
       FIELD(10, rewards));
RECORD(UpdateLeadResponse::LeaderboardUpdate, FIELD(1, name), FIELD(2, player), FIELD(3, winnings));
RECORD(UpdateLeadResponse, FIELD(1, responseCode), FIELD(2, updatedLeaderboards), FIELD(3, lastPlaces),
       FIELD(4, shouldUploadReplay));
// Number 3 is skipped between prize and leaderboardIndex.
RECORD(PlayerPositions::PlayerPosition::LeadPosition, FIELD(1, leadName), FIELD(2, prize),
       FIELD(4, leaderboardIndex), FIELD(5, totalInLead));
RECORD(PlayerPositions::PlayerPosition, FIELD(1, name), FIELD(2, playerId), FIELD(3, stars),
       FIELD(4, country), FIELD(5, imageUrl), FIELD(6, score), FIELD(7, leadPositions));
RECORD(PlayerPositions, FIELD(1, players));
RECORD(WinningsDAO, FIELD(1, winningsLead), FIELD(2, ackReceived), FIELD(3, combWinningsLead));
