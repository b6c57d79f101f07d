#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class AvatarDisplay;
class Label;
class UISprite;

// The top of the menus: who the player is, and what he owns. A counter leads to where one gets more of it.
class MenuHeader : public Component {
public:
    Ref<AvatarDisplay> avatar;
    Ref<Label> name, level;
    Ref<UISprite> levelProgress;
    Ref<Label> coins, cash, tokens, chips;
    FIELDS(MenuHeader, Component, avatar, name, level, levelProgress, coins, cash, tokens, chips)

    void ListOperations(OperationList& list) override;
    void GetCoins();
    void GetCash();
    void ShowSettings();

private:
    void OnEnabled() override;
    void OnFrame(float seconds) override;
};
