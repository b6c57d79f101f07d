#include "multiplayer/MatchMessages.h"

#include "multiplayer/ForeignText.h"
#include "multiplayer/KoruNetwork.h"

#include <algorithm>

namespace {

constexpr int reliableChannel = 0, aimChannel = 1;
constexpr size_t longestChat = 80;

} // namespace

void Send(KoruNetwork& network, MRemotePosInfoLook aim) {
    network.BeginWrite(KoruNetworkMessageType::MAimPosLook);
    network.AddFloat(aim.aimAngle);
    network.AddVector3(aim.cueBallPos);
    network.AddFloat(aim.lookAngle);
    network.AddBool(aim.isLooking);
    network.AddVector3(aim.spin);
    network.AddFloat(aim.power);
    network.AddFloat(aim.distanceFromTable);
    network.AddVector3(aim.lookOffset);
    network.AddFloat(aim.lookDistanceFromTable);
    network.AddInt(aim.nominatedPocketIndex);
    network.AddBool(aim.isMyTurn);
    network.AddInt(1); // what follows is known
    network.AddFloat(aim.turnMaxTime);
    network.AddFloat(aim.turnSpentTime);
    network.EndWrite();
    network.Send(!KoruNetwork::reliable, aimChannel);
}

MRemotePosInfoLook ReadAim(KoruNetwork& network) {
    constexpr int firstWithClock = 4;
    MRemotePosInfoLook aim;
    aim.aimAngle = network.GetFloat();
    aim.cueBallPos = network.GetVector3();
    aim.lookAngle = network.GetFloat();
    aim.isLooking = network.GetBool();
    aim.spin = network.GetVector3();
    aim.power = std::clamp(network.GetFloat(), 0.f, 1.f);
    aim.distanceFromTable = network.GetFloat();
    aim.lookOffset = network.GetVector3();
    aim.lookDistanceFromTable = network.GetFloat();
    aim.nominatedPocketIndex = network.GetInt();
    aim.isMyTurn = network.GetBool();
    if (network.curMessageProtocolVersion < firstWithClock) return aim;
    aim.version = network.GetInt();
    if (aim.version < 1) return aim;
    aim.turnMaxTime = network.GetFloat();
    aim.turnSpentTime = network.GetFloat();
    return aim;
}

void MPresetMessage::Send(KoruNetwork& network) const {
    network.BeginWrite(KoruNetworkMessageType::MultiplayerMessage);
    network.AddString(msg);
    network.EndWrite();
    network.Send(KoruNetwork::reliable, aimChannel);
}

MPresetMessage MPresetMessage::Read(KoruNetwork& network) {
    return {ForeignText(network.GetString(), longestChat)};
}

void MRematchAccept::Send(KoruNetwork& network) const {
    network.BeginWrite(KoruNetworkMessageType::AcceptRematch);
    network.AddInt(opponentLevel);
    network.AddInt(coins);
    network.AddFloat(eloRank);
    network.EndWrite();
    network.Send(KoruNetwork::reliable, reliableChannel);
}

MRematchAccept MRematchAccept::Read(KoruNetwork& network) {
    MRematchAccept accept;
    accept.opponentLevel = std::max(0, network.GetInt());
    accept.coins = std::max(0, network.GetInt());
    accept.eloRank = network.GetFloat();
    return accept;
}
