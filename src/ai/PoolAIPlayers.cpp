#include "ai/PoolAIPlayers.h"

#include "ai/SinglePlayerWinRates.h"
#include "career/BossDefinition.h"
#include "engine/core/PerGame.h"
#include "foundation/core/LoadedAsset.h"
#include "foundation/switches/KoruAB.h"

#include <algorithm>

DESCRIBED(PoolAIPlayers)

namespace {
PerGame<LoadedAsset<PoolAIPlayers>> loaded;

[[maybe_unused]] const bool tellsOfCommentators = [] {
    UsesPlayerCommentators = [] { return PoolAIPlayers::instance()->usePlayerCommentators; };
    return true;
}();
} // namespace

PoolAIPlayers* PoolAIPlayers::instance() {
    if (loaded->IsLoaded()) return loaded->Get({classInfo.name});
    Log::Info("Loading the opponents from " + GetPath());
    PoolAIPlayers* all = loaded->Get({GetPath(), classInfo.name});
    if (!all->players.empty() && !all->careerPoolPlayers.empty()) return all;
    Log::Error("There are no opponents in " + GetPath());
    *loaded = {};
    return loaded->Get({classInfo.name});
}

std::string PoolAIPlayers::GetPath() {
    const std::string path = KoruAB::GetString("ai_players_path", {});
    return path.empty() ? classInfo.name : path;
}

const CareerPoolAIPlayer* PoolAIPlayers::GetCareerPoolAIPlayer(const std::string& nameId) const {
    const auto found = std::ranges::find(careerPoolPlayers, nameId, &CareerPoolAIPlayer::nameId);
    return found != careerPoolPlayers.end() ? &*found : nullptr;
}

const PlayerDefinition* PoolAIPlayers::GetPlayer(const std::string& name) const {
    if (players.empty()) return nullptr;
    const auto found = std::ranges::find(players, name, &PlayerDefinition::name);
    return found != players.end() ? &*found : &players.front();
}

const CareerPoolAIPlayer*
PoolAIPlayers::GetPlayerForRoom(const SinglePlayerWinRates::RoomRecord& played) const {
    using enum CareerAIPlayersOnWinninRates::Type;
    const auto found = std::ranges::find(careerPoolPlayersOnWinningRates,
                                         SinglePlayerWinRates::instance()->shouldWin(played) ? Win : Lose,
                                         &CareerAIPlayersOnWinninRates::type);
    return found != careerPoolPlayersOnWinningRates.end() ? GetCareerPoolAIPlayer(found->nameID) : nullptr;
}
