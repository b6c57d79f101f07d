#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "foundation/core/ScreenCall.h"
#include "social/LeaderboardsAdapter.h"

#include <functional>
#include <memory>

// Asks for the prizes of the last competition when the game starts, pays them and has them shown.
class WinningsCaller : public Component {
public:
    // The prizes are paid by then. When they have been read, or when there is none, `onDone` comes.
    static inline const ScreenCall<const LeaderboardsAdapter&, std::function<void()>> Show;
    static inline const ScreenCall<std::shared_ptr<LeaderboardsAdapter>> ShowLeaderboard;

    bool displayLeaderboard = false; // afterwards
    void DisplayWinnings(const LeaderboardsAdapter& winnings);
    bool test = false; // without any, made-up ones are shown
    FIELDS(WinningsCaller, Component, displayLeaderboard, test)

private:
    void OnStarted() override;
};
