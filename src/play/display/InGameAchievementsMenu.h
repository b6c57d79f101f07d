#pragma once

#include <memory>
#include <vector>

class StageChallenge;

namespace MatchDisplay {

// The goals of a frame: how far one has come is told after the shots that helped.
class InGameAchievementsMenu {
public:
    virtual ~InGameAchievementsMenu() = default;
    virtual void Init(const std::vector<std::shared_ptr<StageChallenge>>& goals) {}
    virtual void UpdateStageChallenges() {} // after a turn
    virtual int CountNotCompleted() const { return 0; }
    virtual void ShowAll() {} // the whole list, until it is closed
    virtual bool IsShowingAll() const { return false; }
    virtual void HideAchievements() {}
    virtual void Hide() {}
};

} // namespace MatchDisplay
