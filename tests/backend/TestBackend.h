#pragma once

#include "backend/Store.h"

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <random>
#include <string>

// One question to the server. Its signature and its nonce are in order.
class Question {
public:
    std::string path;
    std::multimap<std::string, std::string> parameters; // of the address and, for forms, of the body
    std::string body;

    std::string operator[](const std::string& name) const; // empty when absent
    int64_t Number(const std::string& name) const;
    std::vector<std::string> All(const std::string& name) const;
};

// A server to play against: the game's own answers to every question, on this machine alone.
// `build/bin/test_backend --help` starts one by hand, tests start it in a thread of their own.
class TestBackend {
public:
    explicit TestBackend(const Files::Path& file, int port = 0); // 0: any free one
    ~TestBackend();

    void AddSamples(); // challenges of players who are not there, for whoever starts it by hand
    std::string Address() const; // "http://127.0.0.1:1234/"

    // How it misbehaves, in answers of a hundred.
    std::atomic<int> delayMilliseconds = 0, damaged = 0, cut = 0;
    std::atomic<int> asked = 0; // questions so far

    std::function<int64_t()> now; // seconds since 1970; the machine's clock at first
    std::atomic<int64_t> competitionSeconds = 7 * 86400;

    // For whoever looks behind the counter.
    std::mutex mutex;
    Store store;

private:
    struct Server;
    using Answer = std::function<std::string(const Question&)>;
    void On(const std::string& path, Answer answer);
    void OnPlayers(); // who is who, friends, cloud saves
    void OnMail();
    void OnCompetitions();
    void OnEvents();
    void OnChallenges();

    std::unique_ptr<Server> server;
    std::map<std::string, Answer> answers;
    std::mt19937 chance{1};
};

// Thrown by an answer: the request is refused with this text.
struct Refusal {
    std::string text;
};
