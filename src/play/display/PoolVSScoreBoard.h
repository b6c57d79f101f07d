#pragma once

#include "play/display/Avatar.h"

#include <string>

class PoolCueProperties;

namespace MatchDisplay {

class PoolVSScoreBoard {
public:
    virtual ~PoolVSScoreBoard() = default;
    virtual void Show(int numPlayers) {}
    virtual void Hide() {}
    virtual void SetPlayer(int player, const std::string& name, const PoolCueProperties*) {}
    virtual void SetPlayerProfile(int player, const Profile&, bool coinsActive, const std::string& pid,
                                  bool showPlayerStats, bool showLeaderboardRanking) {}
    virtual void SetAvatar(int player, const Avatar&) {}
    virtual void SetPrize(const std::string& prize, const std::string& series) {} // between the two
    virtual void SetActivePlayer(int player) {}
    virtual void SetTimeRemaining(int player, float timeRemaining, float prevTimeRemaining, float normTime,
                                  bool forceLabelChange) {}
    virtual void SetActiveTimeRemaining(int player, bool) {}
    virtual void SendMultiplayerMessage(const std::string&) {}    // of this device's player
    virtual void ReceiveMultiplayerMessage(const std::string&) {} // of the other one
};

} // namespace MatchDisplay
