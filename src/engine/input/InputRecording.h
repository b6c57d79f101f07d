#pragma once

#include "engine/input/Input.h"

#include <optional>

// Everything a player did with fingers, mouse and keys, frame by frame, with the length of each frame. Played
// back, the game sees the same presses after the same times.
class InputRecording : public FramePart {
public:
    struct Step {
        float seconds;
        std::vector<InputEvent> events;
    };

    explicit InputRecording(Vector2 pictureSize) : pictureSize(pictureSize) {}

    // Records while it is a part of the application, added after the input.
    void OnInput() override;

    // Turns the application through all steps. In a picture of another size, points keep their place relative
    // to its centre and height, as things in the middle of the interface do.
    void Play(Application& application, Input& input, Vector2 inPicture) const;

    // A text file that people can read and change.
    bool Save(const Files::Path& path, std::string* error = nullptr) const;
    static std::optional<InputRecording> Load(const Files::Path& path, std::string* error = nullptr);

    std::vector<Step> steps;
    Vector2 pictureSize;
};
