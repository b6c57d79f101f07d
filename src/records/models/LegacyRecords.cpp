/*
 * Defines the recordTable of each struct in LegacyRecords.h by listing its members with their
 * field numbers. The using directive lets names go without ProtoModels::, but Response needs its
 * FBModels:: prefix. A list may refer to a struct whose line comes later, as Room does with
 * VisualObject. Numbers are written out with each member, so an entry that is moved has to take
 * its number along.
 */
#include "records/models/LegacyRecords.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(FBModels::Response, FIELD(1, callbackHandle).Required(), FIELD(2, status).Required(), FIELD(3, data),
       FIELD(4, error));
// Number 2 is left out, so compEndTimestamp is 3.
RECORD(CompetitionMessage, FIELD(1, competitionIndex).Required(), FIELD(3, compEndTimestamp).Required());
RECORD(FBLogin, FIELD(1, fbId).Required(), FIELD(2, pid).Required());
RECORD(UserChallengeLeaderboardResponse, FIELD(1, leaderboards), FIELD(2, responseCode));
RECORD(LeagueMemberDAO, FIELD(1, name), FIELD(2, isHuman), FIELD(3, flag), FIELD(4, wins), FIELD(5, points),
       FIELD(6, difficulty), FIELD(7, prevRank));
RECORD(LeagueDAO, FIELD(1, participants), FIELD(2, machesPlayed), FIELD(3, nextMatchActiveTime),
       FIELD(4, creationTime), FIELD(5, leagueLevel));
RECORD(TournamentDAO, FIELD(1, participants), FIELD(2, machesPlayed), FIELD(3, tournamentType),
       FIELD(4, stage), FIELD(5, semiName), FIELD(6, quarterName), FIELD(7, tirdPlaceName),
       FIELD(8, finalsName), FIELD(9, buttonName));
RECORD(TournamentCareerDAO::GenericEventStats, FIELD(1, eventId), FIELD(2, timesPlayed),
       FIELD(3, numberOfWins), FIELD(4, numberOfLosses));
RECORD(TournamentCareerDAO::NamedEventPerformance, FIELD(1, namedEventId), FIELD(2, score));
// eventInfo is itself a NamedEventPerformance, so namedEventId and score belong to that record and
// its own numbers 1 and 2.
RECORD(TournamentCareerDAO::ActiveSeasonInterval::ActiveEvent, FIELD(1, eventInfo), FIELD(2, isStarted),
       FIELD(3, isFinished), FIELD(4, stageIndex));
RECORD(TournamentCareerDAO::ActiveSeasonInterval, FIELD(1, seasonId), FIELD(2, seasonIntervalId),
       FIELD(3, currentEvents));
RECORD(TournamentCareerDAO, FIELD(1, genericTournamentStats), FIELD(2, namedTournamentPerformances),
       FIELD(3, activeSeasonInterval));
RECORD(RoomDecoration::Room, FIELD(1, name), FIELD(2, isPassed), FIELD(3, visualObjects),
       FIELD(4, variantGroups));
RECORD(RoomDecoration::VisualObject, FIELD(1, name), FIELD(2, isOwned), FIELD(3, selectedVariationIndex));
RECORD(RoomDecoration::VariantGroup, FIELD(1, name), FIELD(2, selectedVariationIndex));
RECORD(RoomDecoration, FIELD(1, rooms), FIELD(2, selectedRoomIndex));
RECORD(DecoratingRoom, FIELD(1, name), FIELD(2, items));
RECORD(DecoratingRooms, FIELD(1, rooms));
RECORD(MailMessages::Message, FIELD(1, senderName), FIELD(2, text), FIELD(3, isRead), FIELD(4, timeReceived),
       FIELD(5, timeRead), FIELD(6, action));
RECORD(MailMessages, FIELD(1, messages));
// The member is a list of plain int32_t values; Of<BoosterType>() names the enum that its declared
// type does not show.
RECORD(Match3Stages::Stage, FIELD(1, stageName), FIELD(2, stageIndex), FIELD(3, isPassed),
       FIELD(4, forbittenBoosters).Of<BoosterType>(), FIELD(5, isIntroMessageShown), FIELD(6, timesPlayed));
RECORD(Match3Stages, FIELD(1, passedStages), FIELD(2, stages));
RECORD(GameplayAchievementDAO, FIELD(1, scoreAchieved), FIELD(2, stageReported), FIELD(3, name),
       FIELD(4, items));
RECORD(GameplayAchievementsDAO, FIELD(1, achievements));
// Only the name is given, because Promotion declares a recordTable but no members.
RECORD(Promotions::Promotion);
RECORD(Promotions, FIELD(1, promotions));
RECORD(GameScoreDAO, FIELD(1, player1Pts), FIELD(2, player1Games), FIELD(3, player2Pts),
       FIELD(4, player2Games));
RECORD(CareerGroupStageDAO, FIELD(1, timesPlayed), FIELD(2, stars));
// id is 9 here, since the numbers follow the struct's member order, in which id comes after the
// two score lists.
RECORD(CareerGroupDAO, FIELD(1, playedGames), FIELD(2, wonGames), FIELD(3, bestWonGames), FIELD(4, timesWon),
       FIELD(5, startWaitTime), FIELD(6, waitDuration), FIELD(7, scores), FIELD(8, bestScores), FIELD(9, id),
       FIELD(10, isActive), FIELD(11, stages));
RECORD(CareerDAO, FIELD(1, groups));
RECORD(CarrerStageDAO, FIELD(1, name), FIELD(2, stars), FIELD(3, bestScore), FIELD(4, timesPlayed));
// A separate type from CareerDAO, with a different spelling: number 1 holds CarrerStageDAO stages
// here and CareerGroupDAO groups there.
RECORD(CarrerDAO, FIELD(1, stages), FIELD(2, flag), FIELD(3, name));
RECORD(ScoreDAO, FIELD(1, tournamentType), FIELD(2, gold), FIELD(3, silver), FIELD(4, bronze));
RECORD(TournamentScoreDAO, FIELD(1, participants));
