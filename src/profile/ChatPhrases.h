#pragma once

#include <string>
#include <vector>

// What the player likes to say in matches against others.
namespace ChatPhrases {

std::vector<std::string> Favourites();
bool isMessageFavourite(const std::string& message);
void addMultiplayerMessage(const std::string& message);
void removeMultiplayerMessage(const std::string& message);

} // namespace ChatPhrases
