#include "display/chat/MessageMenu.h"

#include "display/chat/MultiplayerMessagesList.h"
#include "engine/core/Operations.h"
#include "foundation/localisation/L10NString.h"
#include "multiplayer/PredefinedMessages.h"
#include "profile/ChatPhrases.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UISprite.h"

#include <algorithm>

DESCRIBED(MessageButton)
DESCRIBED(MessageMenu)

// -- A phrase

void MessageButton::ListOperations(OperationList& list) {
    list.Add("OnClick", &MessageButton::OnClick);
    list.Add("OnFavourite", &MessageButton::OnFavourite);
}

void MessageButton::Init(const std::string& phrase, bool isFavourite, MessageMenu& owner) {
    text = phrase;
    menu = &owner;
    Loc::ChangeText(message, L10N(phrase));
    UITools::SetAlpha(fav, isFavourite ? 1 : 0.5f);
}

void MessageButton::OnClick() {
    if (auto* chat = GetAbove<MultiplayerMessagesList>()) chat->Send(text);
}

void MessageButton::OnFavourite() {
    const bool isFavourite = !ChatPhrases::isMessageFavourite(text);
    isFavourite ? ChatPhrases::addMultiplayerMessage(text) : ChatPhrases::removeMultiplayerMessage(text);
    UITools::SetAlpha(fav, isFavourite ? 1 : 0.5f);
    if (menu) menu->MessageWasFavourited();
}

// -- All of them

void MessageMenu::ListOperations(OperationList& list) {
    list.Add("OnOpen", &MessageMenu::OnOpen);
    list.Add("OnClose", &MessageMenu::OnClose);
}

void MessageMenu::OnOpen() {
    if (std::exchange(rebuild, false)) BuildMessageList();
    UITools::SetActive(window, true);
}

void MessageMenu::OnClose() { UITools::SetActive(window, false); }

void MessageMenu::BuildMessageList() {
    buttons.ClearAndInit(false);
    const std::vector<std::string> favourites = ChatPhrases::Favourites();
    const auto add = [this](const std::string& phrase, bool isFavourite) {
        if (auto* button = buttons.NextElement<MessageButton>()) button->Init(phrase, isFavourite, *this);
    };
    for (const std::string& phrase : favourites)
        add(phrase, true);
    for (const PredefinedMessages::Phrase& phrase : PredefinedMessages::instance()->messages)
        if (std::ranges::find(favourites, phrase.message) == favourites.end()) add(phrase.message, false);
    buttons.HideUnused();
    buttons.RepositionTable(true);
}
