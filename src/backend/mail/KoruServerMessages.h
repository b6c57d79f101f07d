#pragma once

#include "backend/mail/Claims.h"
#include "foundation/core/BehaviourSingleton.h"
#include "foundation/requests/MailRequests.h"

// What other players send. Each message carries attachments that do something when it is accepted.
class KoruServerMessages : public BehaviourSingleton<KoruServerMessages> {
public:
    using Message = ProtoModels::ServerMessages::KoruServerMessage;
    using Attachment = Message::Attachment;

    // The list stays in memory for ten minutes, or until something in it is accepted.
    void GetMessages(ServerRequest::OnComplete onComplete);
    // Tells the server, then carries out what is attached. After a failure one may try again.
    void AcceptMessage(std::shared_ptr<const Message> message, std::function<void(bool isDone)> onComplete);
    bool IsBeingAccepted(const Message& message) const;
    // The player does not want it.
    void MarkMessageAsRead(const std::string& messageId, ServerRequest::OnComplete onComplete);

    Event<> onMessageExecuted; // after each attachment

private:
    void SendRead(const std::string& messageId, ServerRequest::OnComplete onComplete);
    void ExecuteMessageAttachment(const Attachment& attachment);

    std::string listKey; // of the answer in the cache
};
