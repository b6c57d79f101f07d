#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "social/LeaderboardsAdapter.h"

#include <functional>

// Lets the rooms below show the player what he got, and what a letter or a match leads to. Stands in the
// interface from the start.
class GoodsEntry : public Component {
public:
    FIELDS(GoodsEntry, Component)

private:
    void OnCreated() override;
    void OpenLinks();
    void OpenWaysFromMatch();
    Routine ShowPrizes(LeaderboardsAdapter winnings, std::function<void()> whenRead);
};
