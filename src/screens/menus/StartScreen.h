#pragma once

#include "engine/core/Event.h"
#include "play/Rules.h"
#include "records/models/match/LastGame.h"
#include "ui/navigation/UILayer.h"

#include <memory>
#include <vector>

class Label;
class PoolGameParams;
class TextField;
class UIToggle;
class Widget;

// The first screen: which game, against whom, play. The last choice is made already, and the table behind it
// is racked for the chosen game.
class StartScreen : public UILayer {
public:
    struct Choice {
        Ref<SceneObject> mark;
        Ref<Widget> name;
        FIELDS(Choice, NoBase, mark, name)
    };
    std::vector<Choice> games;
    std::vector<Choice> opponentChoices;
    Ref<Widget> playButton;
    Ref<SceneObject> withFriend; // what only two people at one device choose
    Ref<TextField> friendName;
    Ref<UIToggle> halfScreens;
    Ref<SceneObject> boxesMark; // how many can be opened now
    Ref<Label> boxesCount;
    FIELDS(StartScreen, UILayer, games, opponentChoices, playButton, withFriend, friendName, halfScreens,
           boxesMark, boxesCount)

    void ListOperations(OperationList& list) override;
    void ChooseGame(int index);     // eight-ball, nine-ball, snooker
    void ChooseOpponent(int index); // a friend, then the computer by its strength
    void Play();
    void ShowSettings();

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    Routine DoCountBoxes(); // those to open, as long as one looks
    void FitPlayButton();
    void NoteFriend();
    std::shared_ptr<PoolGameParams> Params() const;

    std::shared_ptr<ProtoModels::LastGame> last;
    Subscription resizing;
    int game = 0, opponent = 0;
};
