/*
 * Counts play since the last rating dialog and tells when the next one is due. The methods that
 * report games, stages and wins raise counters in the saved record, ShouldShowRate compares these
 * with one of three sets of limits, and OnRateDialogShown starts the count again.
 */
#include "profile/RateSettings.h"

#include "engine/core/GameClock.h"

DESCRIBED(RateSettings)

Kept<ProtoModels::AppRateDAO>& RateSettings::State() {
    if (!state) state = std::make_unique<Kept<ProtoModels::AppRateDAO>>("rd.bytes");
    return *state;
}

bool RateSettings::ShouldShowRate() {
    const ProtoModels::AppRateDAO& past = *State();
    if (past.timesRateShown >= 1 && past.userRatedApp) return false;
    if (maxAskTimes >= 1 && past.timesRateShown >= maxAskTimes) return false;
    // Before the first dialog the answer about enjoyment plays no part; afterwards it picks
    // between the two later sets.
    const SettingsBeforeAsk& needed = past.timesRateShown == 0 ? askFirstTime
                                      : past.isUserEnjoying    ? askAgain
                                                               : askNotLike;
    // Games and stages must both suffice, or the multiplayer wins alone. By default five games are
    // enough, since a stage limit of -1 is always met, and so is a single win.
    return (past.playerGamesSinceLastRate >= needed.gamesPlayedBeforeAsk &&
            past.stagesPassedSinceLastRate >= needed.stagesPassedBeforeAsk) ||
           past.multiplayerGamesSinceLastRate >= needed.multiplayerGamesWonBeforeAsk;
}

void RateSettings::OnGameStarted() {
    State().Change([](auto& model) { model.playerGamesSinceLastRate++; });
}
void RateSettings::OnStagePassed() {
    State().Change([](auto& model) { model.stagesPassedSinceLastRate++; });
}
void RateSettings::OnMultiplayerGameWon() {
    State().Change([](auto& model) { model.multiplayerGamesSinceLastRate++; });
}
void RateSettings::OnUserEnjoying(bool enjoying) {
    State().Change([&](auto& model) { model.isUserEnjoying = enjoying; });
}
void RateSettings::OnUserRated() {
    State().Change([](auto& model) { model.userRatedApp = true; });
}

void RateSettings::Reset() {
    State().Change([](auto& model) { model = {}; });
}

void RateSettings::OnRateDialogShown() {
    State().Change([](auto& model) {
        model.timesRateShown++;
        model.timestampWhenAskedForRate = GameClock::Current().UtcNow();
        // Only the play counters restart. The number of dialogs and the player's answers stay,
        // because the next choice of limits needs them.
        model.playerGamesSinceLastRate = model.stagesPassedSinceLastRate = 0;
        model.multiplayerGamesSinceLastRate = 0;
    });
}
