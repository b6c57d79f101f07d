/*
 * Works directly on the favourite phrases in the player's record: reads go through Model(), edits
 * through model.Change, and no second copy of the list is kept here.
 */
#include "profile/ChatPhrases.h"

#include "profile/KoruPlayerSettings.h"

#include <algorithm>

std::vector<std::string> ChatPhrases::Favourites() {
    const auto& phrases = KoruPlayerSettings::instance()->Model().multiplayerMessages;
    return {phrases.begin(), phrases.end()};
}

bool ChatPhrases::isMessageFavourite(const std::string& message) {
    const auto& phrases = KoruPlayerSettings::instance()->Model().multiplayerMessages;
    return std::find(phrases.begin(), phrases.end(), message) != phrases.end();
}

void ChatPhrases::addMultiplayerMessage(const std::string& message) {
    KoruPlayerSettings::instance()->model.Change(
        [&](auto& player) { player.multiplayerMessages.Add(message); });
}

void ChatPhrases::removeMultiplayerMessage(const std::string& message) {
    // An unknown phrase would make the find below return end(), which erase must not be given. Of
    // several equal phrases only the first is removed.
    if (!isMessageFavourite(message)) return;
    KoruPlayerSettings::instance()->model.Change([&](auto& player) {
        auto& phrases = player.multiplayerMessages.Elements();
        phrases.erase(std::ranges::find(phrases, message));
    });
}
