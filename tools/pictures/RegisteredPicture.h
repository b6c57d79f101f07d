#pragma once

#include <functional>
#include <map>
#include <string>

class Scene;

// A scene built by code that `picture` can draw by name. Each stands in a file of its own in this folder:
//     const RegisteredPicture table("table", [](Scene& scene) { ... });
class RegisteredPicture {
public:
    using Build = std::function<void(Scene&)>;
    RegisteredPicture(const std::string& name, Build build) { All()[name] = std::move(build); }

    static std::map<std::string, Build>& All() {
        static std::map<std::string, Build> all;
        return all;
    }
};
