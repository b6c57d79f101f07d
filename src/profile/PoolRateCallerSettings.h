#pragma once

#include "foundation/core/AssetSingleton.h"
#include "foundation/records/Kept.h"
#include "records/models/AppRateDAO.h"

#include <memory>
#include <string>
#include <vector>

// After how much play, and between which screens, the player is asked for stars, and whether he gave any.
class PoolRateCallerSettings : public AssetSingleton<PoolRateCallerSettings> {
public:
    // What must have passed before the next question. Each question in one run of the game asks for more.
    struct RateIntervalConfig {
        int coinsConsumedThreshold = 0, levelsPassedThreshold = 0; // in the last session
        float secondsThreshold = 0;                                // since the last question
        int repeats = 1;                                           // so many questions follow this entry
        int repetitionFactor = 1;
        FIELDS(RateIntervalConfig, NoBase, coinsConsumedThreshold, levelsPassedThreshold, secondsThreshold,
               repeats, repetitionFactor)

        bool ShouldShow(int coins, int levels, int64_t lastShown) const;
    };
    bool askOnlyIfNotRatedInShop = true;
    int maxAskTimes = 0;
    std::vector<std::string> shownLayers, hiddenLayers; // he comes from one of these to one of those
    std::vector<RateIntervalConfig> checkIntervals;
    FIELDS(PoolRateCallerSettings, DataAsset, askOnlyIfNotRatedInShop, maxAskTimes, shownLayers, hiddenLayers,
           checkIntervals)

    bool ShouldShow(int coins, int levelsPassed, const std::string& hiddenLayer,
                    const std::string& shownLayer);
    void OnDialogShow();
    void OnUserRated();
    void Reset();

private:
    RateIntervalConfig* checkInterval();
    Kept<ProtoModels::AppRateDAO>& State();
    std::unique_ptr<Kept<ProtoModels::AppRateDAO>> state; // read when it is first wanted
};
