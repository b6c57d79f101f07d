#include "analytics/StatisticsStream.h"

#include "base/Base64.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/requests/HttpTransport.h"

#include <cstdlib>

void StatisticsStream::PutBatch(const std::vector<std::string>& records,
                                std::function<void(int status)> onAnswer) {
    const auto quoted = [](const std::string& text) {
        return '"' + KoruFormat::JavaScriptStringEncode(text, false) + '"';
    };
    const char* key = std::getenv("POOL_STATISTICS_KEY");
    std::string body = "{\"DeliveryStreamName\":" + quoted(name);
    if (key && *key && IsPrivateLine(address)) body += ",\"Key\":" + quoted(key);
    body += ",\"Records\":[";
    for (size_t i = 0; i < records.size(); i++) {
        const std::string& record = records[i];
        const Bytes data(record.begin(), record.end());
        body += (i > 0 ? "," : "") + std::string("{\"Data\":\"") + ToBase64(data) + "\"}";
    }
    body += "]}";
    onDone = std::move(onAnswer);
    HttpQuery query = HttpQuery::PostText(address, body);
    query.contentType = "application/json";
    transfer = *HttpTransport::current ? (*HttpTransport::current)->Begin(std::move(query)) : nullptr;
}

void StatisticsStream::Update() {
    if (!onDone || (transfer && !transfer->isDone)) return;
    const int status = transfer && transfer->error.empty() ? 200 : 0;
    transfer = nullptr;
    std::exchange(onDone, nullptr)(status);
}
