#pragma once

#include "base/Log.h"
#include "engine/core/Application.h"

#include <filesystem>
#include <unistd.h>

// A clock that only moves when the test says so.
class TestTime : public TimeSource {
public:
    double seconds = 1000;
    Ticks utc = 639'029'198'450'000'000; // 2026-01-02 03:04:05

    void Advance(double by) {
        seconds += by;
        utc += static_cast<Ticks>(by * ticksPerSecond);
    }
    double SteadySeconds() override { return seconds; }
    Ticks UtcNow() override { return utc; }
    Ticks LocalNow() override { return utc; }
};

// A fresh folder that goes with the test.
class TestFolder {
public:
    TestFolder() {
        static int count = 0;
        path = std::filesystem::temp_directory_path() /
               ("pool-test-" + std::to_string(::getpid()) + "-" + std::to_string(++count));
        std::filesystem::create_directories(path);
    }
    ~TestFolder() { std::filesystem::remove_all(path); }
    TestFolder(const TestFolder&) = delete;
    TestFolder& operator=(const TestFolder&) = delete;

    std::filesystem::path path;
};

// The game without a window: the test turns the clock and steps the frames.
class TestGame {
public:
    explicit TestGame(Files::Path assets = "assets") : app({std::move(assets), folder.path}, time) {}

    TestTime time;
    TestFolder folder;
    Application app;

    Scene& GetScene() { return app.scene; }
    void Frame(double seconds = 1.0 / 60) {
        time.Advance(seconds);
        app.Frame();
    }
    void Frames(int count, double seconds = 1.0 / 60) {
        for (int i = 0; i < count; i++)
            Frame(seconds);
    }
};
