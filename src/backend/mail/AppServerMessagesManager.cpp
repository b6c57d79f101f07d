#include "backend/mail/AppServerMessagesManager.h"

#include "engine/text/Numbers.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "profile/KoruPlayerSettings.h"

using AppMessage = AppServerMessagesManager::SingleMessage;

namespace {

std::string LetterClaim(const ProtoModels::MessageDetails::MessagePoint& letter) {
    return "letter " + std::to_string(letter.message_id);
}

} // namespace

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
            for (const auto& letter : answer->messages) {
                if (Claims::instance()->IsOpen(LetterClaim(*letter)))
                    letter->is_read = false; // its prize was never paid
                messages.emplace_back(letter);
            }
        onNewMessages(request);
    }
    onNewMessagesRequestReceieved(request);
}

void AppServerMessagesManager::SetMessageToRead(const SingleMessage& message, Claims::OnEnd onComplete) {
    const std::string claim = LetterClaim(*message.model);
    if (!Claims::instance()->Begin(claim, std::move(onComplete))) return;
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
        std::make_shared<UpdateAppMessageRead>(std::to_string(message.model->message_id)),
        [=](ServerRequest& request) {
            Claims::instance()->End(claim, request, [&] {
                if (const auto prize = message.prize())
                    prize->Pay(*KoruPlayerSettings::instance()->walletManager);
            });
        });
}
