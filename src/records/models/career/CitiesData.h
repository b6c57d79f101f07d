#pragma once

#include "records/Record.h"

namespace ProtoModels {

// The cities of the boss mode that the player has opened.
struct CitiesData {
    // Against one boss.
    struct CityPlayerData {
        std::optional<std::string> id;
        int32_t timesPlayed = 0;
        int32_t timesWon = 0;
        int32_t challengesWon = 0; // the index of the next one
        bool isShownWinStory = false;

        static const RecordTable recordTable;
    };

    struct CityData {
        std::optional<std::string> id;
        int32_t numWon = 0; // bosses beaten in a row: the index of the next one
        RecordList<CityPlayerData> playersData;

        static const RecordTable recordTable;
    };

    RecordList<CityData> cities;

    static const RecordTable recordTable;
};

struct CityBossesData {
    struct CityBossPlayerData {
        std::optional<std::string> id;
        int32_t timesPlayed = 0;
        int32_t timesWon = 0;
        int32_t challengesWon = 0;

        static const RecordTable recordTable;
    };

    struct CityBossData {
        std::optional<std::string> id;
        int32_t timesPlayed = 0;
        int32_t timesWon = 0;
        RecordList<CityBossPlayerData> playersData;

        static const RecordTable recordTable;
    };

    RecordList<CityBossData> bosses;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
