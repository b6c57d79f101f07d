#pragma once

#include "engine/core/Component.h"
#include "engine/core/PerGame.h"
#include "engine/data/Fields.h"
#include "social/LeaderboardsAdapter.h"

#include <functional>

// Asks for the prizes of the last competition when the game starts, pays them and has them shown.
class WinningsCaller : public Component {
public:
    // The screens that show them. The prizes are paid by then.
    static inline PerGame<std::function<void(const LeaderboardsAdapter&)>> show;

    void DisplayWinnings(const LeaderboardsAdapter& winnings);
    FIELDS(WinningsCaller, Component)

private:
    void OnStarted() override;
};
