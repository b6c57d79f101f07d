#pragma once

#include "engine/animation/AnimatorController.h"
#include "engine/core/SceneObject.h"
#include "foundation/core/AssetSingleton.h"
#include "play/display/SnookerSounds.h"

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
    // On the table of a challenge. Balls bounce off it.
    struct ItemDescription {
        std::string name;   // the key in challenges, for ever
        std::string sprite; // seen from above
        std::string material;
        Vector2 extents; // half its size along the table and across
        float height = 0.05f;
        using HitObject = MatchDisplay::SnookerSounds::HitObject;
        HitObject soundsLike = HitObject::Lip; // what is hard and of wood
        Ref<AnimatorController> animation;     // its state "hit" moves "Model" when a ball touches it
        FIELDS(ItemDescription, NoBase, name, sprite, material, extents, height, soundsLike, animation)

        bool isRound() const { return extents.x == extents.y; }
        // Round its middle, along the table and across; as somebody has turned and scaled it.
        std::vector<Vector2> Outline(Vector3 rotation = {}, Vector3 scale = {1, 1, 1}) const;
    };
    std::vector<CityProp> cityProps;
    std::vector<ItemDescription> props;
    FIELDS(LevelPropsDB, DataAsset, cityProps, props)

    const CityProp* GetCityProp(const std::string& name) const; // none when there is none
    const ItemDescription* GetItem(const std::string& name) const;
};
