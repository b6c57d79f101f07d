#include "backend/TestBackend.h"

#include "base/Base64.h"
#include "engine/text/Codes.h"
#include "engine/text/Numbers.h"

#include <chrono>
#include <httplib.h>
#include <thread>

struct TestBackend::Server {
    httplib::Server http;
    int port = 0;
    std::thread thread;
};

// A missing parameter reads the same as an empty one; All tells them apart.
std::string Question::operator[](const std::string& name) const {
    const auto found = parameters.find(name);
    return found == parameters.end() ? "" : found->second;
}

// 0 stands for a missing parameter as well as for text that is no number.
int64_t Question::Number(const std::string& name) const { return Text::ToInt64((*this)[name]).value_or(0); }

std::vector<std::string> Question::All(const std::string& name) const {
    std::vector<std::string> all;
    // A multimap keeps equal names in the order they were inserted, so repeated values come out as
    // they were asked.
    for (auto [at, end] = parameters.equal_range(name); at != end; ++at)
        all.push_back(at->second);
    return all;
}

namespace {

constexpr const char* privateKey = "test-only"; // of assets/data/KoruServerAssets/KoruServerConstants.json

// Who may ask without a signature: questions that cost nothing, and files.
bool IsFree(const std::string& path) {
    return path.starts_with("/client/") || path.starts_with("/ia/") || path.starts_with("/files/") ||
           path.starts_with("/event_replays/");
}

bool IsSigned(const httplib::Request& request) {
    // The signed text is the target up to `&sig=`, then the body if it is plain text, then the
    // key: for `/a?x=1&sig=S` it is `/a?x=1` and the key. Without `&sig=` the whole target is
    // taken, but the return below refuses it.
    const size_t end = request.target.find("&sig=");
    const bool isText = request.get_header_value("Content-Type").starts_with("text/plain");
    const std::string text = request.target.substr(0, end) + (isText ? request.body : "") + privateKey;
    return end != std::string::npos && request.get_param_value("sig") == ToBase64(Sha256(text));
}

// Who knows a player's number is not yet that player: once one of his devices has signed with its secret, all
// that is asked in his name must be signed by one of them. Earlier versions of the game never begin with it.
bool IsFromPlayer(Store& store, const std::string& pid, const httplib::Request& request) {
    const std::string signature = request.get_header_value("Player-Signature");
    // Entries of kind "player" lead from an installation to its player, so one player may have
    // several devices; the first whose secret fits is enough.
    for (const auto& [installation, player] : store.All("player")) {
        const auto secret = store.Get("secret", installation);
        if (player != pid || !secret) continue;
        // Unlike in IsSigned, the whole target counts here, `&sig=` included, and the body
        // whatever its type.
        if (signature != ToBase64(Sha256(request.target + request.body + *secret))) continue;
        // Only the presence of this entry matters: from now on the last line refuses unsigned
        // requests for this player.
        if (!store.Get("signs", pid)) store.Put("signs", pid, "");
        return true;
    }
    return !store.Get("signs", pid);
}

void CheckPlayers(Store& store, const httplib::Request& request) {
    // There it is the player who is looked at.
    for (const char* path : {"/likereplay", "/getchallengesforplayer", "/messageforevent"})
        if (request.path == path) return;
    // Each value of a repeated name is checked too, and one failure refuses the whole request.
    for (const char* name : {"pid", "PlayerId", "playerId", "playerID", "player_id", "creator", "reporterId"})
        for (auto [at, end] = request.params.equal_range(name); at != end; ++at)
            if (!IsFromPlayer(store, at->second, request)) throw Refusal{"not signed by the player"};
}

} // namespace

TestBackend::TestBackend(const Files::Path& file, int port)
    : now([] {
          return std::chrono::duration_cast<std::chrono::seconds>(
                     std::chrono::system_clock::now().time_since_epoch())
              .count();
      }),
      store(file), server(std::make_unique<Server>()) {
    // These run before the listening thread starts, so what they register is there for the first
    // request.
    OnPlayers();
    OnMail();
    OnCompetitions();
    OnEvents();
    OnChallenges();

    const auto handle = [this](const httplib::Request& request, httplib::Response& response) {
        asked++;
        // Waits before taking the lock, so that slow questions wait side by side and not one after
        // another.
        if (delayMilliseconds > 0) std::this_thread::sleep_for(std::chrono::milliseconds(delayMilliseconds));
        // Held to the end of the handler, since `chance` below is shared as well.
        const std::lock_guard lock(mutex);
        std::string text;
        try {
            // The nonce comes after both signature checks, so a request refused by them does not
            // use it up. Remove is false for an absent key, which makes each nonce good for one
            // request.
            if (!IsFree(request.path) && !IsSigned(request)) throw Refusal{"wrong signature"};
            CheckPlayers(store, request);
            if (request.has_param("nonce") && !store.Remove("nonce", request.get_param_value("nonce")))
                throw Refusal{"nonce was used or never given"};
            // Takes the last registered path that does not sort after the request's, which must
            // then be its beginning: with `/files/` registered, `/files/a` sorts behind it and
            // finds it.
            auto found = answers.upper_bound(request.path);
            if (found == answers.begin() || !request.path.starts_with((--found)->first))
                throw Refusal{"no such question"};
            Question question{request.path, {}, request.body};
            for (const auto& [name, value] : request.params)
                question.parameters.emplace(name, value);
            text = found->second(question);
        } catch (const Refusal& refusal) {
            response.status = 403;
            text = refusal.text;
        }
        // The draw is 0 to 99, so 0 percent never happens and 100 always does.
        const auto happens = [&](int percent) { return static_cast<int>(chance() % 100) < percent; };
        // Overwrites one to four bytes and, one time in three, shortens the text as well. Its
        // length is announced correctly here, so the client gets a complete answer with wrong
        // content. Refusals are damaged too.
        if (happens(damaged)) {
            for (int times = 1 + static_cast<int>(chance() % 4); times > 0 && !text.empty(); times--)
                text[chance() % text.size()] = static_cast<char>(chance());
            if (chance() % 3 == 0) text.resize(chance() % (text.size() + 1));
        }
        if (!happens(cut)) return response.set_content(text, "application/octet-stream");
        // Ten bytes are announced as eleven and 0 to 10 are sent, so even an empty text can be
        // cut.
        const size_t sent = chance() % (text.size() + 1); // fewer than promised, then nothing more
        // The provider runs after this handler has returned, so it holds its own copy of the text.
        // Its first call writes the part; the next, at an offset above 0, returns false and ends
        // the transfer.
        response.set_content_provider(text.size() + 1, "application/octet-stream",
                                      [text, sent](size_t offset, size_t, httplib::DataSink& sink) {
                                          if (offset == 0 && sent > 0) return sink.write(text.data(), sent);
                                          return false;
                                      });
    };
    server->http.Get(".*", handle);
    // The library reads no form longer than 8 KB; the recording of a match is one.
    server->http.Post(".*", [handle](const httplib::Request& request, httplib::Response& response,
                                     const httplib::ContentReader& read) {
        // The request is const and comes without its body, so a copy is filled piece by piece;
        // returning true asks for the next piece.
        httplib::Request whole = request;
        read([&](const char* data, size_t size) {
            whole.body.append(data, size);
            return true;
        });
        // Puts the form's fields beside those of the address, where the checks and the Question
        // look for them.
        if (request.get_header_value("Content-Type") == "application/x-www-form-urlencoded")
            httplib::detail::parse_query_text(whole.body, whole.params);
        handle(whole, response);
    });
    // A connection that is kept open holds its thread.
    server->http.new_task_queue = [] { return new httplib::ThreadPool(64); };
    server->http.set_payload_max_length(16 << 20);
    server->http.set_tcp_nodelay(true);
    // Both ways of binding leave a port of 0 or less on failure, for the one check below.
    if (port == 0)
        port = server->http.bind_to_any_port("127.0.0.1");
    else if (!server->http.bind_to_port("127.0.0.1", port))
        port = -1;
    if (port <= 0) throw std::runtime_error("no port on 127.0.0.1");
    server->port = port;
    // The port is bound already, so a failure has thrown in the constructor and not in this
    // thread.
    server->thread = std::thread([this] { server->http.listen_after_bind(); });
    // Returning earlier would let the destructor call stop() before there is a loop to stop, and
    // its join could wait forever.
    while (!server->http.is_running())
        std::this_thread::yield();
}

TestBackend::~TestBackend() {
    // Stopping makes the listening call return, so that the join can end.
    server->http.stop();
    server->thread.join();
}

std::string TestBackend::Address() const { return "http://127.0.0.1:" + std::to_string(server->port) + "/"; }

// The slash is added here, so callers give paths without it; a second handler for the same path
// replaces the first.
void TestBackend::On(const std::string& path, Answer answer) { answers["/" + path] = std::move(answer); }
