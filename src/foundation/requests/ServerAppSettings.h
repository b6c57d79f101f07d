#pragma once

#include "foundation/core/BehaviourSingleton.h"
#include "foundation/requests/ServerRequest.h"
#include "records/models/match/Positions.h"

#include <map>

// What the server sets for this player in place of built-in content: named positions with groups of variants,
// of which each player keeps his own. A room that has built-in content asks for its record:
//     settings.GetObject<ProtoModels::Snooker::MultiplayerRooms>(KoruTest::roomsPositionName(), "RoomsProto")
class ServerAppSettings : public BehaviourSingleton<ServerAppSettings> {
public:
    using Variant = ProtoModels::Position::positionData;
    static constexpr const char* RoomsFileType = "RoomsProto";
    static constexpr const char* PromotionPositionName = "Promotions";
    static constexpr const char* PromotionFileType = "Promotion";

    // At most one question is on its way; its end reaches every listener, a failure too.
    void RequestServer();
    Event<ServerRequest&> onRequestComplete;

    struct PositionGroup {
        std::string groupType, groupName, platform;
        std::vector<std::shared_ptr<Variant>> variants;
        int64_t pid = 0;

        std::shared_ptr<Variant> GetVariant() const; // this player's
    };
    // None: the server says nothing of it, and what is built in holds.
    const PositionGroup* GetGroup(const std::string& position, const std::string& type) const;
    std::shared_ptr<Variant> GetVariant(const std::string& position, const std::string& type) const {
        const PositionGroup* group = GetGroup(position, type);
        return group ? group->GetVariant() : nullptr;
    }
    // The record of that variant. None also when it does not read.
    template<class T>
    std::shared_ptr<T> GetObject(const std::string& position, const std::string& type) const {
        const auto variant = GetVariant(position, type);
        if (!variant || !variant->value || !variant->value->value) return nullptr;
        return ProtoIO::LoadFromBase64String<T>(*variant->value->value);
    }
    std::vector<const PositionGroup*> GetAllPositionGroups() const; // that the statistics tell apart

private:
    void UpdatePosition(const ProtoModels::Position& position, int64_t pid);

    std::shared_ptr<ServerRequest> serverRequest; // on its way
    std::map<std::string, std::vector<PositionGroup>> positions;
};
