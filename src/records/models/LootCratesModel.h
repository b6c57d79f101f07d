/*
 * Keeps the state of loot boxes: the spaces that hold them, counters and times for free and
 * progress boxes, and progress entries with box type, subtype and season. Two lists share the
 * LootBoxProgress type, and an entry does not say which of them it belongs to.
 */
#pragma once

#include "records/Record.h"

namespace ProtoModels {

struct LootCratesModel {
    // Values count from 0, so def is 0, times2 is 1 and times4 is 2: the value is not the factor.
    enum class LootboxSpeedType : int32_t { def, times2, times4 };

    struct LootSpace {
        bool isOccupied = false;
        int32_t boxType = 0;
        int64_t timeWhenStartedOpening = 0;
        bool isOpening = false;
        int32_t subtype = 0;
        int32_t season = 0;
        bool isOpened = false;
        bool useServerTime = false;

        static const RecordType recordType;
    };

    struct LootBoxProgress {
        int32_t boxType = 0;
        int32_t subtype = 0;
        float cumulativeNewChance = 0;
        float rareCardsSubcount = 0;
        float epicCardsSubcount = 0;
        int32_t season = 0;
        int32_t numTimesGiven = 0;

        static const RecordType recordType;
    };

    RecordList<LootSpace> lootSpaces;
    int32_t additionalNumberOfSpaces = 0;
    int64_t lastTimeWhenFreeBoxGiven = 0;
    int32_t numberOFBoxesGiven = 0;
    int32_t progressBoxProgress = 0;
    int32_t maxMultiplayerSeasonReached = 0;
    int64_t lastTimeWhenProgressBoxBecameAvailable = 0;
    int32_t progressBoxesOpenedLast24Hours = 0;
    LootboxSpeedType speedType = LootboxSpeedType::def;
    RecordList<LootBoxProgress> progressList;
    RecordList<LootBoxProgress> boxTypeProgressList;

    static const RecordType recordType;
};

// The parameter is unnamed because only its type matters, to pick the overload. The text repeats
// the enumerators in order and has to follow changes to the enum.
constexpr std::string_view MembersOf(LootCratesModel::LootboxSpeedType) { return "def, times2, times4"; }

} // namespace ProtoModels
