#pragma once

#include "screens/menus/PlayerToggles.h"

// Starts the game as it was played in earlier versions: for developers, who compare.
class OlderGames : public Component {
public:
    FIELDS(OlderGames, Component)

    void ListOperations(OperationList& list) override;
    void SnookerMode();              // the older eight-ball, against the computer and with called pockets
    void ByOwnEyes();                // the same, its shots seen from where the player stands,
    void AtOnce();                   // and from there to their ends
    void SnookerMode2();             // against a friend
    void SnookerMode3();             // after the opponent has come in, from a seat where one may stand up
    void Test_PlaySnookerNewTable(); // a short frame of snooker from the first seat
};

// Whether matches have the pause menu and the chat of earlier versions.
class OlderMenusToggleManager : public PlayerToggle {
public:
    FIELDS(OlderMenusToggleManager, PlayerToggle)

private:
    bool IsOn() const override;
    void Choose(bool isOn) override;
};
