#pragma once

#include "multiplayer/KoruNetworkRelay.h"

#include <map>
#include <string>

// The network of an opponent who wants to win by what he sends, and not at the table.
class HostileNetwork : public KoruNetworkRelay {
public:
    // What he does, and what the honest player must end with.
    enum class End { Frame, Win, Fee }; // a frame that was played out, the prize, or his fee again
    static const std::map<std::string, End> kinds;

    HostileNetwork(std::unique_ptr<RealtimeService> service, std::unique_ptr<RealtimeService> forger,
                   std::string kind);

    void Step(float second); // of the match

    bool Start(const std::string& appName) override;
    void SetRoomProperties(const Properties& properties) override;
    using KoruNetworkRelay::Send;
    void Send(bool isReliable, int channel) override; // where turns go as messages

private:
    void Forge();

    const std::unique_ptr<RealtimeService> forger; // writes entries as anybody can
    const std::string kind;
    std::string app;
    float forgedAt = 0;
    int sent = 0;
};
