#pragma once

#include "editor/ChallengeRoomsDB.h"
#include "foundation/core/Singleton.h"
#include "foundation/records/Kept.h"
#include "records/models/LocalStages.h"

#include <memory>
#include <vector>

struct UserChallenge;

// All stages that the player has laid, in the order in which he began them.
class UserCreatedChallenges : public Singleton<UserCreatedChallenges> {
public:
    UserCreatedChallenges();
    const std::vector<std::shared_ptr<UserChallenge>>& All() const { return challenges; }
    std::shared_ptr<UserChallenge> AddNew(const ChallengeRoomsDB::Room& room);
    void Delete(const UserChallenge& challenge);
    void Save() { localStages.Save(); }

private:
    void Wrap();

    Kept<ProtoModels::Snooker::LocalStages> localStages{"LocalStages.bytes"};
    std::vector<std::shared_ptr<UserChallenge>> challenges;
    Subscription changing;
};
