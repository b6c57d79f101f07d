/*
 * Keeps the best results of the career as a tree of plain records. Scores are held in one list by
 * stage and in another grouped by name, next to sections, variant stages and side quests. Goals
 * and play statistics have types of their own, which career stages and side quest stages share.
 * Lists start empty and pointers null, so a new object means nothing has been reached yet.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

// The two types need each other: CareerScoreDAO points to this one, which uses types nested in
// CareerScoreDAO. Nested types can be named only once the outer type is complete, so the pointer
// comes first and the full definition last.
struct SideQuestsDAO;

// The best results of the career. Kept in "cs.bytes".
struct CareerScoreDAO {
    // Progress of one goal, found by its id.
    struct StageChallenge {
        std::optional<std::string> id;
        bool isCompleted = false;
        int32_t progressInt = 0;

        static const RecordTable recordTable;
    };

    // Reached through a pointer by both kinds of stage, so it can be absent, which differs from
    // being present with all counts at 0.
    struct StageStats {
        int32_t timesPlayed = 0;
        int32_t timesPlayedSinceScoreIncrease = 0;
        int32_t totalCashSpent = 0;

        static const RecordTable recordTable;
    };

    struct StageScore {
        std::optional<std::string> name;
        float score = 0;
        int32_t stars = 0;
        int64_t timestamp = 0;
        int32_t points = 0;
        float secondsPlayed = 0;
        int32_t bestPosition = 0;
        // bestPosition is 0 before it is set, so this flag is what tells a stored 0 from no
        // position.
        bool isBestPositionSet = false;
        RecordList<StageChallenge> challenges;
        std::shared_ptr<StageStats> stats;
        int32_t stars2 = 0;
        int32_t boxesWon = 0;

        static const RecordTable recordTable;
    };

    // Not the StageData of SideQuestsDAO: this one has no score, just its ids and whether the
    // stage is passed.
    struct StageData {
        // The string can be unset, while idInt is 0 both when missing and when 0 is the id.
        std::optional<std::string> idString;
        int32_t idInt = 0;
        bool isPassed = false;

        static const RecordTable recordTable;
    };

    struct SectionRoomData {
        std::optional<std::string> idString;
        int32_t idInt = 0;
        RecordList<StageData> stageData;

        static const RecordTable recordTable;
    };

    struct SectionData {
        std::optional<std::string> idString;
        int32_t idInt = 0;
        RecordList<SectionRoomData> sectionRooms;

        static const RecordTable recordTable;
    };

    // Repeats the score list under a name, so the same stage can have a separate result for each
    // name besides the one in the outer stageScores.
    struct ProgressForName {
        std::optional<std::string> name;
        RecordList<StageScore> stageScores;

        static const RecordTable recordTable;
    };

    struct VariantStages {
        // Has the first three members of Stage but no list of options, so choices go two levels
        // deep and no further.
        struct StageOption {
            int32_t chosenVariant = 0;
            int32_t index = 0;
            bool isVariantChosen = false;

            static const RecordTable recordTable;
        };

        struct Stage {
            int32_t chosenVariant = 0;
            int32_t index = 0;
            // Needed because chosenVariant is 0 before a choice too.
            bool isVariantChosen = false;
            RecordList<StageOption> options;

            static const RecordTable recordTable;
        };

        // A separate count from the maxStageReached of the outer record; nothing here keeps the
        // two equal.
        int32_t maxStageReached = 0;
        RecordList<Stage> stages;

        static const RecordTable recordTable;
    };

    RecordList<StageScore> stageScores; // by stage
    int32_t maxStageReached = 0;
    RecordList<SectionData> sections;
    RecordList<ProgressForName> stageScoresForName; // by cue
    std::shared_ptr<VariantStages> variantStages;
    // The type is still incomplete at this point; code that looks through the pointer needs the
    // definition below, and a check for null.
    std::shared_ptr<SideQuestsDAO> sideQuestsDAO;

    static const RecordTable recordTable;
};

struct SideQuestsDAO {
    struct StageData {
        std::optional<std::string> stageId;
        int32_t stars = 0;
        int64_t firstPlayedTimestamp = 0;
        int32_t points = 0;
        float secondsPlayed = 0;
        std::shared_ptr<CareerScoreDAO::StageStats> stats;
        int64_t lastPlayedTimestamp = 0;
        bool isBoxOpened = false;
        RecordList<CareerScoreDAO::StageChallenge> challenges;

        static const RecordTable recordTable;
    };

    struct SideQuestData {
        std::optional<std::string> sideQuestId;
        RecordList<StageData> stages;

        static const RecordTable recordTable;
    };

    RecordList<SideQuestData> sideQuests;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
