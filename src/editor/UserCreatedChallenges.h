#pragma once

#include "editor/ChallengeRoomsDB.h"
#include "foundation/core/Singleton.h"
#include "foundation/records/Kept.h"
#include "records/models/career/LocalStages.h"

#include <functional>
#include <memory>
#include <vector>

struct UserChallenge;

// All stages that the player has laid, in the order in which he began them.
class UserCreatedChallenges : public Singleton<UserCreatedChallenges> {
public:
    using Record = ProtoModels::Snooker::LocalStages::LocalStage;

    UserCreatedChallenges();
    const std::vector<std::shared_ptr<UserChallenge>>& All() const { return challenges; }
    std::shared_ptr<UserChallenge> AddNew(const ChallengeRoomsDB::Room& room);
    std::shared_ptr<UserChallenge> AddNew(std::shared_ptr<Record> stage);
    void Delete(const UserChallenge& challenge);
    // Edits one of the stages, and saves. One that somebody goes on laying while another device's stages have
    // taken the place of these comes back.
    void Change(const std::shared_ptr<Record>& stage, const std::function<void(Record&)>& edit);

private:
    void Wrap();
    bool IsKept(const Record& stage) const;

    Kept<ProtoModels::Snooker::LocalStages> localStages{"LocalStages.bytes"};
    std::vector<std::shared_ptr<UserChallenge>> challenges, displaced;
    Subscription changing;
};
