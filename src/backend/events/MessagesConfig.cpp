/*
 * Keeps hand-written event messages in lists by event id and converts them to the records a server
 * would send. AddMessage fills a list, GetMessagesForEvent finds it for an event, and model()
 * converts one message.
 */
#include "backend/events/MessagesConfig.h"

#include "foundation/core/ConfigBase.h"

#include <algorithm>

DESCRIBED(MessagesConfig)

std::shared_ptr<ProtoModels::OnlineEvent::EventMessage> MessagesConfig::Message::model() const {
    auto record = std::make_shared<ProtoModels::OnlineEvent::EventMessage>();
    record->message = message;
    record->open_link = open_link;
    record->promoted_player_image = promoted_player_image;
    record->promoted_player_name = promoted_player_name;
    record->sender_image = sender_image;
    record->title = title;
    return record;
}

void MessagesConfig::AddMessage(const std::string& eventId, Message message, bool isLast) {
    auto found = std::ranges::find(messagesList, eventId, &Messages::eventId);
    // The first message for an event makes its list. insert returns the new entry, so the next
    // line works for both cases.
    if (found == messagesList.end()) found = messagesList.insert(found, Messages{eventId, {}});
    found->messages.insert(isLast ? found->messages.end() : found->messages.begin(), std::move(message));
}

const MessagesConfig::Messages* MessagesConfig::GetMessagesForEvent(const std::string& eventId) const {
    if (!overrideMessages || !ConfigBase::instance()->debug()) return nullptr;
    const auto found = std::ranges::find(messagesList, eventId, &Messages::eventId);
    // Points into messagesList, so it holds only until that list is changed.
    return found == messagesList.end() ? nullptr : &*found;
}
