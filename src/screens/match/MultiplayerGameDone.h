#pragma once

#include "engine/animation/SequenceActions.h"
#include "play/GameDoneParams.h"
#include "play/MatchDisplay.h"

class UISprite;
class Widget;

// The end of a match: who has won, and what. Its sequences play one after another; then the player may go on.
class MultiplayerGameDone : public Component, public MatchDisplay::MultiplayerGameDone {
public:
    Ref<Sequence> pronounceWinner, addCoins, gameComplete;
    Ref<KoruActionMatchPositionEvent> toWinnerLabel; // puts the winner's lamp over a portrait
    Ref<KoruTweenPositionObjects> toWinnerMoney;
    Ref<Label> winLabel, drawLabel, scoreLabel, name1, name2;
    Ref<Widget> player1, player2; // portrait and name
    Ref<UISprite> avatar2;
    Ref<SceneObject> pots; // the prize
    Ref<SceneObject> touchToContinue;
    FIELDS(MultiplayerGameDone, Component, pronounceWinner, addCoins, gameComplete, toWinnerLabel,
           toWinnerMoney, winLabel, drawLabel, scoreLabel, name1, name2, player1, player2, avatar2, pots,
           touchToContinue)

    void ShowAnim(const GameDoneParams& params) override;
    void OnContinue(); // not before all is shown
    void ListOperations(OperationList& list) override;

private:
    void OnCreated() override;
    void ShowPlayers();
    void PlayNextAnim();
    void OnSequenceFinished(Sequence&) { PlayNextAnim(); }

    GameDoneParams p;
    std::vector<Ref<Sequence>> cutscenesToPlay;
    size_t currentPlayingCutscene = 0;
    bool animFinished = false;
};
