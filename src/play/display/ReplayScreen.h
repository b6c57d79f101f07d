#pragma once

#include "play/PoolBallType.h"
#include "records/models/career/Lead.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace MatchDisplay {

// Beside a recorded match that is shown again: its shots to choose from, and how it is watched.
class ReplayScreen {
public:
    using Ranking = ProtoModels::Lead::Leaderboard::Ranking;
    struct Shot {
        std::string player;     // none when there is only one
        std::string difficulty; // the name of a hard one
        std::vector<PoolBallType> potted;
        int pocketType = 0; // 1: a corner pocket
        float aimSeconds = 0;
    };
    struct Controls {
        std::function<void(size_t shot)> setTurn;
        std::function<void(bool isPlaying)> setPlaying;
        std::function<void(bool isLooking)> showDetails; // one shot again and again, from all sides
        std::function<void(float part)> setTime;         // of the whole match, for who shows that
        std::function<void()> leave;
    };
    virtual ~ReplayScreen() = default;
    virtual void Init(const std::string& whose, const std::vector<Shot>&, Controls) {}
    // Whose run it is, when it has a place on a leaderboard.
    virtual void ShowRanking(std::shared_ptr<const Ranking>, const std::string& rankName) {}
    virtual void SetActive(size_t shot, float secondsToPot) {} // that is shown now; 0: nothing drops
    virtual void ShowProgress(float part) {}                   // how far it has come, 0 to 1
    virtual void ShowPlayer(const std::string& whoseTurn) {}   // over the table, until it is empty
    virtual void Hide() {}
};

} // namespace MatchDisplay
