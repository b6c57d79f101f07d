#pragma once

#include "base/Log.h"
#include "engine/data/DataAsset.h"

#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>

// A content file, read at first use. Without a usable one the defaults of its class stand in, and the log
// says so.
template<class T> class LoadedAsset {
public:
    // The first of the names that there is.
    T* Get(std::initializer_list<std::string_view> names) {
        if (!asset) Load(names);
        return asset.Get();
    }
    bool IsLoaded() const { return static_cast<bool>(asset); }

private:
    void Load(std::initializer_list<std::string_view> names) {
        for (const std::string_view name : names)
            if (!asset && !name.empty()) asset = Assets::Find<T>(std::string(name));
        if (asset) return;
        Log::Error("No usable data/" + std::string(*(names.end() - 1)) + ".json: going on with defaults");
        defaults = std::make_unique<T>();
        asset = defaults.get();
        if constexpr (requires { defaults->UpdateData(); }) defaults->UpdateData();
    }

    std::unique_ptr<T> defaults;
    Ref<T> asset;
};
