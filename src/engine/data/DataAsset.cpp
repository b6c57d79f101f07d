#include "engine/data/DataAsset.h"

#include "engine/core/Guarded.h"
#include "engine/core/PerGame.h"
#include "engine/data/ContentFile.h"

#include <map>

// All assets of one running game.
class DataAssets {
public:
    DataAsset* Find(const std::string& name) {
        const auto [place, isNew] = assets.try_emplace(name);
        if (isNew) Load(name, place->second);
        return place->second.get();
    }

private:
    // Stored before its fields are read, so that assets may refer to each other.
    static void Load(const std::string& name, std::unique_ptr<DataAsset>& asset) {
        const auto json = ContentFile::Parse("data/" + name);
        if (!json) return;
        ContentFile file("data/" + name);
        const Json* named = json->Find("class");
        const std::string className = named ? named->Text() : name.substr(name.rfind('/') + 1);
        const ClassInfo* info = ClassInfo::Find(className);
        if (!info || !info->make || !info->IsA(TokenOf<DataAsset>()))
            return file.Report(named ? *named : *json, "there is no asset class \"" + className + "\"");
        asset.reset(dynamic_cast<DataAsset*>(info->make().release()));
        asset->name = name;
        Json fields = *json;
        fields.Remove("class");
        file.FieldReader::Read(*asset, fields);
        Guarded("OnLoaded", info->type, [&] { asset->OnLoaded(); });
    }

    std::map<std::string, std::unique_ptr<DataAsset>> assets;
};

namespace {
PerGame<DataAssets> assets;
}

DataAsset* Assets::Find(const std::string& name, ClassToken wanted) {
    DataAsset* found = assets->Find(name);
    return found && CastTo(wanted, *found) ? found : nullptr;
}
