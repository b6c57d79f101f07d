#pragma once

#include "play/PoolBallType.h"

#include <functional>
#include <string>
#include <vector>

namespace MatchDisplay {

// Beside a recorded match that is shown again: its shots to choose from, and how it is watched.
class ReplayScreen {
public:
    struct Shot {
        std::string player; // none when there is only one
        std::vector<PoolBallType> potted;
        int pocketType = 0; // 1: a side pocket
        float aimSeconds = 0;
    };
    struct Controls {
        std::function<void(size_t shot)> setTurn;
        std::function<void(bool isPlaying)> setPlaying;
        std::function<void(bool isLooking)> showDetails; // one shot again and again, from all sides
        std::function<void()> leave;
    };
    virtual ~ReplayScreen() = default;
    virtual void Init(const std::string& whose, const std::vector<Shot>&, Controls) {}
    virtual void SetActive(size_t shot) {} // that is shown now
    virtual void Hide() {}
};

} // namespace MatchDisplay
