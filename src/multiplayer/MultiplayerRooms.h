#pragma once

#include "engine/core/PerGame.h"
#include "engine/text/Pattern.h"
#include "foundation/core/CurrencyType.h"
#include "foundation/core/LoadedAsset.h"
#include "multiplayer/ConnectionDescription.h"
#include "multiplayer/RoomInfo.h"
#include "profile/KFactor.h"

namespace ProtoModels::Snooker {
struct MultiplayerRooms;
}

// All rooms of the lobby, in the order shown: assets/data/MultiplayerRooms.json. Matches played in them
// report here, to take the fee, pay the prize and keep the books.
class MultiplayerRooms : public DataAsset, public PoolMatchEventsDelegate {
public:
    using RoomInfo = ::RoomInfo;
    using KFactorRange = ::KFactorRange;

    // Names that nobody may see.
    struct UsernameRule {
        std::string matchPattern;
        bool ignoreCase = false;
        FIELDS(UsernameRule, NoBase, matchPattern, ignoreCase)

        bool IsNotAcceptable(const std::string& username) const {
            return Pattern(matchPattern, ignoreCase).FindsIn(username); // a broken pattern finds nothing
        }
    };

    std::vector<RoomInfo> rooms;
    int minVersion = 0; // of the game, for any room
    std::vector<ConnectionDescription> connectionDescriptions;
    CurrencyType multiplayerCurrencyType = CurrencyType::coins; // of fees and prizes
    std::vector<UsernameRule> usernameRules;
    std::vector<KFactorRange> kFactorRanges; // how fast ratings move

    FIELDS(MultiplayerRooms, DataAsset, rooms, minVersion, connectionDescriptions, multiplayerCurrencyType,
           usernameRules, kFactorRanges)

    static MultiplayerRooms* instance(); // built in
    // As the server sets them for this player; without a word from it those built in. They stay for the whole
    // run: matches lead to them.
    static MultiplayerRooms& Active();
    static std::string GetPath(); // an experiment may name another file

    void Init(); // after the rooms have changed
    // Rooms as the server sends them.
    static std::unique_ptr<MultiplayerRooms> FromRecord(const ProtoModels::Snooker::MultiplayerRooms& record);
    ProtoModels::Snooker::MultiplayerRooms ToRecord();

    RoomInfo* FindRoomByType(MultiplayerRoomType room);
    const ConnectionDescription& GetConnecitonDescription(const std::string& name) const;
    bool IsUsernameInvalid(const std::string& username) const;
    const RoomInfo* MinRoomInfoForLootSeason(int season) const;
    RoomInfo* UnlockedRoomThatHasNotBeenSeen();

    void PoolMatchStart(PoolMatch& match) override;
    MatchContinueOption PoolMatchEnd(const PoolMatchEndParameters& parameters) override;

private:
    void OnLoaded() override;

    static inline PerGame<LoadedAsset<MultiplayerRooms>> loaded;
};
