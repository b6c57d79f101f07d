#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "multiplayer/KoruNetworkRelay.h"

struct RoomInfo;

// How long somebody has been away from a match, by the clock on the wall, which a frozen table does not stop.
struct PlayerState {
    bool exited = false;
    double realTimeWhenExited = 0;
    int disconnectCount = 0;

    float timeDisconnected() const;
    void Disconnected();
    void Connected() { exited = false; }
};

// Hears from the handler of its match who is away.
class DisconnectHandlerDelegate {
public:
    virtual ~DisconnectHandlerDelegate() = default;
    virtual bool isGameRunning() const = 0;
    virtual void OnDisconnect() = 0; // somebody came or went, and one is away now
    virtual void OnReconnect() = 0;  // both are back
    virtual void UpdateWaitingTime() = 0;
};

// Watches during a match whether both players are still there. This base is for matches that nobody can
// leave.
class DisconnectHandlerBase : public Component {
public:
    // Who wins a match that cannot go on.
    enum class DisconnectState { NotDisconnected, LocalLost, LocalWin, NotDecided };
    FIELDS(DisconnectHandlerBase, Component)

    float waitingTime = 30; // seconds for somebody who is away
    PlayerState localState, remoteState;
    bool isOpponentStalling = false; // he is heard and does not play: as good as away

    int totalDisconnectCount() const { return localState.disconnectCount + remoteState.disconnectCount; }
    virtual bool isConnectionOk() const { return true; }
    bool isLocalPlayerInRoom() const { return !localState.exited; }
    virtual void OnReceievedPingFromSelf() {}
    virtual void OnReceievedMessageFromOpponent() {}
    virtual void StopServer(bool permanent) {} // this player goes away
    virtual void ReconnectToServer() {}        // and comes back
    virtual void StopTryingToConnect() {}      // the match is over
    virtual DisconnectState disconnectState() const { return DisconnectState::NotDisconnected; }
    virtual void HandlerUpdate() {} // once per frame, before the match
};

// Tells a silent opponent from a dead line: while nothing comes from him, it sends messages to itself. After
// a loss it leads back into the room of the match.
class DisconnectHandlerWithPing : public DisconnectHandlerBase {
public:
    FIELDS(DisconnectHandlerWithPing, DisconnectHandlerBase)

    void Init(DisconnectHandlerDelegate& match, KoruNetworkRelay& network, std::string roomName,
              std::shared_ptr<RoomInfo> room);

    bool isConnectionOk() const override { return state == State::Connected; }
    void OnReceievedPingFromSelf() override;
    void OnReceievedMessageFromOpponent() override { lastMessage = Now(); }
    void StopServer(bool permanent) override;
    void ReconnectToServer() override;
    void StopTryingToConnect() override;
    DisconnectState disconnectState() const override;
    void HandlerUpdate() override;

private:
    enum class State { Connected, NeetToConnect, Connecting, PermanentDisconnect, Stop };

    static double Now();
    bool isWaitingLongForPlayerMessage() const;
    bool isWaitingLongForPingFromSelf() const;
    bool isLocalPlayerConnected() const;
    bool knowsIsLocalPlayerConnected() const;
    bool isRemotePlayerConnected() const;
    bool isRemotePlayerDisconnected() const;
    void WatchConnection();
    void WatchReconnect();
    Routine ConnectToRoom(float longest);
    void OnReconnected();

    DisconnectHandlerDelegate* match = nullptr;
    KoruNetworkRelay* network = nullptr;
    std::string roomName;
    std::shared_ptr<RoomInfo> room;
    State state = State::Connected;
    double lastMessage = 0; // of the opponent
    double firstPing = 0, lastPing = 0;
    bool isWaitingForPing = false;
    int pingsReceived = 0; // since he fell silent
};

// For a match with an older game, which after any loss waits for its opponent in another room. Its name they
// have agreed on before the match. Whoever goes has less time to come back than the other one waits, so both
// know how it ended.
class DisconnectHandler : public DisconnectHandlerBase {
public:
    FIELDS(DisconnectHandler, DisconnectHandlerBase)

    void Init(DisconnectHandlerDelegate& match, KoruNetworkRelay& network, std::string supportRoom,
              std::shared_ptr<RoomInfo> room);

    float timeToReturn() const { return 0.8f * waitingTime; }
    float timeToWait() const { return waitingTime + 1.5f; }
    bool isConnectionOk() const override { return !localState.exited && !remoteState.exited; }
    void StopServer(bool permanent) override;
    void ReconnectToServer() override;
    void StopTryingToConnect() override;
    DisconnectState disconnectState() const override;
    void HandlerUpdate() override;

private:
    bool IsLineDead() const;
    Routine MeetAgain();

    DisconnectHandlerDelegate* match = nullptr;
    KoruNetworkRelay* network = nullptr;
    std::string supportRoom;
    std::shared_ptr<RoomInfo> room;
    bool isStopped = false;
};
