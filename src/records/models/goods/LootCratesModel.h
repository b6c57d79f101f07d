#pragma once

#include "records/Record.h"

namespace ProtoModels {

// The boxes that the player has won and the timers that open them.
struct LootCratesModel {
    enum class LootboxSpeedType : int32_t { def, times2, times4 };
    friend ENUM_NAMES(LootboxSpeedType, def, times2, times4);

    struct LootSpace {
        bool isOccupied = false;
        int32_t boxType = 0;
        int64_t timeWhenStartedOpening = 0; // on the clock that useServerTime names
        bool isOpening = false;
        int32_t subtype = 0;
        int32_t season = 0;
        bool isOpened = false; // the loot can be taken
        bool useServerTime = false;
        bool isInUtc = false; // the time; of earlier versions it is local, unless it is the server's

        static const RecordTable recordTable;
    };

    // Fractions of rare things that one kind of box still owes.
    struct LootBoxProgress {
        int32_t boxType = 0;
        int32_t subtype = 0;
        float cumulativeNewChance = 0;
        float rareCardsSubcount = 0;
        float epicCardsSubcount = 0;
        int32_t season = 0;
        int32_t numTimesGiven = 0;

        static const RecordTable recordTable;
    };

    RecordList<LootSpace> lootSpaces; // by slot
    int32_t additionalNumberOfSpaces = 0;
    int64_t lastTimeWhenFreeBoxGiven = 0;
    int32_t numberOFBoxesGiven = 0; // index of the next box in the sequence after matches
    int32_t progressBoxProgress = 0;
    int32_t maxMultiplayerSeasonReached = 0;
    int64_t lastTimeWhenProgressBoxBecameAvailable = 0;
    int32_t progressBoxesOpenedLast24Hours = 0;
    LootboxSpeedType speedType = LootboxSpeedType::def; // shortens the timers
    RecordList<LootBoxProgress> progressList;           // for each type, subtype and season
    RecordList<LootBoxProgress> boxTypeProgressList;    // for each type and subtype

    static const RecordTable recordTable;
};

} // namespace ProtoModels
