#pragma once

#include "play/shots/ShotClassifier.h"

#include <functional>
#include <limits>
#include <string>

// Lets the computer opponent talk: takes remarks from the game, and says the best of them one at a time.
class OpponentCommentator {
public:
    struct PredefinedMessage {
        std::string text;
        ClassifierType type = ClassifierType::Default;
        int rank = 0;
        float frequency = 0; // seconds of silence that it needs before it
        FIELDS(PredefinedMessage, NoBase, text, type, rank, frequency)
    };

    bool enabled = false; // for remarks on shots
    std::vector<PredefinedMessage> predefinedMessages;
    float frequencyMod = 1;
    float updateFrequency = 1; // seconds between remarks
    std::function<void(const std::string& text, float duration, float delay)> displayDelegate;

    // Forgotten when it was not said within `expiration` seconds.
    void Submit(const ShotClassifierResult& shot, float duration, float delay, float expiration);
    void Submit(std::string text, float duration, float delay, float expiration);
    void UpdateCommentator(float deltaTime); // once per frame

private:
    struct Message {
        std::string text;
        int rank = 0;
        float frequency = 0, duration = 0, delay = 0, expiration = 0;
        float timer = 0; // its age
    };

    std::vector<Message> stack;                           // oldest first
    float timer = std::numeric_limits<float>::infinity(); // since the last remark
    float updateTimer = 0;
};
