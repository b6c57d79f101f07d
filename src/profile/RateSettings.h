#pragma once

#include "foundation/core/AssetSingleton.h"
#include "foundation/records/Kept.h"
#include "records/models/AppRateDAO.h"

#include <memory>

// After how much play the player is asked whether he enjoys the game, and what he has said so far.
class RateSettings : public AssetSingleton<RateSettings> {
public:
    struct SettingsBeforeAsk {
        int gamesPlayedBeforeAsk = 5, stagesPassedBeforeAsk = -1; // both of the career, or
        int multiplayerGamesWonBeforeAsk = 1;
        FIELDS(SettingsBeforeAsk, NoBase, gamesPlayedBeforeAsk, stagesPassedBeforeAsk,
               multiplayerGamesWonBeforeAsk)
    };
    SettingsBeforeAsk askFirstTime, askAgain, askNotLike; // later ones by the last answer
    int maxAskTimes = -1;                                 // below 1: as often as it is due
    FIELDS(RateSettings, DataAsset, askFirstTime, askAgain, askNotLike, maxAskTimes)

    bool ShouldShowRate();
    int timesRateShown() { return State()->timesRateShown; }
    bool hasRated() { return State()->userRatedApp; }

    void OnGameStarted();
    void OnStagePassed(); // for the first time
    void OnMultiplayerGameWon();
    void OnRateDialogShown();
    void OnUserEnjoying(bool enjoying);
    void OnUserRated();
    void Reset();

private:
    Kept<ProtoModels::AppRateDAO>& State();
    std::unique_ptr<Kept<ProtoModels::AppRateDAO>> state; // read when it is first wanted
};
