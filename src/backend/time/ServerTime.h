#pragma once

#include "economy/TimeProvider.h"
#include "engine/core/GameClock.h"
#include "engine/data/Fields.h"
#include "engine/text/Dates.h"
#include "foundation/core/BehaviourSingleton.h"
#include "foundation/core/RealTime.h"

// The server's clock: asked for once, then carried on by the game. Time that passes while the game is paused
// is not known, so a pause forgets it, unless a scene says otherwise: then the clock stands still meanwhile.
class ServerTime : public SceneSingleton<ServerTime, TimeProvider> {
public:
    enum class SecurityType { OnPauseDoesNotKnowTheTime, OnlyStoppingTheAppResetsTime };
    friend ENUM_NAMES(SecurityType, OnPauseDoesNotKnowTheTime, OnlyStoppingTheAppResetsTime);
    SecurityType securityType = SecurityType::OnPauseDoesNotKnowTheTime;
    FIELDS(ServerTime, Component, securityType)

    bool IsTimeKnown() const override { return status == Status::GotServerTime; }
    bool IsGettingTime() const override { return status == Status::GettingServerTime; }
    Ticks currentTime() const override {
        return lastKnownServerTime + TimeSpan::FromSeconds(Elapsed() - gotAt).ticks;
    }

    static void Provide(); // as the clock of all timed offers, while the game has a server

private:
    enum class Status { ServerTimeNotKnown, GettingServerTime, GotServerTime };

    void OnStarted() override { Start(KeepTime()); }
    void OnApplicationPause(bool paused) override;
    Routine KeepTime();
    Routine AskServer();
    bool HasSlept(); // since the last question
    double Elapsed() const {
        const bool standsStill = securityType == SecurityType::OnlyStoppingTheAppResetsTime;
        return standsStill ? GameClock::Current().ExactTime() : RealTime::time();
    }

    Status status = Status::ServerTimeNotKnown;
    Ticks lastKnownServerTime = 0; // UTC
    Ticks uncounted = 0;           // how far the device's clock is ahead of the seconds that it has counted
    double gotAt = 0;
    NetworkStatus lastStatus = NetworkStatus::NotReachable;
};
