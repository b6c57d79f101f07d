#include "multiplayer/PredefinedMessages.h"

#include "multiplayer/ChatPacksConfig.h"

#include <algorithm>

DESCRIBED(PredefinedMessages)

int MultiplayerMessage::RankAfter(const std::vector<EmotionalEvent>& happened) const {
    int kind = 0, mean = 0;
    for (const EmotionalEvent& event : happened) {
        const auto answer = std::ranges::find_if(responseEvents, [&](const EmotionalEvent& each) {
            return each.evnt == event.evnt && (each.actor == Actor::Any || each.actor == event.actor);
        });
        if (answer == responseEvents.end()) continue;
        kind += answer->emotion == Emotion::Kind;
        mean += answer->emotion == Emotion::Mean;
    }
    return std::max(kind, mean);
}

bool PredefinedMessages::Knows(std::string_view text) const {
    const auto& packs = ChatPacksConfig::instance()->packs;
    return std::ranges::any_of(onlineMessages,
                               [&](const MultiplayerMessage& each) { return each.text == text; }) ||
           std::ranges::find(messages, text, &Phrase::message) != messages.end() ||
           std::ranges::any_of(packs, [&](const ChatPackInfo& pack) {
               return std::ranges::find(pack.chatPackMessages, text) != pack.chatPackMessages.end();
           });
}
