/*
 * Holds messages from the server in two unrelated shapes. MessageList carries MessagePoint
 * entries, each with an optional body, attachment and ranking behind pointers. ServerMessages
 * carries entries whose attachments name a function and list its arguments. In both, text that may
 * be left out starts with a value, while required text starts unset.
 */
#pragma once

#include "records/Record.h"
#include "records/models/career/Lead.h"

namespace ProtoModels {

struct MessageDetails {
    struct MessageBody {
        std::optional<std::string> data = "";
        std::optional<std::string> message = "";
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct MessageAttachment {
        std::optional<std::string> attachment = "";
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct MessagePoint {
        int64_t message_id = 0;
        int64_t sender = 0;
        int64_t player_id = 0;
        int64_t send_date_old = 0;
        std::optional<std::string> app = "";
        bool is_read = false;
        // Null when the message has no body, as are attachments and rank_obj below when those are
        // absent.
        std::shared_ptr<MessageBody> message_body;
        int64_t external_id = 0;
        std::optional<std::string> external_id_type = "";
        int64_t external_index = 0;
        std::shared_ptr<MessageAttachment> attachments;
        std::optional<std::string> title = "";
        std::optional<std::string> sender_img = "";
        std::shared_ptr<Lead::Leaderboard::Ranking> rank_obj;
        // Text, while send_date_old is a number; setting one does not set the other.
        std::optional<std::string> send_date = "";
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct MessageList {
    RecordList<MessageDetails::MessagePoint> messages = emptyList;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct ServerMessages {
    struct KoruServerMessage {
        struct Sender {
            std::optional<std::string> name;
            std::optional<std::string> FBId = "";
            Bytes unknownFields;

            static const RecordTable recordTable;
        };

        struct Attachment {
            // Has a slot for each of four types but no mark for the one in use. All four start
            // with a value, so the receiver must know from functionKey which slot to read.
            struct Params {
                std::optional<std::string> stringArg = "";
                int32_t intArg = 0;
                float floatArg = 0;
                bool boolArg = false;
                Bytes unknownFields;

                static const RecordTable recordTable;
            };

            std::optional<std::string> functionKey;
            // The order matters: arguments have no names, only their place in the list.
            RecordList<Params> args = emptyList;
            Bytes unknownFields;

            static const RecordTable recordTable;
        };

        std::optional<std::string> title;
        std::optional<std::string> message;
        std::optional<std::string> type;
        // Null when no sender is given. Where there is one, its name is required but FBId is not.
        std::shared_ptr<Sender> sender;
        std::optional<std::string> imageUrl = "";
        RecordList<Attachment> attachments = emptyList;
        std::optional<std::string> requestId;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    RecordList<KoruServerMessage> messages = emptyList;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct StatusMessage {
    // Starts as false, so an answer that was never filled in does not pass for a success.
    bool success = false;
    std::optional<std::string> message = "";
    Bytes unknownFields;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
