#pragma once

#include "foundation/core/AssetSingleton.h"
#include "records/models/server/OnlineEvent.h"

#include <memory>
#include <string>
#include <vector>

// Messages of online events to try out before a server sends them. Only the game of a developer shows them.
class MessagesConfig : public AssetSingleton<MessagesConfig> {
public:
    struct Message {
        std::string message, open_link, promoted_player_image, promoted_player_name, sender_image, title;
        FIELDS(Message, NoBase, message, open_link, promoted_player_image, promoted_player_name, sender_image,
               title)

        std::shared_ptr<ProtoModels::OnlineEvent::EventMessage> model() const;
    };
    struct Messages {
        std::string eventId;
        std::vector<Message> messages;
        FIELDS(Messages, NoBase, eventId, messages)
    };
    bool overrideMessages = false;
    std::vector<Messages> messagesList;
    FIELDS(MessagesConfig, DataAsset, overrideMessages, messagesList)

    void AddMessage(const std::string& eventId, Message message, bool isLast); // else it is the first
    const Messages* GetMessagesForEvent(const std::string& eventId) const;     // none: the event's own hold
};
