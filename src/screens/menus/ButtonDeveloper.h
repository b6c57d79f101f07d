#pragma once

#include "screens/menus/PlayerToggles.h"
#include "ui/navigation/UILayer.h"

// What developers want quickly: money, cards, the first evening once more, and the modes that no player
// meets. Its door in the settings shows itself only with the configuration's debug switch.
class ButtonDeveloper : public UILayer {
public:
    FIELDS(ButtonDeveloper, UILayer)

    void ListOperations(OperationList& list) override;
    void GetCa();           // cash
    void GetCo();           // coins
    void AllC();            // cards of every cue
    void OnGiveFreeBox();   // one kind after the other, as long as there is room
    void RemoveFreeBoxes(); // they wait no longer
    void RemoveInfEnergy(); // no energy is left, and nothing gives it for free
    void ShowBoard();       // made up
    void InsertChip();
    void StartTutorial(); // as a new player
    void HitFreely();
    void PlaySandbox(); // on a table to be chosen
    static void PlaySandboxOn(int table);
    void TestPhysics();
    void ShowRooms();  // all of them
    void ShowStages(); // that were laid on this device
    void AlignShots(); // from where they look best
    void Close();

private:
    size_t index = 0; // of the next kind of box
};

// Whether the game speaks the player's language, as far as translators have come.
class TranslationsToggleManager : public PlayerToggle {
public:
    FIELDS(TranslationsToggleManager, PlayerToggle)

private:
    bool IsOn() const override;
    void Choose(bool isOn) override;
};

class DeveloperDoor : public Component {
public:
    FIELDS(DeveloperDoor, Component)
    void ListOperations(OperationList& list) override;
    void ShowDeveloper();
};
