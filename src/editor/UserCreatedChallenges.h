#pragma once

#include "editor/ChallengeRoomsDB.h"
#include "foundation/core/Singleton.h"
#include "foundation/records/Kept.h"
#include "records/models/career/LocalStages.h"

#include <memory>
#include <vector>

struct UserChallenge;

// All stages that the player has laid, in the order in which he began them.
class UserCreatedChallenges : public Singleton<UserCreatedChallenges> {
public:
    UserCreatedChallenges();
    const std::vector<std::shared_ptr<UserChallenge>>& All() const { return challenges; }
    std::shared_ptr<UserChallenge> AddNew(const ChallengeRoomsDB::Room& room);
    std::shared_ptr<UserChallenge>
    AddNew(std::shared_ptr<ProtoModels::Snooker::LocalStages::LocalStage> stage);
    void Delete(const UserChallenge& challenge);
    // Edits one of the stages, and saves.
    template<class Stage, class Edit> void Change(const Stage& stage, Edit&& edit) {
        localStages.Change(stage, std::forward<Edit>(edit));
    }

private:
    void Wrap();

    Kept<ProtoModels::Snooker::LocalStages> localStages{"LocalStages.bytes"};
    std::vector<std::shared_ptr<UserChallenge>> challenges;
    Subscription changing;
};
