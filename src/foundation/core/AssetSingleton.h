#pragma once

#include "engine/core/PerGame.h"
#include "foundation/core/LoadedAsset.h"

// A service that is a file of content, assets/data/T.json, read when first asked for. Without a usable file
// it has its defaults.
//     class RulesConfig : public AssetSingleton<RulesConfig> {
// with FIELDS(RulesConfig, DataAsset, ...) inside and DESCRIBED(RulesConfig) in its .cpp.
template<class T> class AssetSingleton : public DataAsset {
public:
    static T* instance() {
        if (!loaded->IsLoaded()) Log::Info(std::string("Loading singleton from ") + T::classInfo.name);
        return loaded->Get({T::classInfo.name});
    }

    // Once, when all fields are read: builds look-up tables. Inside it instance() already answers.
    virtual void UpdateData() {}

private:
    void OnLoaded() override { UpdateData(); }

    static inline PerGame<LoadedAsset<T>> loaded;
};
