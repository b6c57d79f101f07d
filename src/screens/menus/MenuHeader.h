#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <string>

class AvatarDisplay;
class Label;
class UISprite;
class Widget;

// The player at the top left of the menus, with his level and his place among all.
class MenuHeader : public Component {
public:
    Ref<AvatarDisplay> avatar;
    Ref<Label> name, level;
    Ref<UISprite> levelProgress;
    Ref<SceneObject> leaderboards; // where there is a server to ask
    Ref<Label> leagueLabel;        // how long this week's still runs, where there is room for it
    Ref<Widget> purse;             // from the name on
    FIELDS(MenuHeader, Component, avatar, name, level, levelProgress, leaderboards, leagueLabel, purse)

    void ListOperations(OperationList& list) override;
    void ShowSettings();
    void ShowProfile();
    void ShowLeaderboards();

private:
    void OnEnabled() override;
    void OnFrame(float seconds) override;
    void AskForPlace();
    void ShowLeague();

    std::string place; // on the week's leaderboard; none: not ranked, or not known
};
