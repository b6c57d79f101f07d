#pragma once

#include "backend/Backend.h"
#include "backend/TestBackend.h"
#include "engine/TestGame.h"
#include "foundation/core/RecordFolder.h"
#include "foundation/requests/KoruServerConstants.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "records/KoruFileIO.h"

#include <gtest/gtest.h>
#include <thread>

// The game with its real way to the network, and a server that it reaches by it.
class ServedGame : public TestGame {
public:
    // With the files that an earlier start of the same device has left in a folder.
    explicit ServedGame(const TestBackend& server, const std::filesystem::path& files = {})
        : ServedGame(server.Address(), files) {}
    ServedGame(const std::string& address, const std::filesystem::path& files) {
        if (std::filesystem::exists(files)) BringFiles(files);
        RecordFolder::Open();
        ConnectBackend();
        *KoruServerConstants::otherUrlBase = address;
    }

    // As they are after this frame, when the game ends without a word.
    void KeepFiles(const std::filesystem::path& files) {
        KoruFileIO::instance().Finish();
        TestGame::KeepFiles(files);
    }

    // Plays on until something has come, fifty seconds of the game at most.
    bool PlayUntil(const std::function<bool()>& isThere) {
        for (int i = 0; i < 10'000 && !isThere(); i++) {
            Frame(0.005);
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        return isThere();
    }

    using Operation = void (KoruServerRequestsBackend::*)(std::shared_ptr<ServerRequest>,
                                                          ServerRequest::OnComplete);
    // Sends one request and waits for its end.
    template<class T> std::shared_ptr<T> Ask(std::shared_ptr<T> request, Operation operation) {
        bool isDone = false;
        (KoruServerRequestsBackend::instance()->*operation)(request, [&](ServerRequest&) { isDone = true; });
        EXPECT_TRUE(PlayUntil([&] { return isDone; }));
        return request;
    }
};
