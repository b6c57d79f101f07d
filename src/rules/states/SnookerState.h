#pragma once

#include "play/KoruISerializableObject.h"
#include "records/models/match/SnookerState.h"

#include <memory>

class PoolGameType;
class PoolMatch;
struct HitInfo;

// A match at one moment in one record: the book of the present shot, whose turn it is, and the points of
// snooker. Another match of snooker goes on from it as the one that has written it would; at pool only
// that one itself, as the record does not know the rack.
//
// Seats stand in the record as the server numbers them.
class SnookerState : public KoruISerializableObject {
public:
    explicit SnookerState(PoolMatch& match);
    std::shared_ptr<ProtoModels::Snooker::State> stateModel;

    void SaveLocalStateToModel(const HitInfo& currentHit);
    void RecreateLocalStateFromModel(PoolGameType& game) const;

    std::vector<uint8_t> Serialize() const override;
    bool Deserialize(std::span<const uint8_t> bytes) override;
    int TurnNumber() const override;

private:
    void CopyCurrentHitFromModel(HitInfo& currentHit) const;

    PoolMatch& match;
};
