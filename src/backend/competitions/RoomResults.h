#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "foundation/core/KoruNotificationCenter.h"
#include "play/PoolGameParams.h"

struct MultiplayerGameComplete;
struct MultiplayerGameOver;

// What a match in a room means outside the room: training wears off, and what was won from another player
// counts in the weekly competition.
class RoomResults : public Component {
public:
    FIELDS(RoomResults, Component)

private:
    void OnCreated() override;
    void OnMatchOver(const MultiplayerGameOver& over);
    void OnMatchPlayed(const MultiplayerGameComplete& played);
    static void ReportWin(const PoolGameParams::MultiplayerParams& match, int coins);

    KoruNotificationCenter::EventDispatcher events;
};
