#pragma once

#include "engine/core/Component.h"
#include "ui/animation/UIMoveFromToAnimation.h"

class PoolMatch;
class PoolStarter;
class Widget;

// A pause menu whose buttons are always the same: restart, leave, the cue shop. Game types that fill their
// own use PauseMenuSimple.
class PauseMenu : public Component {
public:
    enum class MenuType { SinglePlayer, MultiPlayer };
    friend ENUM_NAMES(MenuType, SinglePlayer, MultiPlayer);
    MenuType type = MenuType::SinglePlayer; // of the match
    Ref<Widget> singleplayerPopUp, multiplayerPopUp;
    Ref<Widget> finalMenuPos, initMenuPos; // where the panel stands and where it hides
    Ref<UIMoveFromToAnimation> anim;
    Ref<SceneObject> cueShop; // else the cues to play with are offered
    FIELDS(PauseMenu, Component, type, singleplayerPopUp, multiplayerPopUp, finalMenuPos, initMenuPos, anim,
           cueShop)

    void ActivatePauseMenu();
    void OnClose();
    void OnRestart();
    void OnLeave();
    void OnCueShopSelect();
    void ListOperations(OperationList& list) override;

private:
    PoolStarter* Starter() const;
    Routine DoClose();
};
