/*
 * Makes the addresses for reading, marking and writing messages and for converting an amount of
 * money. The message requests take `pid` from SetPid, which must run before GetUrl, and their
 * address goes through `Signed` last, with all parameters in place. The player's number travels
 * under a name that depends on the path: `pid`, `playerID`, `player_id` or `playerId`; making them
 * alike would change what the server receives.
 */
#include "foundation/requests/MailRequests.h"

#include "engine/text/Casing.h"
#include "foundation/requests/KoruServerConstants.h"

// A repeat within 600 seconds is answered from KoruRequestCache without a query. An answer that
// failed or did not read is not stored, so the next request asks again.
KoruServerPlayerMessages::KoruServerPlayerMessages() {
    cache = CacheStategy::GetFromCache;
    cacheTimeToLive = TimeSpan::FromSeconds(600);
}

std::string KoruServerPlayerMessages::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(
        server.Url(server.PlayerGetMessagesPath).addParams("app", server.appName).addParams("pid", pid));
}

std::string KoruServerMarkMessagesAsRead::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(server.Url(server.MarkMessageReadPath)
                             .addParams("app", server.appName)
                             .addParams("pid", pid)
                             .addParams("requestIds", requestIds));
}

std::string AppMessagesRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(
        server.Url(server.getAppMessagesPath).addParams("app", server.appName).addParams("playerID", pid));
}

std::string UpdateAppMessageRead::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(
        server.Url(server.updateAppMessagesPath).addParams("message_id", messageId).addParams("pid", pid));
}

std::string CreateAppMessagesRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(server.Url("insertMessage")
                             .addParams("app", server.appName)
                             .addParams("player_id", pid)
                             .addParams("message_body", messageBody));
}

std::string EventMessagesRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(
        server.Url(server.getEventMessagesPath).addParams("app", server.appName).addParams("playerId", pid));
}

// The member is const, so the currency is trimmed here once and GetUrl sends it as it stands.
ExchangeCurrencyRequest::ExchangeCurrencyRequest(double amount, const std::string& currency)
    : amount(amount), currency(Text::Trimmed(currency)) {}

// Needs no player: the address is turned to text without `Signed`.
std::string ExchangeCurrencyRequest::GetUrl() {
    return KoruServerConstants::Url(KoruServerConstants::instance()->exchangeCurrencyPath)
        .addParams("currency", currency)
        .addParams("amount", amount)
        .ToString();
}
