#pragma once

#include "foundation/core/Singleton.h"
#include "foundation/records/Kept.h"
#include "records/models/server/OnlineChallengesDAO.h"

class ServerChallenge;

// Challenges of other players that this player has opened: what he reached in them, and what the server said
// of them last.
class ServerChallenges : public Singleton<ServerChallenges> {
public:
    using Body = ProtoModels::UserChallengeDetails::UserChallengeBody;
    using StageData = ProtoModels::OnlineChallengesDAO::StageData;

    ServerChallenges();
    std::shared_ptr<ServerChallenge> GetBackendForChallenge(const Body& body) const; // none yet
    std::shared_ptr<ServerChallenge> GetOrCreateBackendForChallenge(const Body& body);
    const std::vector<std::shared_ptr<ServerChallenge>>& All() const { return challenges; }
    // Saves what has changed in an entry, also one that the record does not have (any more).
    void Save(const std::shared_ptr<StageData>& entry);
    void Note(const std::shared_ptr<StageData>& entry); // likewise, for what is no progress of the player

private:
    void Wrap();

    Kept<ProtoModels::OnlineChallengesDAO> playedStages{"ServChal.bytes"};
    std::vector<std::shared_ptr<ServerChallenge>> challenges;
    Subscription changing;
};
