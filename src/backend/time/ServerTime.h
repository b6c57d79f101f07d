#pragma once

#include "economy/TimeProvider.h"
#include "engine/text/Dates.h"
#include "foundation/core/BehaviourSingleton.h"
#include "foundation/core/RealTime.h"

// The server's clock: asked for once, then carried on by the game. Time that passes while the game is paused
// is not known, so a pause forgets it.
class ServerTime : public SceneSingleton<ServerTime, TimeProvider> {
public:
    bool IsTimeKnown() const override { return status == Status::GotServerTime; }
    bool IsGettingTime() const override { return status == Status::GettingServerTime; }
    Ticks currentTime() const override {
        return lastKnownServerTime + TimeSpan::FromSeconds(RealTime::time() - gotAt).ticks;
    }

    static void Provide(); // as the clock of all timed offers, while the game has a server

private:
    enum class Status { ServerTimeNotKnown, GettingServerTime, GotServerTime };

    void OnStarted() override { Start(KeepTime()); }
    void OnApplicationPause(bool paused) override;
    Routine KeepTime();
    Routine AskServer();

    Status status = Status::ServerTimeNotKnown;
    Ticks lastKnownServerTime = 0; // UTC
    float gotAt = 0;               // in RealTime
    NetworkStatus lastStatus = NetworkStatus::NotReachable;
};
