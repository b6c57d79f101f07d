#pragma once

#include "engine/core/Ref.h"
#include "play/PoolMatchEvents.h"
#include "ui/navigation/UILayer.h"

#include <memory>
#include <string>
#include <vector>

class ChipAnimation;
class Label;
class PlayCoinsContainer;
class Widget;
struct StageDefinition;

// Short frames, one after the other: a chip for each, against whoever comes, or against harder ones with each
// that was played. What was won counts as long as the game runs.
class PlayGameScreen : public UILayer, public PoolMatchEventsDelegate {
public:
    struct PlayerDefinition {
        std::string name, aiPlayer; // one of the career's players, and how he plays
        FIELDS(PlayerDefinition, NoBase, name, aiPlayer)
    };
    struct PlayerDefinitionOne {
        PlayerDefinition playerDefinition;
        int maxTries = 1; // he comes after so many lost ones
        FIELDS(PlayerDefinitionOne, NoBase, playerDefinition, maxTries)
    };
    struct PlayerDefinitionAdvance {
        std::vector<PlayerDefinitionOne> players; // the last one comes first
        FIELDS(PlayerDefinitionAdvance, NoBase, players)
        const PlayerDefinition& GetForTries(int tries) const;
    };

    std::vector<PlayerDefinition> players;
    std::vector<PlayerDefinitionAdvance> orderedPlayers;
    Ref<Label> mainLabel, scoreResultLabel, countLabel;
    std::vector<Ref<SceneObject>> randomMarks, orderedMarks; // of the way that is chosen
    Ref<PlayCoinsContainer> playCoins;
    Ref<ChipAnimation> coinScene; // one of them flies
    Ref<Widget> chip;             // and lies in the middle
    float waitTime = 1;           // seconds
    FIELDS(PlayGameScreen, UILayer, players, orderedPlayers, mainLabel, scoreResultLabel, countLabel,
           randomMarks, orderedMarks, playCoins, coinScene, chip, waitTime)

    static void Open();
    void Show(std::shared_ptr<StageDefinition> stage, bool useOrdered);
    void ListOperations(OperationList& list) override;
    void ShowPlayGameScreen1(); // whoever comes
    void ShowPlayGameScreen2(); // harder each time
    void OnPlayClick();

    void PoolMatchStart(PoolMatch& match) override;
    MatchContinueOption PoolMatchEnd(const PoolMatchEndParameters& end) override;

private:
    void OnEnabled() override;
    void ShowNumber();
    const PlayerDefinition* NextPlayer() const;
    Routine DoShowResult();
    Routine DoFlyChip();

    std::shared_ptr<StageDefinition> stage;
    bool useOrdered = false, showScoreResult = false;
    int timesWon = 0, timesPlayed = 0, timesPlayedSingleStage = 0;
};
