#pragma once

#include "backend/mail/Claims.h"
#include "foundation/core/BehaviourSingleton.h"
#include "foundation/requests/MailRequests.h"
#include "social/LeaderboardsAdapter.h"

// Letters from the makers of the game, some with a prize.
class AppServerMessagesManager : public BehaviourSingletonInit<AppServerMessagesManager> {
public:
    class SingleMessage {
    public:
        explicit SingleMessage(std::shared_ptr<const ProtoModels::MessageDetails::MessagePoint> model)
            : model(std::move(model)) {}
        std::shared_ptr<const ProtoModels::MessageDetails::MessagePoint> model;

        std::string title() const { return model->title.value_or(""); }
        std::string messageText() const;
        bool isRead() const { return model->is_read; }
        std::string prizeSortingId() const; // empty without a prize
        template<class T> std::shared_ptr<T> GetProtoAttachment() const {
            const std::string text = model->attachments ? model->attachments->attachment.value_or("") : "";
            return text.empty() ? nullptr : ProtoIO::LoadFromBase64String<T>(text);
        }
        std::optional<LeaderboardsAdapter::ClientPrize> prize() const;
    };

    // The list is as new as half an hour, or comes soon.
    void UpdateIfNeeded();
    void UpdateMessages();
    const std::vector<SingleMessage>& messageList() const { return messages; }

    Event<const AppMessagesRequest&> onNewMessagesRequestReceieved; // after every question, a failed one too
    Event<const AppMessagesRequest&> onNewMessages;                 // after answers alone

    using ClaimResult = Claims::Result;
    // Marks it as read and gives what it brings. After a failure one may try again.
    void SetMessageToRead(const SingleMessage& message, Claims::OnEnd onComplete);

private:
    void OnReceived(const AppMessagesRequest& request);

    static constexpr int minutesBetweenUpdates = 30;
    std::vector<SingleMessage> messages;
    bool requestInProgress = false, hasAnswer = false;
    Ticks lastSent = 0; // UTC
};
