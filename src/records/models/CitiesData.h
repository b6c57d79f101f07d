/*
 * Holds play and win counts for cities and city bosses as two similar trees: a root list, entries
 * with totals, and a playersData list under each entry. The structs carry no logic, so nothing
 * here keeps an entry's totals in step with the counts in its playersData.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

struct CitiesData {
    struct CityPlayerData {
        std::optional<std::string> id;
        int32_t timesPlayed = 0;
        int32_t timesWon = 0;
        int32_t challengesWon = 0;
        bool isShownWinStory = false;

        static const RecordType recordType;
    };

    struct CityData {
        std::optional<std::string> id;
        int32_t numWon = 0;
        // CityPlayerData has to be declared above this struct, since a member can only name types
        // already seen.
        RecordList<CityPlayerData> playersData;

        static const RecordType recordType;
    };

    RecordList<CityData> cities;

    static const RecordType recordType;
};

struct CityBossesData {
    struct CityBossPlayerData {
        std::optional<std::string> id;
        int32_t timesPlayed = 0;
        int32_t timesWon = 0;
        int32_t challengesWon = 0;

        static const RecordType recordType;
    };

    struct CityBossData {
        std::optional<std::string> id;
        int32_t timesPlayed = 0;
        int32_t timesWon = 0;
        RecordList<CityBossPlayerData> playersData;

        static const RecordType recordType;
    };

    RecordList<CityBossData> bosses;

    static const RecordType recordType;
};

} // namespace ProtoModels
