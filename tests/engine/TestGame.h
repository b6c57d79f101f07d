#pragma once

#include "base/Log.h"
#include "engine/audio/Audio.h"
#include "engine/core/Application.h"
#include "engine/input/Input.h"
#include "engine/render/LoadedTextures.h"

#include <filesystem>
#include <set>
#include <unistd.h>

// A clock that only moves when the test says so.
class TestTime : public TimeSource {
public:
    double seconds = 1000;
    Ticks utc = 639'029'198'450'000'000; // 2026-01-02 03:04:05
    Ticks zone = 0;                      // how far the device is ahead of it

    void Advance(double by) {
        seconds += by;
        utc += static_cast<Ticks>(by * ticksPerSecond);
    }
    void Sleep(double by) { // the machine does, between two frames
        slept += by;
        utc += static_cast<Ticks>(by * ticksPerSecond);
    }
    double SteadySeconds() override { return seconds; }
    double SecondsWithSleep() override { return seconds + slept; }
    Ticks UtcNow() override { return utc; }
    Ticks LocalNow() override { return utc + zone; }

private:
    double slept = 0;
};

// A fresh folder that goes with the test.
class TestFolder {
public:
    TestFolder() {
        static int count = 0;
        path = std::filesystem::temp_directory_path() /
               ("pool-test-" + std::to_string(::getpid()) + "-" + std::to_string(++count));
        std::filesystem::remove_all(path); // of a test that crashed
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
    explicit TestGame(Files::Path assets = Application::ShippedAssets())
        : app({std::move(assets), folder.path}, time) {
        app.AddPart(input);
        app.AddPart(audio);
        heard.reserve(1000); // tests that count allocations listen, too
    }
    ~TestGame() { KeepPictures(); }

    TestTime time;
    TestFolder folder;
    Input input;
    Audio audio{Audio::Output::Silent};
    std::vector<StartedSound> heard; // every sound that started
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

    // The player's files of an earlier start on the same device, before anything reads them.
    void BringFiles(const std::filesystem::path& device) {
        std::filesystem::copy(device, folder.path, std::filesystem::copy_options::recursive);
    }
    void KeepFiles(const std::filesystem::path& device) const {
        std::filesystem::remove_all(device);
        std::filesystem::copy(folder.path, device, std::filesystem::copy_options::recursive);
    }
    void CloseWindow(const std::filesystem::path& device) {
        app.Quit();
        Frame();
        KeepFiles(device);
    }

    // Fingers at screen points. Each call plays the frames it takes.
    void Press(Vector2 at, int finger = 0) { Touch(InputEvent::Kind::FingerDown, at, finger); }
    void Move(Vector2 to, int finger = 0) { Touch(InputEvent::Kind::FingerMove, to, finger); }
    void Release(int finger = 0) { Touch(InputEvent::Kind::FingerUp, {}, finger); }
    void Tap(Vector2 at) {
        Press(at);
        Release();
    }
    void Drag(Vector2 from, Vector2 to, int frames = 10) {
        Press(from);
        for (int i = 1; i <= frames; i++)
            Move(Lerp(from, to, static_cast<float>(i) / frames));
        Release();
    }

private:
    Subscription hearing =
        audio.onStarted.Subscribe([this](const StartedSound& sound) { heard.push_back(sound); });

    // For the next test: to read them again takes longer than most tests.
    static void KeepPictures() {
        static std::set<std::shared_ptr<Texture>> kept;
        for (auto& picture : LoadedTextures())
            kept.insert(std::move(picture));
    }

    void Touch(InputEvent::Kind kind, Vector2 at, int finger) {
        input.Feed({.kind = kind, .device = finger, .position = at});
        Frame();
    }
};
