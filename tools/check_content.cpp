// check_content [FOLDER]
// Loads every scene template, data asset and material and lists all mistakes with file and line. Fails when
// there are any.

#include "base/Log.h"
#include "engine/core/Application.h"
#include "engine/data/DataAsset.h"
#include "engine/data/SceneTemplate.h"
#include "engine/render/Material.h"
#include "foundation/core/RecordFolder.h"

#include <algorithm>
#include <cstdio>

namespace {

// The names of all JSON files below a folder, without their ending.
std::vector<std::string> NamesBelow(const Files::Path& folder) {
    std::vector<std::string> names;
    if (!Files::Exists(folder)) return names;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".json")
            names.push_back(entry.path().lexically_relative(folder).replace_extension().generic_string());
    std::ranges::sort(names);
    return names;
}

} // namespace

int main(int count, char** words) {
    const Files::Path assets = count > 1 ? Files::Path(words[1]) : Application::ShippedAssets();
    Application application({assets, std::filesystem::temp_directory_path() / "pool-content"});
    RecordFolder::Open(); // some assets write down what they drew
    Log::Capture log;
    const auto scenes = NamesBelow(assets / "scenes"), data = NamesBelow(assets / "data"),
               materials = NamesBelow(assets / "materials");
    for (const std::string& name : scenes)
        SceneTemplates::Find(name);
    for (const std::string& name : data)
        Assets::Find<DataAsset>(name);
    for (const std::string& name : materials)
        Material::Load(name);
    std::fputs(log.lines.c_str(), stdout);
    std::printf("%zu templates, %zu data assets, %zu materials\n", scenes.size(), data.size(),
                materials.size());
    return log.Contains("error: ") ? 1 : 0;
}
