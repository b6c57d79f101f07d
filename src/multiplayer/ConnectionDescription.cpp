#include "multiplayer/ConnectionDescription.h"

#include "profile/KoruPlayerSettings.h"

#include <algorithm>
#include <cmath>

DESCRIBED(RankedConnectionDescription)

int ConnectionDescription::ConnectionTry::GetSkillLevelForLocalPlayer() const {
    KoruPlayerSettings& settings = *KoruPlayerSettings::instance();
    switch (connectionCriteria) {
    case ConnectionCriteria::PlayedGames:
        return settings.MultiplayerGamesPlayed();
    case ConnectionCriteria::WonGames:
        return settings.Model().multiplayerWins;
    case ConnectionCriteria::Rank:
        return static_cast<int>(std::floor(settings.Model().rankLevelDouble));
    case ConnectionCriteria::EloRating:
        break;
    }
    return settings.GetLobbyEloRating();
}

ConnectionDescription::ConnectionTry::Window ConnectionDescription::ConnectionTry::WindowOf(int tryIndex,
                                                                                            int skill) const {
    const float part =
        numConnectionTries < 2 ? 1 : static_cast<float>(tryIndex) / static_cast<float>(numConnectionTries);
    const int distance = static_cast<int>(std::ceil(maxSkillLevelDifference * part));
    return distance == 0 ? Window{skill - 1, skill + 1} : Window{skill - distance, skill + distance};
}

const ConnectionDescription& RankedConnectionDescription::GetByNameOrDefault(const std::string& name) {
    static const ConnectionDescription standard{{}, {ConnectionDescription::ConnectionTry{}}};
    const auto& all = instance()->connect;
    const auto found = std::ranges::find(all, name, &ConnectionDescription::name);
    return found != all.end() ? *found : all.empty() ? standard : all.front();
}
