#include "multiplayer/MatchMessages.h"

#include "multiplayer/ForeignText.h"
#include "multiplayer/KoruNetwork.h"

#include <algorithm>

namespace {

constexpr int reliableChannel = 0, aimChannel = 1;
constexpr size_t longestChat = 80;
constexpr float farthest = 10; // metres, or of whatever else a hand can reach

float Within(float value, float most) { return std::clamp(value, -most, most); }
Vector3 Within(Vector3 v, float most) { return {Within(v.x, most), Within(v.y, most), Within(v.z, most)}; }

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

// His cue and the way of his ball are shown from it: no number may keep that busy for ever.
MRemotePosInfoLook ReadAim(KoruNetwork& network) {
    constexpr int firstWithClock = 4;
    MRemotePosInfoLook aim;
    aim.aimAngle = network.GetFloat();
    aim.cueBallPos = Within(network.GetVector3(), farthest);
    aim.lookAngle = network.GetFloat();
    aim.isLooking = network.GetBool();
    aim.spin = Within(network.GetVector3(), 1);
    aim.power = std::clamp(network.GetFloat(), 0.f, 1.f);
    aim.distanceFromTable = Within(network.GetFloat(), farthest);
    aim.lookOffset = Within(network.GetVector3(), farthest);
    aim.lookDistanceFromTable = Within(network.GetFloat(), farthest);
    aim.nominatedPocketIndex = network.GetInt();
    aim.isMyTurn = network.GetBool();
    if (network.curMessageProtocolVersion < firstWithClock) return aim;
    aim.version = network.GetInt();
    if (aim.version < 1) return aim;
    aim.turnMaxTime = std::clamp(network.GetFloat(), 0.f, 3600.f);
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
    return accept;
}
