#pragma once

#include "ui/navigation/UILayer.h"

#include <memory>
#include <vector>

class AchievementsList;
class Label;
class StageLeaderboardController;
class UIStyledItem;
class UITabButton;
class UITabController;
struct StageDefinition;

// All there is to know of a stage before it is played: its whole list, its goals, and whom to beat for the
// next star.
class LevelDialog : public UILayer {
public:
    Ref<StageLeaderboardController> leaderboard;
    Ref<AchievementsList> achievements;
    Ref<Label> topLabel, seasonLabel, starsOnSeasonLabel, descriptionLabel, energyLabel, eliteEnergyLabel,
        priceLabel, elitePriceLabel, lessLabel;
    Ref<SceneObject> energy, eliteEnergy;
    std::vector<Ref<UIStyledItem>> stars;
    Ref<UITabController> tabController;
    Ref<UITabButton> leadsTab, achievementsTab;
    Ref<SceneObject> eliteModeButton, eliteLock;
    bool setExtendedPlayer = true;
    FIELDS(LevelDialog, UILayer, leaderboard, achievements, topLabel, seasonLabel, starsOnSeasonLabel,
           descriptionLabel, energyLabel, eliteEnergyLabel, priceLabel, elitePriceLabel, lessLabel, energy,
           eliteEnergy, stars, tabController, leadsTab, achievementsTab, eliteModeButton, eliteLock,
           setExtendedPlayer)

    static void Show(std::shared_ptr<StageDefinition> stage);

    void ListOperations(OperationList& list) override;
    void OnPlay() { DoPlay(false); }
    void OnElitePlay();

private:
    void OnEnabled() override;
    void SetStars(int eliteCount, int count);
    void ShowNextStar();
    void ShowCosts();
    void DoPlay(bool isEliteMode);

    std::shared_ptr<StageDefinition> stage;
};
