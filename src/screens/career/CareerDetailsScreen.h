#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/data/Fields.h"

#include <memory>
#include <vector>

class AchievementsList;
class AvatarDisplay;
class Label;
class PoolGameParams;
class UISprite;
class UIStyledItem;
struct SingleCurrencyPrice;
struct StageDefinition;

// What a stage of the career is about, what it costs and gives, and the ways to play it. It lies beside the
// map and stays open while the player looks around there.
class CareerDetailsScreen : public Component {
public:
    std::vector<Ref<Label>> titleLabel;
    Ref<Label> subtitleLabel;
    std::vector<Ref<UIStyledItem>> stars;
    Ref<AchievementsList> achievements;
    Ref<AvatarDisplay> leaderPicture;
    Ref<Label> leaderLabel;
    Ref<SceneObject> leader;
    Ref<SceneObject> box; // that the first pass brings
    Ref<UISprite> boxPicture;
    Ref<Label> boxLabel;
    std::vector<Ref<Label>> energyLabels;
    std::vector<Ref<SceneObject>> energy;
    std::vector<Ref<Label>> entryPriceLabels;
    Ref<SceneObject> playButton, eliteModeButton, superEliteModeButton, lockedNote;
    FIELDS(CareerDetailsScreen, Component, titleLabel, subtitleLabel, stars, achievements, leaderPicture,
           leaderLabel, leader, box, boxPicture, boxLabel, energyLabels, energy, entryPriceLabels, playButton,
           eliteModeButton, superEliteModeButton, lockedNote)

    void Show(std::shared_ptr<StageDefinition> stage);
    const std::shared_ptr<StageDefinition>& Stage() const { return stage; }

    // At once, without a price.
    static void StartPlayWithoutShowingWithStage(StageDefinition& stage, bool isEliteMode,
                                                 bool isSuperEliteMode);
    static void StartFirstStage(); // of a new player, who finds the career behind it

    static SingleCurrencyPrice EntryPrice(const StageDefinition& stage);
    static bool PayEntry(StageDefinition& stage); // or offers what is missing, and takes nothing

    void ListOperations(OperationList& list) override;
    void OnPlayButtonPressed();
    void OnElitePlayButtonPressed();
    void OnSuperElitePlayButtonPressed();
    void ShowLeaderboard();

private:
    void OnEnabled() override;
    void OnDisabled() override { changes = {}; }
    void Fill();
    void ShowLeader();
    void ShowCosts();
    void ShowWays();
    void DoStartPlay(bool isEliteMode, bool isSuperEliteMode);

    std::shared_ptr<StageDefinition> stage;
    Subscription changes;
};
