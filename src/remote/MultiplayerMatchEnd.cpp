// The result of a match over the network, and the next one.

#include "base/Log.h"
#include "engine/core/GameClock.h"
#include "engine/text/Format.h"
#include "multiplayer/ForeignText.h"
#include "multiplayer/MatchMessages.h"
#include "multiplayer/MultiplayerRooms.h"
#include "play/GameDoneParams.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/display/DisconnectContainer.h"
#include "play/display/MultiplayerGameDone.h"
#include "profile/KoruPlayerSettings.h"
#include "remote/MultiplayerMatch.h"

namespace {

KoruPlayerSettings& OnlinePlayer() { return *KoruPlayerSettings::instance(); }

void LogRecord() {
    const auto& model = OnlinePlayer().Model();
    Log::Info(Text::Format("LOSS: wins {0} and loses {1}", model.multiplayerWins, model.multiplayerLoses));
}

// Who was away at the end finds there how it came.
Routine LeaveRoomLater(KoruNetworkRelay& network, std::string room, float seconds) {
    co_await RealSeconds(seconds);
    if (network.IsInRoom() && network.client.RoomName() == room) network.StopServer();
}

} // namespace

// Until it is won: a game that is killed has been left.
void MultiplayerMatch::CountLoss() const {
    if (!Online().isPlayVSFriend)
        OnlinePlayer().model.Change([](auto& player) { player.multiplayerLoses++; });
    LogRecord();
}

void MultiplayerMatch::CountWin() const {
    if (Online().isPlayVSFriend) return;
    OnlinePlayer().model.Change([](auto& player) {
        player.multiplayerWins++;
        player.multiplayerLoses--;
    });
    LogRecord();
}

void MultiplayerMatch::OnGameFinished(bool isPlayerWinner) {
    GameDoneParams result;
    ShowGameDoneAnim(isPlayerWinner, result);
}

void MultiplayerMatch::ShowGameDoneAnim(bool isPlayerWinner, GameDoneParams& result) {
    PoolGameParams::MultiplayerParams& online = Online();
    StopWaiting();
    hasWon = isPlayerWinner;
    if (isPlayerWinner) CountWin();
    result.elo1 = std::to_string(OnlinePlayer().GetDisplayEloRating());
    result.elo2 = std::to_string(KoruPlayerSettings::GetDisplayEloRating(online.eloRank));
    result.level2 = std::to_string(online.opponentLevel);
    result.avatar2Image = ForeignPictureUrl(online.opponentImageUrl);
    if (online.roomInfo) {
        result.roomInfo = online.roomInfo;
        result.winnings = online.roomInfo->GetPrize(online);
    }
    MatchController::ShowGameDoneAnim(isPlayerWinner, result);
    if (Network().ConnectedPlayers() < 1 || !CanPayRematch()) {
        ui->gameDoneScreen->DisableRematchOnly();
        myRematchStatus = RematchStatus::Declined;
        Network().Send(KoruNetworkMessageType::DeclineRematch, KoruNetwork::reliable, 0);
    }
}

// -- The same again

bool MultiplayerMatch::CanPayRematch() const {
    const RoomInfo* room = Online().roomInfo.get();
    return !room || OnlinePlayer().walletManager->CurrencyCount(
                        MultiplayerRooms::instance()->multiplayerCurrencyType) >= room->GetFee(Online());
}

void MultiplayerMatch::OnRematch() {
    if (opponentRematchStatus == RematchStatus::Declined || myRematchStatus == RematchStatus::Declined) {
        OnLeave();
        return LeaveScreen();
    }
    const int64_t coins =
        OnlinePlayer().walletManager->CurrencyCount(MultiplayerRooms::instance()->multiplayerCurrencyType);
    MRematchAccept{OnlinePlayer().Level(), static_cast<int>(coins), OnlinePlayer().GetEloRating()}.Send(
        Network());
    myRematchStatus = RematchStatus::Accepted;
    if (opponentRematchStatus == RematchStatus::Accepted)
        LoadRematch();
    else
        ui->gameDoneScreen->RematchSent();
}

void MultiplayerMatch::OnOpponentAcceptRematch(KoruNetwork& network) {
    const MRematchAccept accept = MRematchAccept::Read(network);
    if (!gameDone || opponentRematchStatus == RematchStatus::Accepted) return;
    Log::Info("Remote player wants a rematch");
    Online().opponentLevel = accept.opponentLevel;
    Online().opponentCoins = accept.coins;
    Online().eloRank = accept.eloRank;
    opponentRematchStatus = RematchStatus::Accepted;
    if (myRematchStatus == RematchStatus::Accepted)
        LoadRematch();
    else
        ui->gameDoneScreen->UpdateButtons(opponentRematchStatus);
}

void MultiplayerMatch::OnOpponentDeclineRematch() {
    if (opponentRematchStatus == RematchStatus::Declined || !gameDone) return;
    Log::Info("Remote player declined a rematch");
    opponentRematchStatus = RematchStatus::Declined;
    ui->gameDoneScreen->UpdateButtons(opponentRematchStatus);
}

// In the same room; the other one breaks.
void MultiplayerMatch::LoadRematch() {
    Online().activeTag = 1 - Online().activeTag;
    Online().gameNum++;
    Online().isRematch = true;
    ui->gameDoneScreen->Hide();
    starter->StartGame(starter->gameParams);
}

void MultiplayerMatch::OnLeave() {
    StopWaiting();
    if (!gameDone) Network().SetRoomProperties({{NameOfLeaving(), turns}});
    if (myRematchStatus != RematchStatus::Declined)
        Network().Send(KoruNetworkMessageType::DeclineRematch, KoruNetwork::reliable, 0);
    myRematchStatus = RematchStatus::Declined;
    MatchController::OnLeave();
    disconnectHandler->StopTryingToConnect();
    auto* relay = dynamic_cast<KoruNetworkRelay*>(&Network());
    if (hasWon && relay && relay->IsInRoom() && relay->ConnectedPlayers() < 1)
        starter->Start(
            LeaveRoomLater(*relay, relay->client.RoomName(), 1.1f * disconnectHandler->waitingTime));
    else
        Network().StopServer();
}
