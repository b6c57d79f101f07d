#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <functional>
#include <string>
#include <vector>

class Label;

// Types a text letter by letter, with a pause where a speaker would make one.
class ReadText : public Component {
public:
    Ref<Label> label;
    float charactersPerSecond = 40;
    float commaDelay = 0.15f, sentenceEndDelay = 0.35f; // seconds
    FIELDS(ReadText, Component, label, charactersPerSecond, commaDelay, sentenceEndDelay)

    void Read(const std::string& text, float delay = 0, std::function<void()> onReadComplete = {});
    void FinishRead(); // shows all of it at once, and tells nobody
    bool isRead() const { return read; }

private:
    struct LetterDuration {
        float timeWhenStart = 0, timeWhenEnd = 0;
    };
    void OnFrame(float seconds) override;

    std::vector<LetterDuration> durations;
    std::function<void()> onComplete;
    float time = 0; // below 0 before the first letter
    bool read = true;
};
