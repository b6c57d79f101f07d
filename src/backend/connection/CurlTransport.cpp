#include "backend/connection/CurlTransport.h"

#include "engine/platform/Device.h"

#include <curl/curl.h>

struct CurlTransport::Multi {
    Multi() {
        static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
        static_cast<void>(ready);
        handle = curl_multi_init();
    }
    ~Multi() { curl_multi_cleanup(handle); }
    CURLM* handle;
};

class CurlTransport::Transfer : public HttpTransfer {
public:
    Transfer(std::shared_ptr<Multi> multi, HttpQuery question)
        : multi(std::move(multi)), query(std::move(question)), easy(curl_easy_init()) {
        url = query.url;
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_URL, query.url.c_str());
        // Addresses come from servers and other players. Certificates are checked, which is the default.
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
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
        if (query.body) {
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(query.body->size()));
            Set(CURLOPT_POSTFIELDS, reinterpret_cast<const char*>(query.body->data()));
            headers = curl_slist_append(headers, ("Content-Type: " + query.contentType).c_str());
            headers = curl_slist_append(headers, "Expect:"); // no extra round before the body
            Set(CURLOPT_HTTPHEADER, headers);
        }
        curl_multi_add_handle(this->multi->handle, easy);
    }
    ~Transfer() override {
        curl_multi_remove_handle(multi->handle, easy);
        curl_easy_cleanup(easy);
        curl_slist_free_all(headers);
    }

    void Finish(CURLcode result) {
        long code = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &code);
        if (result != CURLE_OK)
            error = reason[0] ? reason : curl_easy_strerror(result);
        else if (code < 200 || code >= 300)
            error = "HTTP " + std::to_string(code);
        if (result == CURLE_OK && !body) body.emplace(); // an answer without a word is one
        isDone = true;
    }

private:
    template<class T> void Set(CURLoption option, T value) { curl_easy_setopt(easy, option, value); }

    static size_t Receive(const char* data, size_t, size_t size, Transfer* self) {
        Bytes& body = self->body ? *self->body : self->body.emplace();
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

CurlTransport::CurlTransport(Application& application) : application(application) {
    application.AddPart(*this);
}

CurlTransport::~CurlTransport() { application.RemovePart(*this); }

std::shared_ptr<HttpTransfer> CurlTransport::Begin(HttpQuery query) {
    if (!multi) multi = std::make_shared<Multi>();
    return std::make_shared<Transfer>(multi, std::move(query));
}

void CurlTransport::OnInput() {
    if (!multi) return;
    int running = 0, waiting = 0;
    curl_multi_perform(multi->handle, &running);
    while (const CURLMsg* message = curl_multi_info_read(multi->handle, &waiting)) {
        if (message->msg != CURLMSG_DONE) continue;
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        transfer->Finish(message->data.result);
    }
}
