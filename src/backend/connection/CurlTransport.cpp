/*
 * Runs HTTP transfers on libcurl without threads or waiting. Begin picks one of two Multi objects,
 * one for the game's own queries and one for addresses that come from others, and adds a new
 * Transfer to it. Once a frame Multi::OnInput lets curl work, Receive collects the bytes, and
 * Finish turns curl's result into an error text or a body and sets isDone. A Transfer shares
 * ownership of its Multi, and dropping the Transfer cancels it.
 */
#include "backend/connection/CurlTransport.h"

#include "engine/platform/Device.h"

#include <array>
#include <cstring>
#include <curl/curl.h>
#include <netinet/in.h>
#include <sys/socket.h>

namespace {

// Neither this device nor one of the player's own network.
bool IsPublicAddress(const sockaddr& address) {
    // Stays 0 for an address of another family, and 0 falls into the first refused range below.
    uint32_t four = 0;
    if (address.sa_family == AF_INET6) {
        std::array<uint8_t, 16> bytes;
        std::memcpy(bytes.data(), &reinterpret_cast<const sockaddr_in6&>(address).sin6_addr, bytes.size());
        constexpr std::array<uint8_t, 12> mapped{0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0xFF, 0xFF};
        if (std::memcmp(bytes.data(), mapped.data(), mapped.size()) != 0)
            return (bytes[0] & 0xE0) == 0x20; // the part of the net that is given out
        std::memcpy(&four, bytes.data() + mapped.size(), 4);
    } else if (address.sa_family == AF_INET) {
        four = reinterpret_cast<const sockaddr_in&>(address).sin_addr.s_addr;
    }
    // The bytes arrive in network order, and the shifts below need the first part of the address
    // in the highest bits.
    four = ntohl(four);
    const auto isIn = [four](uint32_t network, int bits) {
        return four >> (32 - bits) == network >> (32 - bits);
    };
    return !(isIn(0, 8) || isIn(0x0A000000, 8) || isIn(0x7F000000, 8) || isIn(0x64400000, 10) ||
             isIn(0xA9FE0000, 16) || isIn(0xAC100000, 12) || isIn(0xC0A80000, 16) || isIn(0xE0000000, 3));
}

} // namespace

// One curl multi handle with its pool of open connections, driven as a part of the frame. When
// Begin replaces it, the old one lives on until the last of its transfers is gone.
struct CurlTransport::Multi : FramePart {
    explicit Multi(Application& application) : sleptBefore(SecondsSlept(application)) {
        // The static makes curl's global setup run once, before the first handle exists.
        static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
        static_cast<void>(ready);
        handle = curl_multi_init();
        application.AddPart(*this);
    }
    ~Multi() override { curl_multi_cleanup(handle); }
    static double SecondsSlept(const Application& application) {
        return application.clock.SecondsWithSleep() - application.clock.SteadySeconds();
    }
    void OnInput() override;

    CURLM* handle;
    const double sleptBefore; // the machine, until then
};

class CurlTransport::Transfer : public HttpTransfer {
public:
    // Curl keeps the plain pointer to this object, so it must stay at one address until the
    // destructor has removed the handle.
    Transfer(std::shared_ptr<Multi> multi, HttpQuery question)
        : multi(std::move(multi)), query(std::move(question)), easy(curl_easy_init()) {
        url = query.url;
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_URL, query.url.c_str());
        // Addresses come from servers and other players. Certificates are checked, which is the default.
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        // A query that began encrypted may not be led on to plain http.
        Set(CURLOPT_REDIR_PROTOCOLS_STR, query.url.starts_with("https") ? "https" : "http,https");
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, 3L);
        Set(CURLOPT_CONNECTTIMEOUT, 10L);
        Set(CURLOPT_TIMEOUT, 60L);
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_QUICK_EXIT, 1L); // an abandoned search for a name holds nobody up
        Set(CURLOPT_USERAGENT, agent.c_str());
        Set(CURLOPT_ERRORBUFFER, reason);
        Set(CURLOPT_WRITEFUNCTION, &Transfer::Receive);
        Set(CURLOPT_WRITEDATA, this);
        if (query.isFromOthers) Set(CURLOPT_OPENSOCKETFUNCTION, &Transfer::OpenPublic);
        if (query.body) {
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(query.body->size()));
            // Curl does not copy the body, it reads it from `query`, which lives as long as the
            // transfer. The size is given apart because the bytes may contain zeros.
            Set(CURLOPT_POSTFIELDS, reinterpret_cast<const char*>(query.body->data()));
            headers = curl_slist_append(headers, ("Content-Type: " + query.contentType).c_str());
            headers = curl_slist_append(headers, "Expect:"); // no extra round before the body
        }
        if (!query.playerSignature.empty())
            headers = curl_slist_append(headers, ("Player-Signature: " + query.playerSignature).c_str());
        Set(CURLOPT_HTTPHEADER, headers);
        curl_multi_add_handle(this->multi->handle, easy);
    }
    ~Transfer() override {
        // The handle has to leave the multi before it is cleaned up, and the header list may go
        // only when no handle uses it. `multi` is released after this body, so it still exists
        // here.
        curl_multi_remove_handle(multi->handle, easy);
        curl_easy_cleanup(easy);
        curl_slist_free_all(headers);
    }

    void Finish(CURLcode result) {
        long code = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &code);
        // Curl's own detailed text is preferred to the general one for the code. A transfer that
        // went well but brought 404 gets "HTTP 404" and keeps its body.
        if (result != CURLE_OK)
            error = reason[0] ? reason : curl_easy_strerror(result);
        else if (code < 200 || code >= 300)
            error = "HTTP " + std::to_string(code);
        if (result == CURLE_OK && !body) body.emplace(); // an answer without a word is one
        isDone = true;
    }

private:
    template<class T> void Set(CURLoption option, T value) { curl_easy_setopt(easy, option, value); }

    // Asked when the name has become an address, also after each redirection.
    static curl_socket_t OpenPublic(void*, curlsocktype, curl_sockaddr* to) {
        // Without a socket curl gives up the connection, so nothing is sent to a refused address.
        return IsPublicAddress(to->addr) ? socket(to->family, to->socktype, to->protocol) : CURL_SOCKET_BAD;
    }
    static size_t Receive(const char* data, size_t, size_t size, Transfer* self) {
        Bytes& body = self->body ? *self->body : self->body.emplace();
        // Checked before the bytes are added, so the body never grows beyond largestAnswer. Curl
        // takes a count other than `size` as a failed write.
        if (body.size() + size > self->query.largestAnswer) return 0; // ends the transfer with an error
        body.insert(body.end(), data, data + size);
        return size;
    }

    const std::shared_ptr<Multi> multi;
    const HttpQuery query;
    const std::string agent = "PoolAndSnooker/" + GameVersion();
    CURL* const easy;
    curl_slist* headers = nullptr;
    char reason[CURL_ERROR_SIZE] = "";
};

std::shared_ptr<HttpTransfer> CurlTransport::Begin(HttpQuery query) {
    constexpr double longestSleep = 10;
    std::shared_ptr<Multi>& multi = query.isFromOthers ? ofOthers : ours;
    // Where a laptop is opened its old connections may lead nowhere, and nobody tells it.
    if (!multi || Multi::SecondsSlept(application) - multi->sleptBefore > longestSleep)
        multi = std::make_shared<Multi>(application);
    return std::make_shared<Transfer>(multi, std::move(query));
}

void CurlTransport::Multi::OnInput() {
    int running = 0, waiting = 0;
    curl_multi_perform(handle, &running);
    // Several transfers can end in one frame, so the queue is read until it is empty.
    // CURLINFO_PRIVATE leads from curl's handle back to the Transfer.
    while (const CURLMsg* message = curl_multi_info_read(handle, &waiting)) {
        if (message->msg != CURLMSG_DONE) continue;
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        transfer->Finish(message->data.result);
    }
}
