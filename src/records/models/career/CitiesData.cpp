/*
 * Gives the members of the city and boss progress records their field numbers, counted afresh from
 * 1 in each record.
 */
#include "records/models/career/CitiesData.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

// Number 3 is skipped: playersData has 4, though it is the third member.
RECORD(CitiesData::CityData, FIELD(1, id), FIELD(2, numWon), FIELD(4, playersData));
RECORD(CitiesData::CityPlayerData, FIELD(1, id), FIELD(2, timesPlayed), FIELD(3, timesWon),
       FIELD(4, challengesWon), FIELD(5, isShownWinStory));
RECORD(CitiesData, FIELD(1, cities));
RECORD(CityBossesData::CityBossData, FIELD(1, id), FIELD(2, timesPlayed), FIELD(3, timesWon),
       FIELD(4, playersData));
RECORD(CityBossesData::CityBossPlayerData, FIELD(1, id), FIELD(2, timesPlayed), FIELD(3, timesWon),
       FIELD(4, challengesWon));
RECORD(CityBossesData, FIELD(1, bosses));
