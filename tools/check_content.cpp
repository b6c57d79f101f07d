/*
 * Checks the game's content without playing it. Either it loads all scene templates, data assets
 * and materials and judges them by the errors that appear in a captured log, or it compares what
 * Unused finds in the sources with the reasons in tools/unused.txt. The exit code is 1 for errors
 * or unexplained names and 2 when a needed folder is missing.
 */
#include "CommandLine.h"
#include "OwnFolder.h"
#include "base/Log.h"
#include "content/Unused.h"
#include "engine/core/Application.h"
#include "engine/data/DataAsset.h"
#include "engine/data/SceneTemplate.h"
#include "engine/render/Material.h"
#include "foundation/core/RecordFolder.h"

#include <algorithm>
#include <cstdio>

namespace {

constexpr const char* use = R"(check_content [FOLDER]
Loads every scene template, data asset and material and lists all mistakes with file and line. Fails when there
are any.
check_content --unused
In the folder of the sources: names classes, switches and settings that nothing asks for, and switches that no
test turns. Fails when tools/unused.txt does not say of each why it stays.)";

// The names of all JSON files below a folder, without their ending.
std::vector<std::string> NamesBelow(const Files::Path& folder) {
    std::vector<std::string> names;
    if (!Files::Exists(folder)) return names; // a part of the game may have none
    // A file menu/Shop.json below the folder becomes "menu/Shop", with forward slashes on every
    // platform.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".json")
            names.push_back(entry.path().lexically_relative(folder).replace_extension().generic_string());
    // Directories are walked in no fixed order; sorting makes two runs list their mistakes alike.
    std::ranges::sort(names);
    return names;
}

int CheckUnused() {
    if (!Files::Exists("src") || !Files::Exists("assets") || !Files::Exists("tests"))
        return std::fputs("here are no sources\n", stderr), 2;
    // Not const, because each name that is found is struck off; what remains at the end is
    // explained but no longer found.
    auto reasons = Unused::Reasons("tools/unused.txt");
    int unexplained = 0;
    const Unused unused("src", "assets", "tests");
    // erase returns 0 when the file gives no reason, so one call both looks the name up and
    // strikes it off.
    for (const std::string& name : unused.names)
        if (reasons.erase(name) == 0) std::printf("error: nothing uses %s\n", name.c_str()), unexplained++;
    for (const std::string& name : unused.untried)
        if (reasons.erase(name) == 0) std::printf("error: no test turns %s\n", name.c_str()), unexplained++;
    // Leftover reasons are only mentioned and don't change the exit code.
    for (const auto& [name, reason] : reasons)
        std::printf("%s is used by now: tools/unused.txt need not list it\n", name.c_str());
    return unexplained > 0 ? 1 : 0;
}

} // namespace

int main(int count, char** words) {
    if (TellsUse(count, words, use)) return 0;
    if (count > 1 && std::string(words[1]) == "--unused") return CheckUnused();
    const Files::Path assets = count > 1 ? Files::Path(words[1]) : Application::ShippedAssets();
    if (!Files::Exists(assets)) return std::fprintf(stderr, "there is no folder %s\n", assets.c_str()), 2;
    // Made before the application, so it is destroyed after it and removes the files when nobody
    // writes them any more.
    const OwnFolder storage("content");
    Application application({assets, storage.path});
    RecordFolder::Open(); // some assets write down what they drew
    // Capturing has to begin before the loads below: their results are ignored, and mistakes show
    // only as lines in this log.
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
    // One line with "error: " is enough to fail; other lines are printed but don't count.
    return log.Contains("error: ") ? 1 : 0;
}
