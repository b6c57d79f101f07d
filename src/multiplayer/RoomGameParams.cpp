// What a match in a room is started from.

#include "foundation/switches/KoruTest.h"
#include "multiplayer/KoruNetwork.h"
#include "multiplayer/LocalPlayerMultiplayerProfileData.h"
#include "multiplayer/MIntro.h"
#include "multiplayer/MIntroMultiplayerProfileData.h"
#include "multiplayer/MultiplayerRooms.h"
#include "multiplayer/NetworkConnector.h"
#include "play/GameRecord.h"
#include "play/PoolStarter.h"
#include "profile/KoruPlayerSettings.h"
#include "social/FriendProfilesManager.h"
#include "table/TablePhysicsConfiguration.h"

#include "engine/core/Application.h"

#include <algorithm>

namespace {

using Rules = PoolGameParams::GameRules;
using Format = PoolGameParams::Format;

void SetRules(PoolGameParams& params, Rules rules) {
    const RulesName name = GameRecord::RulesInRoom(rules);
    const GameRecord& game = GameRecord::Of(name);
    params.matchRules = game.isSnooker() ? rules : game.family.value;
    if (game.isSnooker()) return;
    params.rulesName = name;
    params.useActionEightBall = params.useSerializedStateGameType = true;
    params.myType = PoolGameParams::Opponent::HumanPlayerExtendPos;
}

void SetOfficialSnooker(PoolGameParams& params) {
    params.useSerializedStateGameType = params.useSnookerSerializedStateGameType = true;
    params.rulesName = RulesName::SnookerOfficialRules;
}

void SetStateMatch(PoolGameParams& params) {
    params.useStateMatch = true;
    params.multiplayerParams.useRealTimeIgnoreApplicationPause = true;
    params.format = Format::Clasic;
    params.canInterruptPlayerBreak = false;
    // By the official rules whoever comes to the table can ask for it as long as his turn lasts.
    if (!params.useSnookerSerializedStateGameType) params.maxWaitTimeForPutBallsBack = 6;
    params.maxPutBallsBackTimes = 3;
}

void SetRack(PoolGameParams& params, const RoomInfo& room) {
    params.numBalls = room.numBalls;
    params.redsConfiguration = room.redsConfiguration;
    params.numLines = room.numLines;
}

void SetAimAndTable(PoolGameParams& params, const RoomInfo& room) {
    params.aimingLineType = room.aimingType;
    params.aimingPressure = room.aimingPressure;
    params.controlsIndex = room.controlsIndex;
    params.lengthRange = room.lengthRange;
    params.aimLengthMult = room.aimLengthMult;
    params.canUseTopView = room.canUseTopView;
    params.player1Flag = KoruPlayerSettings::instance()->Model().flag;
    params.canUseShear = room.canUseShear;
    params.hideRank2 = !room.showProfilesInGame;
    params.tableConfigIndex = room.realTableConfigIndex();
    params.dissablePowerLines = room.disableVisualisePower;
    params.spreadDef = room.spreadDef;
    params.arenaIndex = room.realArenaIndex();
    params.useAimingMultWhenLessThanBalls = room.useAimingMultWhenLessThanBalls;
    params.aimingMultWhenLessThenBalls = room.aimingMultWhenLessThenBalls;
    params.minBallsBeforeAimingMult = room.minBallsBeforeAimingMult;
    params.rackVelocityMult = room.rackVelocityMult;
    if (room.overrideTableConfig)
        params.tableConfigurationOverride = std::make_shared<TablePhysics>(
            TablePhysicsConfiguration::instance()->GetTableConfiguration(room.physicsTableIndex));
    if (room.overrideBallScale) params.ballScaleOverride = room.ballScale;
    params.useTopView = room.useTopViewCameraForShots;
}

void SetElite(PoolGameParams& params, const RoomInfo& room) {
    if (!room.isElite) return;
    if (room.gameRules == Rules::Snooker)
        params.SetEliteMode();
    else
        params.isEliteMode = true;
}

void SetNomination(PoolGameParams& params, const RoomInfo& room) {
    if (room.use8BallNominatePockets)
        params.pocketNominationType = PoolGameParams::PocketNominationType::EightBall;
    else if (room.useNominatePockets)
        params.pocketNominationType = PoolGameParams::PocketNominationType::AllShotsExceptBreakShot;
}

void StartInTopView(PoolGameParams& params, bool starts) {
    params.startInTopView = starts;
    if (starts) params.useTopView = true;
}

std::string OwnName() {
    const std::string name = FriendProfilesManager::instance()->PlayerName();
    return name.empty() ? "You" : name;
}

// The newer game of the two knows best what both can play.
Format AgreedFormat(const MIntro& mine, const MIntro& opponent) {
    const bool isOpponentNewer = opponent.roomIntro && opponent.version > mine.version;
    return (isOpponentNewer ? opponent : mine).GetFormatForVersion(std::min(mine.version, opponent.version));
}

} // namespace

int RoomInfo::realTableConfigIndex() const {
    const auto* starter =
        tableNameConfigIndex.empty() ? nullptr : Application::Current().scene.Find<PoolStarter>();
    const int named = starter ? starter->GetTableConfigIndex(tableNameConfigIndex) : -1;
    return named >= 0 ? named : tableConfigIndex;
}

void RoomInfo::FillGame(PoolGameParams& params, Agreement agreed) const {
    constexpr float shortestTurn = 5, usualTurn = 25; // seconds
    SetRules(params, gameRules == Rules::Challenge ? Rules::Snooker : gameRules);
    if (params.matchRules == Rules::Snooker && useSnookerStateGameTypeIfPossible && agreed.hasOfficialSnooker)
        SetOfficialSnooker(params);
    if (agreed.hasStates) SetStateMatch(params);
    params.dissableRewinds = params.overrideRewindTime = params.isChalkAllowed_ = true;
    params.rewindTime = rewindTime;
    params.maxTimeForPlayerTurn = maxTimeForPlayerTurn > shortestTurn ? maxTimeForPlayerTurn : usualTurn;
    params.snookersRequiredToWin = params.maxSnookers = snookersRequiredToWin;
    SetRack(params, *this);
    SetAimAndTable(params, *this);
    if (const int controls = KoruTest::controlsIndexsForMultiplayerRooms(); controls >= 0)
        params.controlsIndex = controls;
    SetElite(params, *this);
    SetNomination(params, *this);
    if (preferTopView && KoruTest::preferTopView()) {
        params.useTopView = true;
        params.preferLowFirstPersonView = KoruTest::preferLowFirstPersonView();
    }
    params.hasSpecialEffects = useFx;
    StartInTopView(params, topViewPrimary);
    params.matchEventsDelegate = MultiplayerRooms::instance();
    params.player1Name = OwnName();
}

void RoomInfo::FillGameParams(PoolGameParams& params, const MIntro& myIntro, const MIntro& opponentIntro) {
    PoolGameParams::MultiplayerParams& online = params.multiplayerParams;
    const bool hasOfficialSnooker = myIntro.isStateSnookerCapable() &&
                                    opponentIntro.isStateSnookerCapable() && opponentIntro.wantsStategame();
    const MIntro& older = myIntro.version < opponentIntro.version ? myIntro : opponentIntro;
    FillGame(params, {older.supportsStateMatches(), hasOfficialSnooker});
    params.matchType = PoolGameParams::MatchType::Multiplayer;
    online.network = KoruNetwork::instance();
    if (online.roomInfo) SetRack(params, *online.roomInfo);

    const bool isFromD = older.moveToShootOutFromDRules() && format == Format::ShootOut;
    if (older.supportsStateMatches())
        params.format = AgreedFormat(myIntro, opponentIntro);
    else if (MIntro::SupportsFormat(older.version, format))
        params.format = isFromD ? Format::ShootOutCueFromD : format;
    if (params.rulesName == RulesName::SnookerRules)
        params.introText = params.format == Format::Clasic ? "[FFFF00]Classic Snooker Rules[-]!"
                                                           : "Shootout Rules! (old client)";
    const auto opponent =
        std::make_shared<MIntroMultiplayerProfileData>(std::make_shared<MIntro>(opponentIntro), Shared());
    if (KoruTest::isMultiplayerProfileAvailable()) {
        auto mine = std::make_shared<LocalPlayerMultiplayerProfileData>(Shared());
        mine->LockTrophies();
        params.player1Profile = std::move(mine);
        params.player2Profile = opponent;
    }
    params.player2Name = opponent->playerName();
    if (params.player2Name.empty()) params.player2Name = "Opponent";
    params.networkConnector = std::make_shared<NetworkConnector>(Shared());
}

void RoomInfo::FillGameParams(PoolGameParams& params) {
    if (!isOffline) params.matchType = PoolGameParams::MatchType::Multiplayer;
    SetRules(params, gameRules);
    params.multiplayerParams.network = KoruNetwork::instance();
    params.matchEventsDelegate = MultiplayerRooms::instance();
    SetRack(params, *this);
    SetAimAndTable(params, *this);
    SetElite(params, *this);
    SetNomination(params, *this);
    SetStateMatch(params);
    params.isChalkAllowed_ = true;
    params.player1Profile = std::make_shared<LocalPlayerMultiplayerProfileData>(Shared());
    params.player1Name = OwnName();
    if (params.player2Name.empty()) params.player2Name = "Opponent";
    params.hasSpecialEffects = useFx;
    StartInTopView(params, topViewPrimary);
}
