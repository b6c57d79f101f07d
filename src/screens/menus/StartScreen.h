#pragma once

#include "play/Rules.h"
#include "ui/navigation/UILayer.h"

#include <memory>
#include <vector>

class PoolGameParams;
class Widget;

// The first screen: which game, against whom, play. The table behind it is racked for the chosen game.
class StartScreen : public UILayer {
public:
    std::vector<Ref<SceneObject>> marks; // of the chosen game
    std::vector<Ref<SceneObject>> opponentMarks;
    FIELDS(StartScreen, UILayer, marks, opponentMarks)

    void ListOperations(OperationList& list) override;
    void ChooseGame(int index);     // eight-ball, nine-ball, snooker
    void ChooseOpponent(int index); // a friend, then the computer by its strength
    void Play();

private:
    void OnEnabled() override;
    void OnDisabled() override;
    std::shared_ptr<PoolGameParams> Params() const;

    int game = 0, opponent = 0;
};
