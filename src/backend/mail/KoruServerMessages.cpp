#include "backend/mail/KoruServerMessages.h"

#include "economy/EnergyManager.h"
#include "foundation/core/KoruDebug.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "foundation/requests/RequestCaches.h"
#include "profile/KoruPlayerSettings.h"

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

} // namespace

void KoruServerMessages::GetMessages(ServerRequest::OnComplete onComplete) {
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
        std::make_shared<KoruServerPlayerMessages>(),
        [self = Ref(this), onComplete = std::move(onComplete)](ServerRequest& request) {
            if (self) self->listKey = request.GetCacheKey(request.GetUrl());
            if (onComplete) onComplete(request);
        });
}

void KoruServerMessages::MarkMessageAsRead(const std::string& messageId,
                                           ServerRequest::OnComplete onComplete) {
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
        std::make_shared<KoruServerMarkMessagesAsRead>(messageId),
        [self = Ref(this), onComplete = std::move(onComplete)](ServerRequest& request) {
            if (self) KoruRequestCache::instance()->Forget(self->listKey); // it still names the message
            if (onComplete) onComplete(request);
        });
}

void KoruServerMessages::AcceptMessage(std::shared_ptr<const Message> message,
                                       std::function<void(bool isDone)> onComplete) {
    const std::string claim = "gift " + message->requestId.value_or("");
    const bool wasOpen = claims.Begin(claim);
    MarkMessageAsRead(message->requestId.value_or(""), [=, self = Ref(this)](ServerRequest& request) {
        if (!self) return;
        const auto answer = request.GetResponse<ProtoModels::StatusMessage>();
        const bool isDone = self->claims.End(claim, wasOpen, request.wasSent, answer.get());
        if (isDone)
            for (const auto& attachment : message->attachments)
                self->ExecuteMessageAttachment(*attachment);
        if (onComplete) onComplete(isDone);
    });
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
