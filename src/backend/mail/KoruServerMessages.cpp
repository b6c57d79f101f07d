#include "backend/mail/KoruServerMessages.h"

#include "economy/EnergyManager.h"
#include "foundation/core/KoruDebug.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "foundation/requests/RequestCaches.h"
#include "profile/KoruPlayerSettings.h"

#include <algorithm>

namespace {

// Energy, coins and cash; what is missing is none.
void AcceptGift(const KoruServerMessages::Attachment& gift) {
    const auto amount = [&](size_t index) {
        return index < gift.args.size() ? std::max(0, gift.args[index]->intArg) : 0;
    };
    EnergyManager::instance()->GainEnergy(static_cast<float>(amount(0)));
    WalletManager& wallet = *KoruPlayerSettings::instance()->walletManager;
    wallet.AddCurrency(CurrencyType::coins, amount(1));
    wallet.AddCurrency(CurrencyType::korudollars, amount(2));
}

std::string GiftClaim(const std::string& giftId) { return "gift " + giftId; }

// What was accepted and never paid stays in the list, though the server no longer names it.
void AddClaimed(ProtoModels::ServerMessages& list) {
    for (const std::string& text : Claims::instance()->Open()) {
        const auto gift = ProtoIO::LoadFromBase64String<KoruServerMessages::Message>(text);
        if (gift && std::ranges::none_of(list.messages, [&](const auto& named) {
                return named->requestId == gift->requestId;
            }))
            list.messages.Add(gift);
    }
}

} // namespace

void KoruServerMessages::GetMessages(ServerRequest::OnComplete onComplete) {
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
        std::make_shared<KoruServerPlayerMessages>(),
        [self = Ref(this), onComplete = std::move(onComplete)](ServerRequest& request) {
            if (self) self->listKey = request.GetCacheKey(request.GetUrl());
            if (const auto answer = request.GetResponse<ProtoModels::ServerMessages>()) AddClaimed(*answer);
            if (onComplete) onComplete(request);
        });
}

void KoruServerMessages::MarkMessageAsRead(const std::string& messageId,
                                           ServerRequest::OnComplete onComplete) {
    SendRead(messageId, [=](ServerRequest& request) {
        if (request.status == ServerRequest::RequestStatus::Success)
            Claims::instance()->Drop(GiftClaim(messageId));
        if (onComplete) onComplete(request);
    });
}

void KoruServerMessages::SendRead(const std::string& messageId, ServerRequest::OnComplete onComplete) {
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
        std::make_shared<KoruServerMarkMessagesAsRead>(messageId),
        [self = Ref(this), onComplete = std::move(onComplete)](ServerRequest& request) {
            if (self) KoruRequestCache::instance()->Forget(self->listKey); // it still names the message
            onComplete(request);
        });
}

void KoruServerMessages::AcceptMessage(std::shared_ptr<const Message> message,
                                       std::function<void(bool isDone)> onComplete) {
    const std::string id = message->requestId.value_or("");
    const auto onEnd = [onComplete = std::move(onComplete)](Claims::Result result) {
        if (onComplete) onComplete(result == Claims::Result::Paid);
    };
    if (!Claims::instance()->Begin(GiftClaim(id), onEnd, ProtoIO::SerializeToByte64(*message))) return;
    SendRead(id, [=, self = Ref(this)](ServerRequest& request) {
        if (!self) return;
        Claims::instance()->End(GiftClaim(id), request, [&] {
            for (const auto& attachment : message->attachments)
                self->ExecuteMessageAttachment(*attachment);
        });
    });
}

bool KoruServerMessages::IsBeingAccepted(const Message& message) const {
    return Claims::instance()->IsOnItsWay(GiftClaim(message.requestId.value_or("")));
}

void KoruServerMessages::ExecuteMessageAttachment(const Attachment& attachment) {
    const std::string key = attachment.functionKey.value_or("");
    KoruDebug::DebugLog(key);
    if (key == "AcceptGift")
        AcceptGift(attachment);
    else // "AcceptSocial" does nothing here either
        KoruDebug::DebugLog("Default message");
    onMessageExecuted();
}
