#include "play/stages/IStage.h"

#include "play/stages/PoolChallenges.h"

#include <algorithm>

std::vector<StageChallengeSetup>& IStage::stageChallenges() const {
    static std::vector<StageChallengeSetup> none;
    const std::shared_ptr<Challenge> challenge = GetChallenge();
    return challenge ? challenge->challenges : none;
}

int IStage::completedChallengesCount() const {
    return static_cast<int>(std::ranges::count_if(stageChallenges(), &StageChallengeSetup::isCompleted));
}

std::vector<IStage::PlayerState> IStage::PlayersToBeat(const PoolGameParams& params) const {
    const auto closest = GetClosestPlayerToHuman(params);
    return closest && closest->score > 0 ? std::vector{*closest} : std::vector<PlayerState>();
}
