#include "backend/mail/AppServerMessagesManager.h"

#include "engine/text/Numbers.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "profile/KoruPlayerSettings.h"

using AppMessage = AppServerMessagesManager::SingleMessage;

std::string AppMessage::messageText() const {
    if (!model->message_body) return {};
    const std::string data = model->message_body->data.value_or("");
    return data.empty() ? model->message_body->message.value_or("") : data;
}

std::optional<LeaderboardsAdapter::ClientPrize> AppMessage::prize() const {
    auto found = GetProtoAttachment<LeaderboardsAdapter::Prize>();
    return found ? std::optional(LeaderboardsAdapter::ClientPrize(std::move(found))) : std::nullopt;
}

std::string AppMessage::prizeSortingId() const {
    const auto found = prize();
    return found ? Text::Number(found->index(), 11) + found->name() : "";
}

void AppServerMessagesManager::UpdateIfNeeded() {
    const Ticks age = GameClock::Current().UtcNow() - lastSent;
    if (!hasAnswer || age < 0 || age >= minutesBetweenUpdates * 60 * ticksPerSecond) UpdateMessages();
}

void AppServerMessagesManager::UpdateMessages() {
    if (std::exchange(requestInProgress, true)) return;
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
        std::make_shared<AppMessagesRequest>(), [self = Ref(this)](ServerRequest& request) {
            if (self) self->OnReceived(static_cast<AppMessagesRequest&>(request));
        });
}

void AppServerMessagesManager::OnReceived(const AppMessagesRequest& request) {
    requestInProgress = false;
    lastSent = GameClock::Current().UtcNow();
    if (request.status == ServerRequest::RequestStatus::Success) {
        hasAnswer = true;
        messages.clear();
        if (const auto answer = request.response())
            messages = {answer->messages.begin(), answer->messages.end()};
        onNewMessages(request);
    }
    onNewMessagesRequestReceieved(request);
}

void AppServerMessagesManager::SetMessageToRead(const SingleMessage& message,
                                                std::function<void(ClaimResult)> onComplete) {
    const std::string id = std::to_string(message.model->message_id), claim = "letter " + id;
    const bool wasOpen = claims.Begin(claim);
    const auto onAnswer = [=, self = Ref(this)](ServerRequest& request) {
        if (!self) return;
        const auto answer = request.GetResponse<ProtoModels::StatusMessage>();
        const bool isPaid = self->claims.End(claim, wasOpen, request.wasSent, answer.get());
        if (const auto prize = isPaid ? message.prize() : std::nullopt)
            prize->Pay(*KoruPlayerSettings::instance()->walletManager);
        if (onComplete)
            onComplete(isPaid ? ClaimResult::Paid : answer ? ClaimResult::AlreadyRead : ClaimResult::Failed);
    };
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(std::make_shared<UpdateAppMessageRead>(id),
                                                                 onAnswer);
}
