/*
 * Adapts the guests of each room to the results that the player has had there. Finished matches
 * arrive as events and leave their statistics with the room; when the next match is due,
 * GetOutcomeForRoom compares the player's win ratio with the desired one and moves the room's
 * parameters a step towards a win or a loss. Those parameters live on in the room, so the steps
 * add up from match to match.
 */
#include "ai/RoomDifficultyConfig.h"

#include "base/MathEx.h"
#include "multiplayer/MultiplayerGameComplete.h"
#include "multiplayer/RoomInfo.h"
#include "play/ComputerSeat.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"

#include <algorithm>

DESCRIBED(RoomDifficultyConfig)

RoomDifficultyConfig::RoomDifficulty& RoomDifficultyConfig::Find(const std::string& roomName) {
    const auto found = std::ranges::find(roomDifficulties, roomName, &RoomDifficulty::roomName);
    if (found != roomDifficulties.end()) return *found;
    // An unknown room is added with the default values. The reference is good only until another
    // room is added, since the vector may then move its elements.
    roomDifficulties.emplace_back().roomName = roomName;
    return roomDifficulties.back();
}

void RoomDifficultyConfig::OnLoaded() {
    events.AssignListener<MultiplayerGameComplete>(this, &RoomDifficultyConfig::OnMatchPlayed);
    KoruNotificationCenter::instance()->AddEventDispatcher(events);
}

// Against a computer, to the end.
void RoomDifficultyConfig::OnMatchPlayed(const MultiplayerGameComplete& played) {
    const PoolMatch* match = played.gameType ? played.gameType->match.Get() : nullptr;
    // A match that was left early says nothing about strength and is not counted.
    if (!played.roomInfo || !match || match->leaveButtonPressed) return;
    if (dynamic_cast<const ComputerSeat*>(match->GetOtherPlayer(0)))
        AddStats(played.roomInfo->roomNameString(), match->stats);
}

void RoomDifficultyConfig::AddStats(const std::string& roomName, const MatchStats& stats) {
    Find(roomName).gameStats.push_back(stats);
}

// Each call moves the parameters another step, so ask once per match. The object returned is the
// room's own, and whoever keeps it sees later steps too.
std::shared_ptr<MatchParameters> RoomDifficultyConfig::GetOutcomeForRoom(const std::string& roomName,
                                                                         const RoomRecord& played) {
    constexpr size_t lastMatches = 5;
    RoomDifficulty& room = Find(roomName);
    if (room.gameStats.empty() && !room.avoidGameplayStatsData) return nullptr;
    // A player without matches has a ratio of 0 and shall win. With 3 wins in 5 and a desired 0.6
    // the ratio is not below it, so he shall lose.
    const float ratio =
        static_cast<float>(played.wonGames) / static_cast<float>(std::max(1, played.timesPlayed));
    const bool shallWin = ratio < room.desiredWinRatio;
    room.parameters->desiredOutcome =
        shallWin ? MatchParameters::Outcome::Win : MatchParameters::Outcome::Lose;
    shallWin ? room.ChangeTowardsWinning(lastMatches) : room.ChangeTowardsLosing(lastMatches);
    return room.parameters;
}

// The easier the guest leaves the table, and the closer he lets the player come, the sooner the player wins.
void RoomDifficultyConfig::RoomDifficulty::Change(size_t games, bool shallWin) {
    // Towards a win both values fall: with a step of 0.2, a served difficulty of 0.5 becomes 0.3
    // and a distance of 2 becomes 1.
    const float direction = shallWin ? -1 : 1;
    const auto moveDifficulty = [&] {
        parameters->servedDifficulty = Clamp01(parameters->servedDifficulty + direction * changeStep);
    };
    const auto moveDistance = [&] {
        parameters->distanceKept = std::clamp(parameters->distanceKept + static_cast<int>(direction), -7, 7);
    };
    const ChangeType priority = shallWin ? winChangePriority : loseChangePriority;
    if (priority == ChangeType::Both) {
        moveDifficulty();
        moveDistance();
        return;
    }
    if (!avoidGameplayStatsData) {
        // Fewer matches than asked for are taken as they are; with none there is no average, and
        // nothing moves.
        const size_t count = std::min(games, gameStats.size());
        if (count == 0) return;
        float difficulty = 0;
        int turns = 0;
        for (auto match = gameStats.end() - static_cast<std::ptrdiff_t>(count); match != gameStats.end();
             ++match) {
            difficulty += match->difficultySum;
            turns += match->numTurnsPlayed;
        }
        difficulty /= static_cast<float>(std::max(1, turns));
        // Whole turns only: 17 turns in 5 matches count as 3.
        const auto turnsPerGame = static_cast<float>(turns / static_cast<int>(count));
        const bool isServed =
            shallWin ? difficulty > servedDifficultyBounds.max : difficulty < servedDifficultyBounds.min;
        const bool isLength =
            shallWin ? turnsPerGame < turnsPerGameBounds.min : turnsPerGame > turnsPerGameBounds.max;
        // If just one of the two values is out of bounds, its own parameter moves. If both or
        // neither are, the configured priority decides below.
        if (isServed != isLength) return isServed ? moveDifficulty() : moveDistance();
    }
    priority == ChangeType::DistanceKept ? moveDistance() : moveDifficulty();
}
