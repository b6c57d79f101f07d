#pragma once

#include "foundation/requests/ServerRequest.h"
#include "records/models/server/RequestCache.h"
#include "records/models/server/ServerMessages.h"

// What other players send: gifts above all. The list stays in memory for ten minutes.
class KoruServerPlayerMessages : public ProtoRequestPid<ProtoModels::ServerMessages> {
public:
    KoruServerPlayerMessages();
    std::string GetUrl() override;
};

class KoruServerMarkMessagesAsRead : public ProtoRequestPid<ProtoModels::StatusMessage> {
public:
    explicit KoruServerMarkMessagesAsRead(std::string requestIds) : requestIds(std::move(requestIds)) {}
    const std::string requestIds;

    std::string GetUrl() override;
};

// What the makers of the game send.
class AppMessagesRequest : public ProtoRequestPid<ProtoModels::MessageList> {
public:
    std::string GetUrl() override;
};

class UpdateAppMessageRead : public ProtoRequestPid<ProtoModels::StatusMessage> {
public:
    explicit UpdateAppMessageRead(std::string messageId) : messageId(std::move(messageId)) {}
    const std::string messageId;

    std::string GetUrl() override;
};

// Writes one to the player himself.
class CreateAppMessagesRequest : public ProtoRequestPid<ProtoModels::StatusMessage> {
public:
    explicit CreateAppMessagesRequest(std::string messageBody) : messageBody(std::move(messageBody)) {}
    const std::string messageBody;

    std::string GetUrl() override;
};

// Comments on what a player did in online events: the own ones, or with `SetPid` and without a chain those of
// another player.
class EventMessagesRequest : public ProtoRequestPid<ProtoModels::MessageList> {
public:
    std::string GetUrl() override;
};

// What an amount is worth in the currency of the statistics.
class ExchangeCurrencyRequest : public ProtoRequest<ProtoModels::CurrencyExchange> {
public:
    ExchangeCurrencyRequest(double amount, const std::string& currency);
    const double amount;
    const std::string currency;

    std::string GetUrl() override;
};
