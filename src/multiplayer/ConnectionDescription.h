#pragma once

#include "foundation/core/AssetSingleton.h"

#include "base/Range.h"

#include <string>
#include <vector>

// How patiently a player looks for an opponent of his own strength, before he opens a room and waits there.
struct ConnectionDescription {
    // Which of the player's numbers is compared.
    enum class ConnectionCriteria { EloRating, PlayedGames, WonGames, Rank };
    friend ENUM_NAMES(ConnectionCriteria, EloRating, PlayedGames, WonGames, Rank);

    struct ConnectionTry {
        int numConnectionTries = 10; // after the first of a pass, each a little wider
        float timeBetweenConnectTries = 0.1f;
        ConnectionCriteria connectionCriteria = ConnectionCriteria::EloRating;
        float maxSkillLevelDifference = 1000; // of the last try
        FloatRange waitInRoom{8, 13};         // seconds
        int repeatTimes = 1;                  // passes before the next entry; below 0 for ever

        FIELDS(ConnectionTry, NoBase, numConnectionTries, timeBetweenConnectTries, connectionCriteria,
               maxSkillLevelDifference, waitInRoom, repeatTimes)

        int GetSkillLevelForLocalPlayer() const;
        // Whom one try takes: those whose skill lies between the two.
        struct Window {
            int above = 0, below = 0;
        };
        Window WindowOf(int tryIndex, int skill) const;
    };

    std::string name;
    std::vector<ConnectionTry> connectionTry; // one after the other, the last for ever

    FIELDS(ConnectionDescription, NoBase, name, connectionTry)
};

// The descriptions that rooms name. The first one is everybody else's.
class RankedConnectionDescription : public AssetSingleton<RankedConnectionDescription> {
public:
    std::vector<ConnectionDescription> connect;
    FIELDS(RankedConnectionDescription, DataAsset, connect)

    static const ConnectionDescription& GetByNameOrDefault(const std::string& name);
};
