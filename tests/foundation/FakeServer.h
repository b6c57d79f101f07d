/*
 * Replaces the HTTP transport with one that records each query and answers from the test. A
 * request passes through Begin, which either finishes it at once through the answer function or
 * leaves it waiting for a call of Answer. Start has to run before the code under test sends
 * anything, as it installs the server and sets the base address.
 */
#pragma once

#include "engine/TestGame.h"
#include "foundation/core/RecordFolder.h"
#include "foundation/requests/HttpTransport.h"
#include "foundation/requests/KoruServerConstants.h"
#include "records/ProtoIO.h"

#include <functional>

// Plays the server inside the test. Questions wait in `asked` until somebody answers; `answer` may do so by
// itself.
class FakeServer : public HttpTransport {
public:
    // Weak, so the server does not keep a transfer alive that its requester has dropped. An index
    // here belongs to the same request as in queries.
    std::vector<std::weak_ptr<HttpTransfer>> asked;
    std::vector<HttpQuery> queries;
    std::function<std::optional<std::string>(const std::string& url)> answer; // none: waits

    static std::shared_ptr<FakeServer> Start() {
        RecordFolder::Open();
        const auto server = std::make_shared<FakeServer>();
        *current = server;
        *KoruServerConstants::otherUrlBase = "https://h.example/api/";
        return server;
    }

    std::shared_ptr<HttpTransfer> Begin(HttpQuery query) override {
        const auto transfer = std::make_shared<HttpTransfer>();
        transfer->url = query.url;
        // The transfer may already be done when Begin returns; an empty optional leaves it open.
        if (const auto text = answer ? answer(query.url) : std::nullopt) Finish(*transfer, *text);
        asked.push_back(transfer);
        // Moved last, because the address is still read above.
        queries.push_back(std::move(query));
        return transfer;
    }
    void Answer(size_t index, const std::string& body, const std::string& error = {}) {
        // An index that was never asked throws, while a transfer given up by its requester is
        // skipped.
        if (const auto transfer = asked.at(index).lock()) Finish(*transfer, body, error);
    }

    size_t Count(const std::string& path) const {
        return static_cast<size_t>(std::ranges::count_if(
            queries, [&](const auto& query) { return query.url.find(path) != std::string::npos; }));
    }

private:
    static void Finish(HttpTransfer& transfer, const std::string& body, const std::string& error = {}) {
        transfer.isDone = true;
        transfer.error = error;
        transfer.body = Bytes(body.begin(), body.end());
    }
};

// Serialises a record into a string that can serve as the body of an answer; it may contain zero
// bytes, so its length counts, not a terminator.
template<class T> std::string AsText(const T& record) {
    const Bytes bytes = *ProtoIO::SerializeToByteArray(&record);
    return {bytes.begin(), bytes.end()};
}
