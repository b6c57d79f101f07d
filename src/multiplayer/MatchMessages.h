#pragma once

#include "multiplayer/MRemotePosInfoLook.h"

#include <string>

class KoruNetwork;

// What two players tell each other during a match, besides the state of the table. Reading one that is
// damaged leaves the reader: see KoruNetwork::PollMessage.

void Send(KoruNetwork& network, MRemotePosInfoLook aim);
MRemotePosInfoLook ReadAim(KoruNetwork& network);

struct MPresetMessage {
    std::string msg; // chat

    void Send(KoruNetwork& network) const;
    static MPresetMessage Read(KoruNetwork& network); // fit for a label
};

// "The same again?" "Yes."
struct MRematchAccept {
    int opponentLevel = 0, coins = 0; // the sender's
    float eloRank = 0;                // for earlier games; we know it, for both have counted the last match

    void Send(KoruNetwork& network) const;
    static MRematchAccept Read(KoruNetwork& network);
};
