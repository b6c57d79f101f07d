#pragma once

#include "career/StageDefinition.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class Label;
class UISprite;
struct CityOpponent;

// Somebody who waits in a back room: what he takes, what he pays, and how hard he is for this player.
class SinglePlayerRightPanel : public Component {
public:
    Ref<Label> name, textLabel, feeLabel, prizeLabel, difficultyLabel, energyPriceLabel;
    Ref<SceneObject> energy;
    Ref<UISprite> difficultyProgress;
    FIELDS(SinglePlayerRightPanel, Component, name, textLabel, feeLabel, prizeLabel, difficultyLabel,
           energyPriceLabel, energy, difficultyProgress)

    void Init(std::shared_ptr<CityOpponent> opponent);
    void ListOperations(OperationList& list) override;
    void PlayGame();

private:
    void ShowDifficulty();
    std::shared_ptr<CityOpponent> opponent;
};

// A back room: those whom the player has not beaten yet.
class HustleScreen : public UILayer {
public:
    Ref<Label> titleLabel;
    UIElementPool panels;
    int mostPanels = 3;
    FIELDS(HustleScreen, UILayer, titleLabel, panels, mostPanels)

    static void Open();
    void Init();
    void ListOperations(OperationList& list) override;
    void NextRoom();

private:
    void OnEnabled() override;
    int room = 0;
};

// A round of a tournament.
class TournamentRoundButton : public Component {
public:
    Ref<Label> titleLabel;
    Ref<SceneObject> passedParts, activeParts, lockedParts;
    FIELDS(TournamentRoundButton, Component, titleLabel, passedParts, activeParts, lockedParts)

    void Init(StageDefinition::SubStageDefinition& round);
    void ListOperations(OperationList& list) override;
    void OnClick(); // the round that is on begins

private:
    StageDefinition::SubStageDefinition* subStage = nullptr;
};

class TournamentLayer : public UILayer {
public:
    Ref<Label> titleLabel, subtitleLabel;
    UIElementPool buttonPool;
    FIELDS(TournamentLayer, UILayer, titleLabel, subtitleLabel, buttonPool)

    static void Open(); // the tournament that is on
    void Show(std::shared_ptr<StageDefinition> stage);

private:
    void OnEnabled() override;
    std::shared_ptr<StageDefinition> stage;
};
