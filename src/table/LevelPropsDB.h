#pragma once

#include "engine/core/SceneObject.h"
#include "foundation/core/AssetSingleton.h"

#include <string>
#include <vector>

// The things that content can put up by name.
class LevelPropsDB : public AssetSingleton<LevelPropsDB> {
public:
    // In the land of the career.
    struct CityProp {
        std::string itemName;
        Ref<SceneObject> itemTemplate;
        FIELDS(CityProp, NoBase, itemName, itemTemplate)
    };
    std::vector<CityProp> cityProps;
    FIELDS(LevelPropsDB, DataAsset, cityProps)

    const CityProp* GetCityProp(const std::string& name) const; // none when there is none
};
