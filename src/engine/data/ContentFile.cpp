#include "engine/data/ContentFile.h"

#include "base/Log.h"
#include "engine/core/Application.h"
#include "engine/data/DataAsset.h"
#include "engine/data/SceneTemplate.h"

#include <algorithm>

namespace {

Files::Path ContentPath(const std::string& name) { return Application::AssetPath(name + ".json"); }

// As an editor opens it: the committed file behind the build's link, from where the program was started.
std::string ReadablePath(const std::string& name) {
    std::error_code ignored;
    const Files::Path real = std::filesystem::canonical(ContentPath(name), ignored);
    const Files::Path near = real.lexically_proximate(std::filesystem::current_path(ignored));
    return (near.empty() || *near.begin() == ".." ? real : near).string();
}

} // namespace

std::optional<Json> ContentFile::Parse(const std::string& name) {
    if (!Files::Exists(ContentPath(name))) return std::nullopt;
    std::string error;
    const auto text = Files::ReadText(ContentPath(name), &error);
    auto json = text ? Json::Parse(*text, &error) : std::nullopt;
    if (!json) Log::Error(text ? ReadablePath(name) + ":" + error : error);
    return json;
}

std::vector<std::string> ContentFile::NamesIn(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code missing; // then there are none
    for (const auto& entry : std::filesystem::directory_iterator(Application::AssetPath(folder), missing))
        if (entry.path().extension() == ".json") names.push_back(entry.path().stem().string());
    std::ranges::sort(names);
    return names;
}

void ContentFile::Report(const Json& at, const std::string& problem) {
    Log::Error(ReadablePath(name) + ":" + std::to_string(at.Line()) + ": " + problem);
}

Object* ContentFile::FindObject(std::string_view wantedName, const Json& from, ClassToken wanted) {
    const ClassInfo* info = ClassInfo::Find(wanted);
    const std::string kind = info ? info->name : "object";
    constexpr std::string_view scenes = "scenes/";
    if (wantedName.starts_with(scenes)) {
        SceneObject* root = SceneTemplates::Find(std::string(wantedName.substr(scenes.size())));
        if (Object* found = root ? PartOfClass(*root, wanted) : nullptr) return found;
    } else if (info && info->IsA(TokenOf<DataAsset>())) {
        if (Object* found = Assets::Find(std::string(wantedName), wanted)) return found;
    }
    Report(from, "there is no " + kind + " \"" + std::string(wantedName) + "\"");
    return nullptr;
}
