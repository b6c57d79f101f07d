#pragma once

#include "career/SinglePlayerStagesDefinition.h"
#include "career/StageDefinition.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class AvatarDisplay;
class Label;
class MultiplayerRankDisplay;
class PlayerProgressContainer;
class UISprite;
struct CityOpponent;

// As cups and crews play there: the Clock Loft's own photo shows snooker.
std::string PhotoOfArena(int arenaIndex);

// Somebody who waits in a back room: what he takes, what he pays, and how hard he is for this player.
class SinglePlayerRightPanel : public Component {
public:
    Ref<Label> name, textLabel, feeLabel, prizeLabel, difficultyLabel, energyPriceLabel;
    Ref<SceneObject> energy;
    Ref<UISprite> difficultyProgress;
    Ref<AvatarDisplay> picture;
    Ref<MultiplayerRankDisplay> rank;
    FIELDS(SinglePlayerRightPanel, Component, name, textLabel, feeLabel, prizeLabel, difficultyLabel,
           energyPriceLabel, energy, difficultyProgress, picture, rank)

    void Init(std::shared_ptr<CityOpponent> opponent);
    void ListOperations(OperationList& list) override;
    void PlayGame();

private:
    void ShowDifficulty();
    std::shared_ptr<CityOpponent> opponent;
};

// The way into one of the rooms.
class CityButton : public Component {
public:
    Ref<Label> nameLabel;
    Ref<SceneObject> activeParts; // of the room that is shown
    FIELDS(CityButton, Component, nameLabel, activeParts)

    int room = 0;
    void ListOperations(OperationList& list) override;
    void OnClick();
};

// A back room: those whom the player has not beaten yet, and all of them in a small row.
class HustleScreen : public UILayer {
public:
    Ref<Label> titleLabel;
    UIElementPool panels, buttons;
    Ref<PlayerProgressContainer> progress;
    int mostPanels = 3;
    FIELDS(HustleScreen, UILayer, titleLabel, panels, buttons, progress, mostPanels)

    static void Open();
    void Init();
    void ShowRoom(int index);

private:
    void OnEnabled() override;
    void ShowProgress(const SinglePlayerStagesDefinition::Room& shown);
    int room = 0;
};

// A round of a tournament.
class TournamentRoundButton : public Component {
public:
    Ref<Label> titleLabel;
    Ref<Label> opponentLabel;
    Ref<AvatarDisplay> picture;
    Ref<UISprite> table; // of the room where the cup is played
    Ref<SceneObject> passedParts, activeParts, lockedParts;
    FIELDS(TournamentRoundButton, Component, titleLabel, opponentLabel, picture, table, passedParts,
           activeParts, lockedParts)

    void Init(StageDefinition::SubStageDefinition& round);
    void ListOperations(OperationList& list) override;
    void OnClick(); // the round that is on begins

private:
    StageDefinition::SubStageDefinition* subStage = nullptr;
};

class TournamentLayer : public UILayer {
public:
    Ref<Label> titleLabel, subtitleLabel, energyLabel;
    Ref<Label> stakesLabel; // what the cup gives, and what a lost round takes
    Ref<SceneObject> energy;
    UIElementPool buttonPool;
    FIELDS(TournamentLayer, UILayer, titleLabel, subtitleLabel, energyLabel, stakesLabel, energy, buttonPool)

    static void Open();                     // the tournament that is on
    static TournamentLayer* TurnToActive(); // seen when this page comes next; none: there is none
    void Show(std::shared_ptr<StageDefinition> stage);
    void ListOperations(OperationList& list) override;
    void Play(); // the round that is on
    void ShowAll();

private:
    void OnEnabled() override;
    std::shared_ptr<StageDefinition> stage;
};
