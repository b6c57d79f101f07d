#include "backend/competitions/RoomResults.h"

#include "career/TrainingTasksManager.h"
#include "foundation/requests/CompetitionRequests.h"
#include "foundation/requests/KoruServerConstants.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "foundation/switches/KoruTest.h"
#include "multiplayer/LocalPlayerMultiplayerProfileData.h"
#include "multiplayer/MultiplayerGameComplete.h"
#include "multiplayer/PlayedGamesManager.h"
#include "multiplayer/RoomInfo.h"
#include "play/GameDoneParams.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "social/Introduction.h"
#include "social/LeaderboardPositionInfoManager.h"

DESCRIBED(RoomResults)

void RoomResults::OnCreated() {
    events.AssignListener<MultiplayerGameOver>(this, &RoomResults::OnMatchOver);
    events.AssignListener<MultiplayerGameComplete>(this, &RoomResults::OnMatchPlayed);
    KoruNotificationCenter::instance()->AddEventDispatcher(events);
}

void RoomResults::OnMatchOver(const MultiplayerGameOver&) {
    TrainingTasksManager::instance()->UpdateBonuses(1);
}

void RoomResults::OnMatchPlayed(const MultiplayerGameComplete& played) {
    if (!played.isWon || !played.gameType || !played.gameType->match) return;
    const PoolGameParams& params = *played.gameType->match->starter->gameParams;
    const PoolGameParams::MultiplayerParams& online = params.multiplayerParams;
    const int coins = online.roomInfo ? online.roomInfo->GetPrize(online) : 0;
    if (params.matchType != PoolGameParams::MatchType::Multiplayer || coins < 1 ||
        !KoruTest::useLeaderboards() || KoruServerConstants::instance()->Address().empty())
        return;
    // One opponent counts once a day.
    const std::string& opponent = online.player2Pid;
    const bool counts = opponent.empty() || (opponent != online.player1Pid &&
                                             !PlayedGamesManager::instance()->IsGamePlayed(opponent));
    if (counts) ReportWin(online, coins);
    if (played.result) played.result->isOutOfLeaderboards = !counts;
}

void RoomResults::ReportWin(const PoolGameParams::MultiplayerParams& match, int coins) {
    PlayedGamesManager::instance()->OnGamePlayed(match.player2Pid, static_cast<int>(match.roomInfo->room));

    const Introduction player = Introduction::OfPlayer();
    const LocalPlayerMultiplayerProfileData profile;
    const auto request = std::make_shared<UpdateRequest>(player.rating, player.name, player.country);
    request->SetScore(coins);
    request->SetImageUrl(profile.avatarImageUrl());
    request->rank2 = static_cast<int>(profile.rankLevel());
    request->room = match.roomInfo->roomNameString();
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPidAndNonce(request, [](ServerRequest&) {
        if (const auto& places = *LeaderboardPositionInfoManager::instance) places->ClearPlayerCache();
    });
}
