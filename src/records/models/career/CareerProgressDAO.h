#pragma once

#include "records/Record.h"

namespace ProtoModels {

struct PlayerProgressScoreDAO {
    int32_t playedGames = 0;
    int32_t wonGames = 0;
    int32_t maxBreak = 0;

    static const RecordTable recordTable;
};

// How far each stage of the career is played. Kept in "pg.bytes".
struct CareerProgressDAO {
    struct SubStage {
        struct Score {
            int32_t score1 = 0;
            int32_t score2 = 0;

            static const RecordTable recordTable;
        };

        int32_t playerScore = 0;
        int32_t opponentScore = 0;
        std::shared_ptr<PlayerProgressScoreDAO> p1Score;

        static const RecordTable recordTable;
    };

    struct Stage {
        RecordList<SubStage> subStages;
        std::optional<std::string> name;
        int32_t playedGames = 0;
        int32_t wonGames = 0;
        int64_t lastPlayedTime = 0;
        int32_t maxWonGames = 0;

        static const RecordTable recordTable;
    };

    // The frames of a match against a boss that is not decided yet, and what he still owes.
    struct BossMatch {
        std::optional<std::string> id;
        int32_t framesWon = 0, framesLost = 0;
        bool isBoxOwed = false;

        static const RecordTable recordTable;
    };

    RecordList<Stage> stageProgress;
    bool isMapFlat = false; // how the player likes to see it
    RecordList<BossMatch> bossMatches;
    int32_t citiesTold = 0; // whose stories the player has heard
    bool isEndTold = false; // that of the road's last stage

    static const RecordTable recordTable;
};

} // namespace ProtoModels
