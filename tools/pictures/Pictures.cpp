#include "pictures/Pictures.h"

#include "engine/core/Application.h"
#include "engine/data/SceneTemplate.h"

#include <map>

namespace {
std::map<std::string, std::function<void(Scene&)>>& Builders() {
    static std::map<std::string, std::function<void(Scene&)>> builders;
    return builders;
}
} // namespace

RegisteredPicture::RegisteredPicture(const std::string& name, std::function<void(Scene&)> build) {
    Builders()[name] = std::move(build);
}

std::vector<std::string> RegisteredPicture::Names() {
    std::vector<std::string> names;
    for (const auto& [name, build] : Builders())
        names.push_back(name);
    return names;
}

bool ShowPicture(const std::string& name) {
    Scene& scene = Application::Current().scene;
    if (const auto found = Builders().find(name); found != Builders().end()) {
        found->second(scene);
        return true;
    }
    if (!Scenes::Load(name)) return false;
    for (const auto& root : scene.Roots())
        root->SetActive(true); // screens are authored hidden
    return true;
}
