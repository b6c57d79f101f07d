#pragma once

#include <functional>
#include <string>
#include <vector>

class Scene;

// What `picture` and `bench_picture` can draw: every scene template by its name, and scenes that only code
// can build. Those stand in files of their own in this folder:
//     const RegisteredPicture board("widgets", [](Scene& scene) { ... });
class RegisteredPicture {
public:
    RegisteredPicture(const std::string& name, std::function<void(Scene&)> build);
    static std::vector<std::string> Names();
};

// Fills the running game's scene. False, with a line in the log, when there is no picture of that name.
bool ShowPicture(const std::string& name);
