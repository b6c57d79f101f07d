#include "ai/PoolAIPlayers.h"

#include "engine/core/PerGame.h"
#include "foundation/core/LoadedAsset.h"
#include "foundation/switches/KoruAB.h"

DESCRIBED(PoolAIPlayers)

namespace {
PerGame<LoadedAsset<PoolAIPlayers>> loaded;
} // namespace

PoolAIPlayers* PoolAIPlayers::instance() {
    if (!loaded->IsLoaded()) Log::Info("Loading the opponents from " + GetPath());
    return loaded->Get({GetPath(), classInfo.name});
}

std::string PoolAIPlayers::GetPath() {
    const std::string path = KoruAB::GetString("ai_players_path", {});
    return path.empty() ? classInfo.name : path;
}

void PoolAIPlayers::RefreshInstance() { *loaded = {}; }
