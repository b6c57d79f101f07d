#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "ui/widgets/UIElementPool.h"

class Label;
class MessageMenu;
class UISprite;

// One phrase. A touch says it, one on its star makes it a favourite, or no longer one.
class MessageButton : public Component {
public:
    Ref<Label> message;
    Ref<UISprite> fav;
    FIELDS(MessageButton, Component, message, fav)

    void Init(const std::string& phrase, bool isFavourite, MessageMenu& owner);
    void OnClick();
    void OnFavourite();
    void ListOperations(OperationList& list) override;

private:
    std::string text;
    Ref<MessageMenu> menu;
};

// The older chat: phrases alone, the player's favourites first.
class MessageMenu : public Component {
public:
    UIElementPool buttons;
    Ref<SceneObject> window;
    FIELDS(MessageMenu, Component, buttons, window)

    void OnOpen();
    void OnClose();
    void MessageWasFavourited() { rebuild = true; } // it moves when the menu is opened again
    void ListOperations(OperationList& list) override;

private:
    void BuildMessageList();
    bool rebuild = true;
};
