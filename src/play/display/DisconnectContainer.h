#pragma once

namespace MatchDisplay {

// Tells that a player of a match over the network is away, and for how long the other one waits.
class DisconnectContainer {
public:
    virtual ~DisconnectContainer() = default;
    virtual void ShowForLocalDisconnected(float waitingTime) {}
    virtual void ShowForRemoteDisconnected(float waitingTime) {}
    virtual void SetTimeRemaining(float seconds) {}
    virtual void Hide() {}
};

} // namespace MatchDisplay
