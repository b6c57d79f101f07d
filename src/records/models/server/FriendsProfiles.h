/*
 * Holds profiles as three separate trees of records, each with a picture that wraps its details in
 * a further record. The nesting is data, then url, so reaching an address means passing two
 * pointers, and either can be null. Friends also carry cloud files, in the same CloudSyncFile type
 * that the synchronisation uses. The unknownFields members have no number in the record tables and
 * so are not fields themselves.
 */
#pragma once

#include "records/Record.h"
#include "records/models/server/CloudSyncData.h"

namespace ProtoModels {

struct FBPlayerProfile {
    struct Picture {
        struct Data {
            bool is_silhouette = false;
            std::optional<std::string> url;
            int32_t width = 0;
            int32_t height = 0;
            Bytes unknownFields;

            static const RecordTable recordTable;
        };

        // Null until set, even when the Picture around it exists; test both before reading the
        // url.
        std::shared_ptr<Data> data;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // The id and the name start unset but are marked required in the table, so a profile that is
    // built by hand needs both.
    std::optional<std::string> id;
    std::optional<std::string> name;
    std::shared_ptr<Picture> picture;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// The player and the friends who play too. Kept in "fp.bytes".
struct FriendsProfiles {
    struct FriendProfileData {
        struct Picture {
            struct Data {
                bool is_silhouette = false;
                std::optional<std::string> url;
                Bytes unknownFields;

                static const RecordTable recordTable;
            };

            std::shared_ptr<Data> data;
            Bytes unknownFields;

            static const RecordTable recordTable;
        };

        std::optional<std::string> id;
        std::optional<std::string> name;
        std::shared_ptr<Picture> picture;
        // The type belongs to CloudSyncData, so a change to CloudSyncFile changes the friends'
        // profiles that are stored as well.
        RecordList<CloudSyncData::CloudSyncFile> files = emptyList;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    std::optional<std::string> myId;
    std::optional<std::string> myName;
    // Borrows the picture type of a friend, so the player's own picture can be handled by the same
    // code as the others.
    std::shared_ptr<FriendProfileData::Picture> myPicture;
    RecordList<FriendProfileData> profiles = emptyList;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct InvitableFriends {
    struct InvitableFriend {
        struct Picture {
            struct Data {
                bool is_silhouette = false;
                std::optional<std::string> url;
                Bytes unknownFields;

                static const RecordTable recordTable;
            };

            std::shared_ptr<Data> data;
            Bytes unknownFields;

            static const RecordTable recordTable;
        };

        std::optional<std::string> id;
        std::optional<std::string> name;
        std::shared_ptr<Picture> picture;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // The list is itself called data, as is the pointer inside each Picture; the two have nothing
    // in common but the name.
    RecordList<InvitableFriend> data = emptyList;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

} // namespace ProtoModels
