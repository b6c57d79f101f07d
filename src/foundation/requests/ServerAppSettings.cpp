/*
 * Fetches the named positions from the server and picks this player's variant from each group.
 * RequestServer sends the question, UpdatePosition sorts the answer into groups by type, and the
 * getters read `positions`, which stays empty until a first answer came. A failed request leaves
 * the earlier positions in force.
 */
#include "foundation/requests/ServerAppSettings.h"

#include "engine/text/Casing.h"
#include "engine/text/Numbers.h"
#include "foundation/requests/CompetitionRequests.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "foundation/switches/KoruTest.h"

#include <algorithm>
#include <cmath>

void ServerAppSettings::RequestServer() {
    if (serverRequest) return;
    serverRequest = std::make_shared<AppDataPositionsRequest>(
        std::vector<std::string>{PromotionPositionName, KoruTest::roomsPositionName()});
    serverRequest->cache = ServerRequest::CacheStategy::GetFromCache;
    serverRequest->cacheTimeToLive = TimeSpan::FromSeconds(600);
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
        serverRequest, [self = Ref(this)](ServerRequest& request) {
            if (!self) return;
            self->serverRequest = nullptr;
            if (const auto answer = request.GetResponse<ProtoModels::Positions>()) {
                // The number comes from the answer itself. One that does not read becomes 0, which
                // selects the first variant.
                const int64_t pid = Text::ToInt64(answer->pid.value_or("")).value_or(0);
                for (const auto& position : answer->position)
                    self->UpdatePosition(*position, pid);
            }
            self->onRequestComplete(request);
        });
}

void ServerAppSettings::UpdatePosition(const ProtoModels::Position& position, int64_t pid) {
    std::vector<PositionGroup> groups;
    for (const auto& item : position.data) {
        const std::string platform = item->platform.value_or(""), type = item->type.value_or("");
        // An item without a platform is meant for all; one for another platform than Android is
        // left out.
        if (!platform.empty() && Text::Lower(platform) != "android") continue;
        // Items of one type become variants of one group in the order of the answer. The group's
        // name and platform are those of its first item.
        auto group = std::ranges::find(groups, type, &PositionGroup::groupType);
        if (group == groups.end())
            group = groups.insert(group, PositionGroup{type, item->group.value_or(""), platform, {}, pid});
        group->variants.push_back(item);
    }
    // The groups of this position are replaced as a whole, so pointers from GetGroup to the former
    // ones end here. Positions that the answer doesn't mention stay.
    positions[position.name.value_or("")] = std::move(groups);
}

// The last two digits of the player's number choose, so he keeps his variant while their count and
// order stay the same. With three variants, 33 gives 0.99 and index 0, 34 gives 1.02 and index 1,
// and 67 gives 2.01 and index 2. The clamp catches a negative number, whose remainder is negative
// too.
std::shared_ptr<ServerAppSettings::Variant> ServerAppSettings::PositionGroup::GetVariant() const {
    if (variants.empty()) return nullptr;
    const int count = static_cast<int>(variants.size());
    const float share = static_cast<float>(count * static_cast<int>(pid % 100)) / 100;
    const int index = static_cast<int>(std::floor(share));
    return variants[static_cast<size_t>(std::clamp(index, 0, count - 1))];
}

const ServerAppSettings::PositionGroup* ServerAppSettings::GetGroup(const std::string& position,
                                                                    const std::string& type) const {
    const auto found = positions.find(position);
    if (found == positions.end()) return nullptr;
    const auto group = std::ranges::find(found->second, type, &PositionGroup::groupType);
    return group == found->second.end() ? nullptr : &*group;
}

std::vector<const ServerAppSettings::PositionGroup*> ServerAppSettings::GetAllPositionGroups() const {
    const PositionGroup* rooms = GetGroup(KoruTest::roomsPositionName(), RoomsFileType);
    return rooms ? std::vector{rooms} : std::vector<const PositionGroup*>{};
}
