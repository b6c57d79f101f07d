/*
 * Describes online events in two halves. OnlineEvent and the two lists hold what is announced:
 * times, texts, panels and messages. OnlineEventsData holds what the player did, with one
 * OnlineEventData for each event. The halves are not linked by pointers; progress belongs to an
 * event by its id, a string like eventId. Strings in the announced half start with a value, while
 * those in the player's half start unset.
 */
#pragma once

#include "records/Record.h"
#include "records/models/career/CareerScoreDAO.h"

namespace ProtoModels {

struct OnlineEvent {
    struct DataPoint {
        std::optional<std::string> name = "";
        std::optional<std::string> data_string = "";
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // Declared ahead of InfoPanel, which holds a list of this type and so needs it to be known.
    struct ButtonList {
        std::optional<std::string> text = "";
        std::optional<std::string> url = "";
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct InfoPanel {
        std::optional<std::string> imageUrl = "";
        std::optional<std::string> title = "";
        std::optional<std::string> footer = "";
        std::optional<std::string> main = "";
        RecordList<ButtonList> buttonList = emptyList;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // Also used outside the event, in OnlineEventMessageList, so a field added here appears in
    // both places.
    struct EventMessage {
        std::optional<std::string> sender_image = "";
        std::optional<std::string> promoted_player_image = "";
        std::optional<std::string> promoted_player_name = "";
        std::optional<std::string> title = "";
        std::optional<std::string> open_link = "";
        std::optional<std::string> message = "";
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    int64_t startTimeTimestamp = 0;
    int64_t endTimeTimestamp = 0;
    std::optional<std::string> name = "";
    std::optional<std::string> eventId = "";
    // Starts at 0, a bound that excludes no version numbered from 0 upwards.
    int32_t min_client_version = 0;
    // Items are told apart by their name alone, and the list itself does not prevent two with the
    // same one.
    RecordList<DataPoint> data = emptyList; // named items; "challenge" and "stage" are records in Base64
    std::optional<std::string> imageUrl = "";
    std::optional<std::string> description = "";
    RecordList<InfoPanel> panel = emptyList;
    RecordList<EventMessage> messages = emptyList;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct OnlineEventsList {
    // Travels beside the events, so that their start and end can be compared with the server's
    // clock rather than the device's.
    int64_t serverTimeTimestamp = 0;
    RecordList<OnlineEvent> eventsList = emptyList;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct OnlineEventMessageList {
    RecordList<OnlineEvent::EventMessage> messages = emptyList;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// The player's progress in online events. Kept in "testFilename.bytes".
struct OnlineEventsData {
    struct OnlineEventScore {
        double score = 0;
        double score2 = 0;
        int32_t stars = 0;

        static const RecordTable recordTable;
    };

    struct LikesData {
        std::optional<std::string> playerId;
        std::optional<std::string> replayId;

        static const RecordTable recordTable;
    };

    struct OnlineEventData {
        std::optional<std::string> id;
        // The rank and highestKnownRankName are stored separately and have to be replaced
        // together.
        int32_t highestKnownRank = 0;
        RecordList<CareerScoreDAO::StageChallenge> challenges;
        int64_t startTimestamp = 0;
        int64_t endTimestamp = 0;
        // Null means that no score is stored, which differs from a stored score of 0.
        std::shared_ptr<OnlineEventScore> highestScore;
        std::optional<std::string> highestKnownRankName;
        // A plain number, not the StageStats record declared below, in spite of the similar name.
        int32_t stageStats = 0;
        RecordList<LikesData> likes;

        static const RecordTable recordTable;
    };

    struct StageStats {
        int32_t timesPlayed = 0;
        // Has to return to 0 when the score rises, while timesPlayed goes on counting; after 5
        // games with a rise in the third, they would stand at 2 and 5.
        int32_t timesPlayedSinceScoreIncrease = 0;
        int32_t totalCashSpent = 0;

        static const RecordTable recordTable;
    };

    RecordList<OnlineEventData> events;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
