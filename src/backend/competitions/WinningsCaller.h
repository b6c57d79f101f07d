#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "foundation/core/ScreenCall.h"
#include "social/LeaderboardsAdapter.h"

// Asks for the prizes of the last competition when the game starts, pays them and has them shown.
class WinningsCaller : public Component {
public:
    static inline const ScreenCall<const LeaderboardsAdapter&> Show; // the prizes are paid by then

    void DisplayWinnings(const LeaderboardsAdapter& winnings);
    bool test = false; // without any, made-up ones are paid and shown
    FIELDS(WinningsCaller, Component, test)

private:
    void OnStarted() override;
};
