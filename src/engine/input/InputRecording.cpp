#include "engine/input/InputRecording.h"

#include "base/NumberText.h"

#include <array>
#include <cmath>
#include <sstream>

namespace {

using Kind = InputEvent::Kind;

// What follows the name of an event in the file.
enum class Content { None, Finger, FingerAt, Point, Code, Text };
struct Line {
    std::string_view name;
    Kind kind;
    Content content;
};
constexpr std::array lines{
    Line{"down", Kind::FingerDown, Content::FingerAt}, Line{"move", Kind::FingerMove, Content::FingerAt},
    Line{"up", Kind::FingerUp, Content::Finger},       Line{"cancel", Kind::FingerCancel, Content::Finger},
    Line{"mouse", Kind::MouseMove, Content::Point},    Line{"press", Kind::MouseDown, Content::Code},
    Line{"release", Kind::MouseUp, Content::Code},     Line{"gone", Kind::MouseCancel, Content::None},
    Line{"wheel", Kind::Wheel, Content::Point},        Line{"key", Kind::KeyDown, Content::Code},
    Line{"repeat", Kind::KeyRepeat, Content::Code},    Line{"text", Kind::Text, Content::Text},
};

std::string PointText(Vector2 point) { return ' ' + NumberText(point.x) + ' ' + NumberText(point.y); }

std::string EventText(const InputEvent& event) {
    const Line& line = *std::ranges::find(lines, event.kind, &Line::kind);
    std::string text(line.name);
    switch (line.content) {
    case Content::None:
        return text;
    case Content::Finger:
        return text + ' ' + std::to_string(event.device);
    case Content::FingerAt:
        return text + ' ' + std::to_string(event.device) + PointText(event.position);
    case Content::Point:
        return text + PointText(event.position);
    case Content::Code:
        return text + ' ' + std::to_string(event.code);
    case Content::Text:
        return text + ' ' + event.text;
    }
    return text;
}

bool ReadPoint(std::istream& in, Vector2& point) {
    return in >> point.x >> point.y && std::isfinite(point.x) && std::isfinite(point.y);
}

std::optional<InputEvent> ReadEvent(const std::string& name, std::istream& in) {
    const auto line = std::ranges::find(lines, name, &Line::name);
    if (line == lines.end()) return {};
    InputEvent event{.kind = line->kind};
    const bool isMouseButton = event.kind == Kind::MouseDown || event.kind == Kind::MouseUp;
    bool isGood = false;
    switch (line->content) {
    case Content::None:
        isGood = true;
        break;
    case Content::Finger:
        isGood = static_cast<bool>(in >> event.device);
        break;
    case Content::FingerAt:
        isGood = in >> event.device && ReadPoint(in, event.position);
        break;
    case Content::Point:
        isGood = ReadPoint(in, event.position);
        break;
    case Content::Code:
        isGood = in >> event.code && (!isMouseButton || Input::IsButton(event.code));
        break;
    case Content::Text:
        isGood = in.get() == ' ' && std::getline(in, event.text);
        break;
    }
    return isGood ? std::optional(std::move(event)) : std::nullopt;
}

bool IsPlace(Kind kind) {
    return kind == Kind::FingerDown || kind == Kind::FingerMove || kind == Kind::MouseMove;
}

} // namespace

void InputRecording::OnInput() {
    steps.push_back({GameClock::Current().RealDelta(), Input::Current().FrameEvents()});
}

void InputRecording::Play(Application& application, Input& input, Vector2 inPicture) const {
    const float scale = inPicture.y / pictureSize.y;
    for (const Step& step : steps) {
        for (InputEvent event : step.events) {
            if (IsPlace(event.kind))
                event.position = (event.position - pictureSize / 2) * scale + inPicture / 2;
            input.Feed(std::move(event));
        }
        application.Frame(step.seconds);
    }
}

bool InputRecording::Save(const Files::Path& path, std::string* error) const {
    std::string text = "picture" + PointText(pictureSize) + '\n';
    for (const Step& step : steps) {
        text += "frame " + NumberText(step.seconds) + '\n';
        for (const InputEvent& event : step.events)
            text += EventText(event) + '\n';
    }
    return Files::WriteTextAtomically(path, text, error);
}

std::optional<InputRecording> InputRecording::Load(const Files::Path& path, std::string* error) {
    const std::optional<std::string> text = Files::ReadText(path, error);
    if (!text) return {};
    InputRecording recording({0, 0});
    std::istringstream file(*text);
    std::string line, name;
    for (int number = 1; std::getline(file, line); number++) {
        std::istringstream in(line);
        in >> name;
        bool isGood = false;
        if (number == 1) {
            isGood = name == "picture" && ReadPoint(in, recording.pictureSize) && recording.pictureSize.y > 0;
        } else if (name == "frame") {
            Step step;
            isGood = in >> step.seconds && step.seconds >= 0;
            recording.steps.push_back(std::move(step));
        } else if (auto event = ReadEvent(name, in); event && !recording.steps.empty()) {
            recording.steps.back().events.push_back(std::move(*event));
            isGood = true;
        }
        if (!isGood) {
            if (error) *error = path.string() + ':' + std::to_string(number) + ": not understood: " + line;
            return {};
        }
    }
    return recording;
}
