#pragma once

#include "career/PlayerCareerStages.h"
#include "town/AABBBounds.h"
#include "ui/widgets/UIElementPool.h"

// Something that stands in the land: a house, a tree. It is drawn only where the camera looks.
class CityPropController : public Component {
public:
    FIELDS(CityPropController, Component)

    void Init(const PlayerCareerStages::PropDefinition& prop);
    void ApplyBounds(const AABBBounds& cameraBounds);

private:
    void SetColor(Color color);
    AABBBounds bounds; // of all its parts
    bool isTinted = false;
};

// The houses, trees and all else that the career's content puts up. Objects are made once and used again.
class Career3DWorldPropsRenderer : public Component {
public:
    FIELDS(Career3DWorldPropsRenderer, Component)

    void Init(const std::vector<PlayerCareerStages::PropDefinition>& props);
    void ApplyBounds(const AABBBounds& cameraBounds); // every frame, with what the camera sees of the ground

private:
    struct PropPool {
        std::string propName;
        UIElementPool objects;
    };
    PropPool* GetPropPool(const std::string& propName); // none for what the catalogue doesn't have

    std::vector<std::unique_ptr<PropPool>> pools;
    std::vector<Ref<CityPropController>> shown;
};
