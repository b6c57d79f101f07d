#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "foundation/core/KoruNotificationCenter.h"

class GameAchievementBase;
struct LeaderboardPrizeEvent;
struct MultiplayerGameComplete;

// Counts the feats of matches in rooms, and of their leagues.
class GameAchievements : public Component {
public:
    FIELDS(GameAchievements, Component)

private:
    void OnCreated() override;
    void OnMatchPlayed(const MultiplayerGameComplete& played);
    void OnPrize(const LeaderboardPrizeEvent& event);

    KoruNotificationCenter::EventDispatcher events;
};
