/*
 * Read gives each printed character a start and an end time, and OnFrame looks up which one the
 * clock has reached and shows the text up to there. A new Read replaces the times of the one
 * before.
 */
#include "ui/guidance/ReadText.h"

#include "engine/text/Utf8.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <utility>

DESCRIBED(ReadText)

void ReadText::Read(const std::string& text, float delay, std::function<void()> onReadComplete) {
    UITools::ChangeText(label, text);
    durations.clear();
    if (!label || charactersPerSecond <= 0) return FinishRead();
    const std::string printed = label->PrintedText();
    float end = 0;
    for (size_t place = 0; place < printed.size();) {
        const char32_t c = Text::Next(printed, place);
        const float start = end;
        // At 40 characters a second, the comma in "Hi, you" starts at 0.05 and ends at 0.225. A
        // line break takes no time but keeps its entry, so that indices still match the printed
        // characters.
        if (c != '\n') end += 1 / charactersPerSecond;
        if (c == ',') end += commaDelay;
        if (c == '.' || c == '!' || c == '?') end += sentenceEndDelay;
        durations.push_back({start, end});
    }
    onComplete = std::move(onReadComplete);
    time = -delay;
    read = false;
    label->visibleCharacters = 0;
}

void ReadText::FinishRead() {
    read = true;
    onComplete = nullptr;
    if (label) label->visibleCharacters = -1;
}

void ReadText::OnFrame(float seconds) {
    if (read) return;
    time += seconds;
    if (time < 0) return;
    const auto letter = std::ranges::find_if(
        durations, [this](const LetterDuration& each) { return each.timeWhenEnd > time; });
    if (letter != durations.end()) {
        // The letter appears in its first 1/charactersPerSecond; the clamp holds it at 1 through
        // the pause after it.
        const float part = Clamp01((time - letter->timeWhenStart) * charactersPerSecond);
        label->visibleCharacters = static_cast<float>(letter - durations.begin()) + part;
        return;
    }
    // Taken out first because FinishRead clears it, and called last so that it may start another
    // Read.
    const auto done = std::exchange(onComplete, nullptr);
    FinishRead();
    if (done) done();
}
