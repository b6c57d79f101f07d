#pragma once

#include <functional>
#include <vector>

// Clocks of a challenge. Whoever owns one turns it once per frame.

class Timer {
public:
    virtual ~Timer() = default;

    float timePlayed = 0; // seconds

    void Start() { shouldUpdateTime = true; }
    void Stop() { shouldUpdateTime = false; }
    void Reset(float seconds) { timePlayed = seconds; }

    virtual void UpdateTimer(float deltaTime) {
        if (shouldUpdateTime) timePlayed += deltaTime;
    }

private:
    bool shouldUpdateTime = false;
};

// Tells when its time is up, and then begins anew.
class CountDownTimer : public Timer {
public:
    std::function<void()> onTimeout;

    void Set(float seconds) { totalSeconds = seconds; }
    float secondsLeft() const { return timePlayed < totalSeconds ? totalSeconds - timePlayed : 0; }

    void UpdateTimer(float deltaTime) override {
        Timer::UpdateTimer(deltaTime);
        if (secondsLeft() > 0) return;
        if (onTimeout) onTimeout();
        timePlayed = 0;
    }

private:
    float totalSeconds = 0;
};

// Can go back to an earlier reading, the last one first.
class StateCountDownTimer : public CountDownTimer {
public:
    struct State {
        float timePlayed = 0;
    };

    void Save() { states.push_back({timePlayed}); }
    void Load() {
        if (states.empty()) return;
        Load(states.back());
        states.pop_back();
    }
    void Load(const State& state) { timePlayed = state.timePlayed; }
    void Clear() { states.clear(); }

private:
    std::vector<State> states;
};
