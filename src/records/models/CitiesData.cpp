/*
 * Gives each struct of CitiesData.h its recordType by pairing members with field numbers.
 */
#include "records/models/CitiesData.h"

#include "records/RecordType.h"

// Number 3 is skipped here, so playersData has 4; counting on from numWon would pair it with
// another number.
RECORD(ProtoModels::CitiesData::CityData, FIELD(1, id), FIELD(2, numWon), FIELD(4, playersData));
RECORD(ProtoModels::CitiesData::CityPlayerData, FIELD(1, id), FIELD(2, timesPlayed), FIELD(3, timesWon),
       FIELD(4, challengesWon), FIELD(5, isShownWinStory));
RECORD(ProtoModels::CitiesData, FIELD(1, cities));
RECORD(ProtoModels::CityBossesData::CityBossData, FIELD(1, id), FIELD(2, timesPlayed), FIELD(3, timesWon),
       FIELD(4, playersData));
RECORD(ProtoModels::CityBossesData::CityBossPlayerData, FIELD(1, id), FIELD(2, timesPlayed),
       FIELD(3, timesWon), FIELD(4, challengesWon));
RECORD(ProtoModels::CityBossesData, FIELD(1, bosses));
