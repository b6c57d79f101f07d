#include "foundation/FakeServer.h"
#include "foundation/requests/IdentityRequests.h"
#include "foundation/requests/KoruFetchTextureIncremental.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "foundation/requests/PlayerSecret.h"
#include "foundation/requests/TextureRequest.h"
#include "records/KoruFileIO.h"
#include "records/models/server/ServerMessages.h"

#include <gtest/gtest.h>

namespace {

using Status = ServerRequest::RequestStatus;
using Cache = ServerRequest::CacheStategy;

class Requests : public testing::Test {
protected:
    TestGame game;
    std::shared_ptr<FakeServer> server = FakeServer::Start();
    KoruServerRequestsBackend& backend = *KoruServerRequestsBackend::instance();
};

class MessageRequest : public ProtoRequestPid<ProtoModels::StatusMessage>, public NonceSetRequest {
public:
    std::string nonce;
    void SetNonce(const std::string& value) override { nonce = value; }
    std::string GetUrl() override {
        return KoruServerConstants::Url("message").addParams("pid", pid).addParams("nonce", nonce).ToString();
    }
};

std::string AnswerWell(const std::string& url) {
    if (url.find("client/nonce") != std::string::npos) return "n1";
    if (url.find("users/getId") != std::string::npos) {
        ProtoModels::Pid pid;
        pid.pid = "17";
        return AsText(pid);
    }
    ProtoModels::StatusMessage message;
    message.success = true;
    message.message = "hello";
    return AsText(message);
}

TEST_F(Requests, TheServerSeesWhoSignedWhat) {
    KoruServerConstants& constants = *KoruServerConstants::instance();
    constants.appName = "G";
    constants.publicKey = "pub";
    constants.privateKey = "priv";
    IdRequest request;
    request.installId = "i 1";
    const std::string url = request.GetUrl();
    EXPECT_EQ(url, "https://h.example/api/users/getId?timestamp=01%2F02%2F2026%2003%3A04%3A05"
                   "&run_platform=android&installId=i%201&app=G&ap=pub"
                   "&sig=Pplj0h%2BLq67SCNGr0Yq6BfbI1uiqg6wXs0Yzjb5kikI%3D");
    EXPECT_EQ(request.GetCacheKey(url), "https://h.example/api/users/getId?timestamp&run_platform=android"
                                        "&installId=i%201&app=G&ap=pub&sig");
    EXPECT_EQ(
        KoruServerConstants::Url("a")
            .addParams("f", std::vector<std::string>{"1", "2"})
            .addParams("x", 0.5)
            .addParams("none", std::nullopt)
            .ToString(),
        "https://h.example/api/a?timestamp=01%2F02%2F2026%2003%3A04%3A05&run_platform=android&x=0.5&f=1&f=2");
}

TEST_F(Requests, AnAnswerAtTheLastMomentIsTooLate) {
    const auto request = std::make_shared<MessageRequest>();
    std::string ended;
    backend.ExecuteRequest(request, [&](ServerRequest& done) { ended += EnumText(done.status); });
    game.Frames(14, 1);
    EXPECT_EQ(ended, "");
    server->Answer(0, AnswerWell("message"));
    const Log::Capture log;
    game.Frame(1);
    EXPECT_EQ(ended, "Error");
    EXPECT_EQ(request->errorMessage, "");
    EXPECT_EQ(log.lines, "info: TIMEOUT1\ninfo: Request Failed\ninfo: TIMEOUT\n");
    EXPECT_TRUE(server->asked[0].expired());
}

// Whatever is there or missing: who gets sent, and how it ends. Never inside the call.
TEST_F(Requests, IdAndNonceComeFirst) {
    struct Case {
        bool hasId, hasNonce;
        std::string pidOnly, both, wanted;
    };
    const Case cases[] = {{false, false, "NotSent", "NotSent", "Success /"},
                          {false, true, "NotSent", "NotSent", "Success /n1"},
                          {true, false, "Success 17/", "NotSent", "Success 17/"},
                          {true, true, "Success 17/", "Success 17/n1", "Success 17/n1"}};
    for (const Case& each : cases) {
        SCOPED_TRACE(each.hasId * 2 + each.hasNonce);
        server->answer = [&](const std::string& url) {
            const bool isId = url.find("getId") != std::string::npos,
                       isNonce = url.find("nonce?") != std::string::npos;
            if ((isId && !each.hasId)) return std::optional<std::string>("<html>"); // no record
            if (isNonce && !each.hasNonce) return std::optional<std::string>();
            return std::optional(AnswerWell(url));
        };
        const auto run = [&asked = backend, &played = game](auto operation) {
            const auto request = std::make_shared<MessageRequest>();
            std::string result;
            (asked.*operation)(request, [&](ServerRequest& done) {
                result += EnumText(done.status);
                if (done.status == Status::Success) result += " " + request->pid + "/" + request->nonce;
            });
            EXPECT_EQ(result, "");
            played.Frames(20, 1);
            return result;
        };
        EXPECT_EQ(run(&KoruServerRequestsBackend::ExecuteRequestWithPid), each.pidOnly);
        EXPECT_EQ(run(&KoruServerRequestsBackend::ExecuteRequestWithPidAndNonce), each.both);
        EXPECT_EQ(run(&KoruServerRequestsBackend::ExecuteRequestAllInterfacesRequest), each.wanted);
    }
    EXPECT_EQ(backend.cachedPlayerId(), "17");
    EXPECT_EQ(server->Count("getId"), 7u); // once it is known, nobody asks again
}

TEST_F(Requests, ASecretThatOthersCouldReadIsNone) {
    const auto signs = [](const char* address) {
        *KoruServerConstants::otherUrlBase = address;
        PlayerSecret::instance()->Take("between us");
        HttpQuery query = HttpQuery::Get("https://h.example/cs/get?pid=17");
        PlayerSecret::instance()->Sign(query);
        return !query.playerSignature.empty();
    };
    EXPECT_FALSE(signs("http://h.example/"));
    EXPECT_TRUE(signs("https://h.example/"));
}

TEST_F(Requests, WithoutANetworkTheCacheAnswers) {
    server->answer = [](const std::string& url) { return AnswerWell(url); };
    const auto ask = [&](Cache cache) {
        const auto request = std::make_shared<MessageRequest>();
        request->cache = cache;
        backend.ExecuteRequest(request);
        game.Frames(3);
        return request->response() ? *request->response()->message : request->errorMessage;
    };
    EXPECT_EQ(ask(Cache::GetFromCache), "hello");
    EXPECT_EQ(ask(Cache::CacheToFile), "hello");
    EXPECT_EQ(server->queries.size(), 2u);
    EXPECT_EQ(ask(Cache::CacheToFile), "hello");
    EXPECT_EQ(server->queries.size(), 2u);
    *HttpTransport::current = nullptr;
    EXPECT_EQ(ask(Cache::GetFromCache), "hello");
    EXPECT_EQ(ask(Cache::DontCache), "Not Connected to internet! Please connect and try again");
    game.time.utc += 7 * 3600 * ticksPerSecond;
    EXPECT_EQ(ask(Cache::GetFromCache), "Not Connected to internet! Please connect and try again");
    EXPECT_EQ(ask(Cache::CacheToFile), "Not Connected to internet! Please connect and try again");
}

TEST_F(Requests, WhatDoesNotReadIsNotKept) {
    std::string body = "<html>Please log in to this network</html>";
    server->answer = [&](const std::string&) { return body; };
    const auto ask = [&] {
        const auto request = std::make_shared<MessageRequest>();
        request->cache = Cache::CacheToFile;
        backend.ExecuteRequest(request);
        game.Frames(3);
        EXPECT_EQ(request->status, Status::Success);
        return request->response() != nullptr;
    };
    EXPECT_FALSE(ask());
    body = AnswerWell("message");
    EXPECT_TRUE(ask());
}

TEST_F(Requests, PicturesComeByFours) {
    const Bytes png = Image(2, 2, {255, 0, 0, 255}).EncodePng();
    server->answer = [&](const std::string& url) -> std::optional<std::string> {
        return url.ends_with("3") ? std::string("no picture") : std::string(png.begin(), png.end());
    };
    KoruFetchTextureIncremental& pictures = *KoruFetchTextureIncremental::instance();
    std::string story;
    const auto list = [](int count, int first) {
        std::vector<KoruFetchTextureIncremental::TextureRequest> wanted;
        for (int i = first; i < first + count; i++)
            wanted.push_back({i, "https://pictures.example/" + std::to_string(i)});
        return wanted;
    };
    const auto tell = [&](const auto& increment, bool isFinished) {
        for (const auto& [id, texture] : increment)
            story += texture ? std::to_string(id) : "-";
        story += isFinished ? "." : " ";
    };
    pictures.GetTicketForFetchTexturesQueue(list(10, 0), tell);
    const int stopped = pictures.GetTicketForFetchTexturesQueue(list(1, 7), tell);
    pictures.GetTicketForFetchTexturesQueue({}, tell);
    pictures.StopRequest(stopped);
    game.Frames(20);
    EXPECT_EQ(story, "012- 4567 89..");
    EXPECT_TRUE(KoruImageRequestCache::instance()->Get("https://pictures.example/5"));
}

TEST_F(Requests, PicturesDoNotPileUpInMemory) {
    std::vector<std::weak_ptr<Texture>> seen;
    for (int i = 0; i < 200; i++) {
        const auto picture = std::make_shared<Texture>(Image(2, 2, {255, 0, 0, 255}));
        KoruImageRequestCache::instance()->Put(std::to_string(i), picture, TimeSpan::FromSeconds(3600));
        seen.push_back(picture);
    }
    EXPECT_LT(std::ranges::count_if(seen, [](const auto& picture) { return !picture.expired(); }), 100);
    EXPECT_TRUE(KoruImageRequestCache::instance()->Get("199"));
}

TEST_F(Requests, WhatStrangersSendTakesOnlySoMuchOfTheDisk) {
    const Files::Path folder = KoruFileIO::instance().GetInternalPath();
    Files::WriteTextAtomically(folder / "imageCache.bytes", "of an earlier version");
    const auto day = TimeSpan::FromSeconds(86400);
    KoruRequestFileCache pictures("imageCache.bytes"), tables;
    pictures.Init();
    EXPECT_FALSE(Files::Exists(folder / "imageCache.bytes"));
    tables.Put("0", Bytes{1}, day);
    for (int i = 0; i < 60; i++)
        (i % 2 ? pictures : tables).Put(std::to_string(i), Bytes(1'000'000), day);
    uintmax_t size = 0;
    for (const auto& file : std::filesystem::directory_iterator(folder / "cache"))
        size += file.file_size();
    EXPECT_LE(size, KoruRequestFileCache::mostBytes);
    EXPECT_GT(size, KoruRequestFileCache::mostBytes / 2);
    EXPECT_FALSE(tables.Get("0"));
    EXPECT_FALSE(tables.Get("59")); // it is a picture
    KoruRequestFileCache later("imageCache.bytes");
    EXPECT_EQ(later.Get("59"), Bytes(1'000'000));
    game.time.utc += 2 * day.ticks;
    EXPECT_FALSE(later.Get("59"));
}

// Whatever words stand in their addresses.
TEST_F(Requests, FilesOfTheWebAreNotMistakenForEachOther) {
    server->answer = [](const std::string& url) {
        ProtoModels::StatusMessage message;
        message.message = url;
        return ProtoIO::SerializeToByte64(message);
    };
    for (const char* url : {"https://w.example/design/1", "https://w.example/design/2"}) {
        const auto request = std::make_shared<ProtoBase64DataRequest<ProtoModels::StatusMessage>>(url);
        request->cache = Cache::CacheToFile;
        backend.ExecuteRequest(request);
        game.Frames(3);
        ASSERT_TRUE(request->response());
        EXPECT_EQ(request->response()->message, url);
    }
}

} // namespace
