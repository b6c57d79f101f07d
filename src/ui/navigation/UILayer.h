#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "engine/data/OperationCall.h"

// What every screen in the history derives from. It knows whether it is the top layer that has the player's
// attention, and closes itself when the player goes back.
class UILayer : public Component {
public:
    bool escActivatesPop = true;           // listens to the back key
    bool canExitAppFromThisScreen = false; // as the last layer it asks whether to leave the game

    bool isEntered() const { return entered; }
    virtual void OnEnter() { entered = true; }
    virtual void OnLeave() { entered = false; }

    // What the back key does, and the button of the screen that calls "GoBack": closes it.
    virtual void GoBack();
    void ListOperations(OperationList& list) override;

    FIELDS(UILayer, Component, escActivatesPop, canExitAppFromThisScreen)

protected:
    // Hears the back key: whoever replaces it calls it, or has no way back.
    void OnFrame(float seconds) override;

private:
    bool entered = false;
};

// The root of a game without menus: asks before the game is left.
class TopLayerEscape : public UILayer {
public:
    FIELDS(TopLayerEscape, UILayer)

private:
    void OnFrame(float seconds) override;
};

// A dialog for which going back is an answer: it calls an operation in place of closing.
class DialogLayer : public UILayer {
public:
    OperationCall onBack;
    FIELDS(DialogLayer, UILayer, onBack)

    void GoBack() override { onBack.Run(*this); }
};
