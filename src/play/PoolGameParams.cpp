#include "play/PoolGameParams.h"

#include "base/Log.h"
#include "economy/SingleCurrencyPrice.h"
#include "foundation/switches/KoruTest.h"
#include "multiplayer/MIntro.h"

PoolGameParams::PoolGameParams()
    : hasSpecialEffects(KoruTest::hasSpecialEffects()),
      hasSpecialEffectsLite(KoruTest::hasSpecialEffectsLite()),
      rewindPrice(std::make_shared<SingleCurrencyPrice>()) {}

void PoolGameParams::SetEliteMode() {
    canUseTopView = false;
    isEliteMode = true;
    controlsIndex = 1;
    aimingLineType = AimingType::Back;
    Log::Info("ELITE MODE");
}

std::shared_ptr<PoolGameParams> PoolGameParams::SnookerGameParams() {
    auto params = std::make_shared<PoolGameParams>();
    params->player1Name = "Player1";
    params->player2Name = "Player2";
    params->matchType = MatchType::SinglePlayer;
    params->matchRules = GameRules::Snooker;
    return params;
}

std::shared_ptr<PoolGameParams> PoolGameParams::PoolTutorialParams() {
    auto params = SnookerGameParams();
    params->matchRules = GameRules::EightBall;
    params->stageType = StageType::Tutorial;
    params->preferLowFirstPersonView = KoruTest::preferLowFirstPersonView();
    params->useTopView = KoruTest::preferTopView();
    return params;
}

PoolGameParams::MultiplayerParams PoolGameParams::MultiplayerParams::Create(
    std::shared_ptr<MIntro> opponentIntro, float timeStamp, std::shared_ptr<MIntro> introToUse,
    std::shared_ptr<RoomInfo> roomInfo, const std::string& supportRoomNameGUID) {
    const MIntro& opponent = *opponentIntro;
    const bool isOpponentEarlier = opponent.timeStamp < timeStamp;
    MultiplayerParams params;
    params.opponentName = opponent.myName;
    params.opponentFlag = opponent.myFlag;
    params.opponentImageUrl = opponent.opponentImageUrl;
    params.opponentLevel = opponent.level;
    params.opponentCoins = opponent.opponentCoins;
    params.opponentPrivateId = opponent.privateId();
    params.cueId = opponent.remoteCueId;
    params.eloRank = opponent.eloRank;
    params.multiplayerWins = opponent.multiplayerWins;
    params.multiplayerLoses = opponent.multiplayerLoses;
    params.player2Pid = opponent.opponentPid;
    params.activeTag = isOpponentEarlier ? 0 : 1;
    params.multiplayerVersion = opponent.version;
    params.supportRoomNameGUID = isOpponentEarlier ? supportRoomNameGUID : opponent.supportRoomNameGUID;
    params.useRoomParams = true;
    params.intro = std::move(introToUse);
    params.opponentIntro = std::move(opponentIntro);
    params.roomInfo = std::move(roomInfo);
    return params;
}
