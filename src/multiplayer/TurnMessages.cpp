#include "multiplayer/TurnMessages.h"

#include "multiplayer/KoruNetwork.h"
#include "play/turns/ContinueFromPointOption.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <utility>

namespace {

constexpr int firstWithTurnVersion = 3, firstWithHitVersion = 4; // of the sender's protocol
constexpr int turnChannel = 0, aimsChannel = 1;

void SendTurn(KoruNetwork& network) {
    network.EndWrite();
    network.Send(KoruNetwork::reliable, turnChannel);
}

// What follows is read only from senders who write it.
bool HasMore(KoruNetwork& network, int firstProtocol, int& version) {
    if (network.curMessageProtocolVersion >= firstProtocol) version = network.GetInt();
    return version > 0;
}

void WriteStart(KoruNetwork& network, StartTurnParams turn) {
    network.AddInt(1); // what follows is known
    turn.Serialize(network);
}

} // namespace

// -- The aim

void MRemotePosInfo::Send(KoruNetwork& network) const {
    network.BeginWrite(KoruNetworkMessageType::MAimPos);
    network.AddFloat(aimAngle);
    network.AddVector3(cueBallPos);
    network.AddQuaternion(cueBallOrientation);
    network.AddVector3(cuePos);
    network.AddQuaternion(cueRot);
    network.AddVector3(spin);
    network.AddFloat(power);
    network.EndWrite();
    network.Send(!KoruNetwork::reliable, aimsChannel);
}

// His cue and the way of his ball are shown from it: no number may keep that busy for ever.
MRemotePosInfo MRemotePosInfo::Read(KoruNetwork& network) {
    constexpr float farthest = 10; // metres
    const auto within = [](Vector3 v, float most) {
        return Vector3{std::clamp(v.x, -most, most), std::clamp(v.y, -most, most),
                       std::clamp(v.z, -most, most)};
    };
    MRemotePosInfo aim;
    aim.aimAngle = network.GetFloat();
    aim.cueBallPos = within(network.GetVector3(), farthest);
    aim.cueBallOrientation = network.GetQuaternion();
    aim.cuePos = within(network.GetVector3(), farthest);
    aim.cueRot = network.GetQuaternion();
    aim.spin = within(network.GetVector3(), 1);
    aim.power = std::clamp(network.GetFloat(), 0.f, 1.f);
    return aim;
}

// -- The strike

MHitBall MHitBall::Of(const HitBallParams& hit) {
    return {hit.cueBallPosition, hit.cueBallRotation, hit.newVelocity, hit.newAngularVelocity, 1, 0};
}

HitBallParams MHitBall::ToHit() const {
    return {.cueBallPosition = cueBallPosition,
            .cueBallRotation = cueBallRotation,
            .newVelocity = newVelocity,
            .newAngularVelocity = newAngularVelocity};
}

bool MHitBall::IsSameStrike(const MHitBall& other) const {
    return cueBallPosition == other.cueBallPosition && newVelocity == other.newVelocity &&
           newAngularVelocity == other.newAngularVelocity;
}

void MHitBall::Send(KoruNetwork& network) {
    network.BeginWrite(KoruNetworkMessageType::HitBallMessage);
    network.AddVector3(cueBallPosition);
    network.AddQuaternion(cueBallRotation);
    network.AddVector3(newVelocity);
    network.AddVector3(newAngularVelocity);
    network.AddInt(version);
    network.AddInt(timesSent++);
    SendTurn(network);
}

MHitBall MHitBall::Read(KoruNetwork& network) {
    MHitBall hit;
    hit.cueBallPosition = network.GetVector3();
    hit.cueBallRotation = network.GetQuaternion();
    hit.newVelocity = network.GetVector3();
    hit.newAngularVelocity = network.GetVector3();
    if (HasMore(network, firstWithHitVersion, hit.version)) hit.timesSent = network.GetInt();
    return hit;
}

// -- What became of it

void MGameScoreSync::InitBallList(const PoolBalls& balls) {
    boardState.clear();
    for (const Ref<PoolBall>& ball : balls) {
        const auto& [position, rotation] = ball->body().currentTransform;
        boardState.push_back({ball->inGame, position, rotation});
    }
}

MGameScoreSync MGameScoreSync::ForOpponent() const {
    constexpr int win = static_cast<int>(ContinueFromPointOption::Win),
                  lose = static_cast<int>(ContinueFromPointOption::Lose);
    MGameScoreSync his = *this;
    his.activePlayerTag = 1 - activePlayerTag;
    if (playerThatHitBallTag >= 0) his.playerThatHitBallTag = 1 - playerThatHitBallTag;
    std::swap(his.hasP1ChosenHitType, his.hasP2ChosenHitType);
    std::swap(his.player1PotType, his.player2PotType);
    std::swap(his.player1Score, his.player2Score);
    if (continueOption == win || continueOption == lose) his.continueOption = win + lose - continueOption;
    return his;
}

void MGameScoreSync::Send(KoruNetwork& network, bool isReconnect) const {
    network.BeginWrite(isReconnect ? KoruNetworkMessageType::ReconnectSync
                                   : KoruNetworkMessageType::GameScoreSync);
    network.AddInt(activePlayerTag);
    network.AddInt(static_cast<int>(boardState.size()));
    for (const MBallState& ball : boardState) {
        network.AddBool(ball.isInGame);
        network.AddVector3(ball.position);
        network.AddQuaternion(ball.rotation);
    }
    network.AddInt(playerThatHitBallTag);
    network.AddInt(currentPlayerHits);
    network.AddBool(hasP1ChosenHitType);
    network.AddInt(player1PotType);
    network.AddBool(hasP2ChosenHitType);
    network.AddInt(player2PotType);
    network.AddInt(continueOption);
    network.AddBool(currentHitIsFoul);
    network.AddBool(isBreakShot);
    network.AddInt(player1Score);
    network.AddInt(player2Score);
    network.AddInt(1);
    network.AddInt(boundsType);
    SendTurn(network);
}

MGameScoreSync MGameScoreSync::Read(KoruNetwork& network) {
    constexpr int bytesOfBall = 1 + 7 * 4;
    MGameScoreSync sync{.version = 0};
    sync.activePlayerTag = network.GetInt();
    for (int left = network.GetCount(bytesOfBall); left > 0; left--) {
        MBallState& ball = sync.boardState.emplace_back();
        ball.isInGame = network.GetBool();
        ball.position = network.GetVector3();
        ball.rotation = network.GetQuaternion();
    }
    sync.playerThatHitBallTag = network.GetInt();
    sync.currentPlayerHits = network.GetInt();
    sync.hasP1ChosenHitType = network.GetBool();
    sync.player1PotType = network.GetInt();
    sync.hasP2ChosenHitType = network.GetBool();
    sync.player2PotType = network.GetInt();
    sync.continueOption = network.GetInt();
    sync.currentHitIsFoul = network.GetBool();
    sync.isBreakShot = network.GetBool();
    sync.player1Score = network.GetInt();
    sync.player2Score = network.GetInt();
    if (HasMore(network, firstWithTurnVersion, sync.version)) sync.boundsType = network.GetInt();
    return sync;
}

// -- The next turn

void MStartTurn::Send(KoruNetwork& network) const {
    network.BeginWrite(KoruNetworkMessageType::StartTurn);
    network.AddBool(startTurnParams.canMoveCueBall);
    network.AddBool(startTurnParams.isFirstBreak);
    network.AddString(cueName);
    network.AddFloat(maxObjectBallLineLength);
    network.AddFloat(maxCueBallLineLength);
    WriteStart(network, startTurnParams);
    SendTurn(network);
}

MStartTurn MStartTurn::Read(KoruNetwork& network) {
    MStartTurn start;
    start.startTurnParams.canMoveCueBall = network.GetBool();
    start.startTurnParams.isFirstBreak = network.GetBool();
    start.cueName = network.GetString();
    start.maxObjectBallLineLength = network.GetFloat();
    start.maxCueBallLineLength = network.GetFloat();
    int version = 0;
    if (HasMore(network, firstWithTurnVersion, version)) start.startTurnParams.Deserialize(network);
    return start;
}

void MStartTurnReceived::Send(KoruNetwork& network) const {
    network.BeginWrite(KoruNetworkMessageType::StartTurnReceived);
    network.AddBool(startTurnParams.canMoveCueBall);
    network.AddBool(startTurnParams.isFirstBreak);
    WriteStart(network, startTurnParams);
    SendTurn(network);
}

void MCueChaged::Send(KoruNetwork& network) const {
    network.BeginWrite(KoruNetworkMessageType::OnCueChanged);
    network.AddString(cueName);
    network.AddFloat(aimLineLength);
    SendTurn(network);
}

MCueChaged MCueChaged::Read(KoruNetwork& network) {
    const std::string name = network.GetString();
    return {name, network.GetFloat()};
}
