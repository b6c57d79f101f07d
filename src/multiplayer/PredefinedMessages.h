#pragma once

#include "foundation/core/AssetSingleton.h"

#include <string>
#include <string_view>
#include <vector>

// Something that players of a network match can tell each other.
struct MultiplayerMessage {
    // What it may answer: something that happened at the table, and who did it.
    enum class Event { Pot, Miss, FirstBreak, Foul };
    friend ENUM_NAMES(Event, Pot, Miss, FirstBreak, Foul);
    enum class Actor { Me, Opponent, Any };
    friend ENUM_NAMES(Actor, Me, Opponent, Any);
    enum class Emotion { Mean, Kind, None };
    friend ENUM_NAMES(Emotion, Mean, Kind, None);
    struct EmotionalEvent {
        Event evnt = Event::Pot;
        Actor actor = Actor::Any;
        Emotion emotion = Emotion::None;
        FIELDS(EmotionalEvent, NoBase, evnt, actor, emotion)
    };

    std::string text; // the key of a text, or the sprite of an emoji
    std::vector<EmotionalEvent> responseEvents;
    bool enabled = true; // offered
    FIELDS(MultiplayerMessage, NoBase, text, responseEvents, enabled)

    static bool IsEmoji(std::string_view text) { return text.starts_with("emoji_"); }
    int RankAfter(const std::vector<EmotionalEvent>& happened) const; // how well it answers that
};

// All that can be said. Nobody writes freely.
class PredefinedMessages : public AssetSingleton<PredefinedMessages> {
public:
    enum class MultiplayerMessageType { basic };
    friend ENUM_NAMES(MultiplayerMessageType, basic);
    struct Phrase {
        MultiplayerMessageType type = MultiplayerMessageType::basic;
        std::string message; // the key of a text
        FIELDS(Phrase, NoBase, type, message)
    };
    std::vector<Phrase> messages; // of the older menu
    std::vector<MultiplayerMessage> onlineMessages;
    FIELDS(PredefinedMessages, DataAsset, messages, onlineMessages)

    bool Knows(std::string_view text) const; // or one of the packs that players buy
};
