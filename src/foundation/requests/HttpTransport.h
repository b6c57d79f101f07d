#pragma once

#include "base/Bytes.h"
#include "engine/core/PerGame.h"

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

// What is asked of a server.
struct HttpQuery {
    std::string url;
    std::optional<Bytes> body; // with one it is a POST
    std::string contentType;
    size_t largestAnswer = 4 << 20; // longer ones fail
    bool isFromOthers = false;      // they chose the address: it leads nowhere in the player's own network
    std::string playerSignature;    // see PlayerSecret

    static HttpQuery Get(std::string url) { return {std::move(url), {}, {}}; }
    static HttpQuery PostText(std::string url, const std::string& text);
    // As web pages send their forms.
    static HttpQuery PostForm(std::string url,
                              const std::vector<std::pair<std::string, std::string>>& fields);
};

// One question on its way. Whoever lets it go abandons it.
class HttpTransfer {
public:
    virtual ~HttpTransfer() = default;

    std::string url;
    bool isDone = false;
    std::string error;         // empty after a success
    std::optional<Bytes> body; // of answers that report an error too

    std::string Text() const { return body ? std::string(body->begin(), body->end()) : std::string(); }
};

// The way to servers. Without one there is no network. A transfer changes between frames only, never inside
// the call that begins it.
class HttpTransport {
public:
    virtual ~HttpTransport() = default;
    virtual std::shared_ptr<HttpTransfer> Begin(HttpQuery query) = 0;

    static inline PerGame<std::shared_ptr<HttpTransport>> current;
};

// Addresses come from servers and other players: only these are ever followed.
bool IsWebAddress(const std::string& url);
// Nobody on the way can read what is sent there.
bool IsPrivateLine(const std::string& url);
