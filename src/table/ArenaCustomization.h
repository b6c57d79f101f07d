#pragma once

#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"
#include "engine/render/Lamplight.h"
#include "engine/render/Material.h"

#include <memory>
#include <string>
#include <vector>

// Dresses the hall as one of the game's arenas. Everything that a look changes it names itself, so that each
// look can follow any other.
class ArenaCustomization : public Component {
public:
    struct LookObjectDefinition {
        Ref<SceneObject> transform;
        int materialIndex = 0; // the nearest slot there is
        std::shared_ptr<Material> material;
        FIELDS(LookObjectDefinition, NoBase, transform, materialIndex, material)

        void Apply() const;
    };
    struct VisibilityDefinition {
        Ref<SceneObject> transform;
        bool active = true;
        FIELDS(VisibilityDefinition, NoBase, transform, active)

        void Apply() const;
    };
    // The lamps over a table, and the cloth that its balls mirror.
    struct LightDefinition {
        Ref<Lamplight> lamps;
        Color lampColor, bedColor;
        float lampSpacing = 0;
        Vector2 lampPanel;
        FIELDS(LightDefinition, NoBase, lamps, lampColor, bedColor, lampSpacing, lampPanel)

        void Apply() const;
    };
    struct LookDefinition {
        std::string name;
        std::string poolBallsName; // the set of balls that is played with here; the table's own without one
        std::string mainArenaLookName; // of the hall round the table; the one of the same name without one
        std::vector<LookObjectDefinition> objects;
        std::vector<VisibilityDefinition> visibility;
        std::vector<LightDefinition> lights;
        bool changeFog = false;
        Color fogColor;
        FIELDS(LookDefinition, NoBase, name, poolBallsName, mainArenaLookName, objects, visibility, lights,
               changeFog, fogColor)

        void Apply() const;
    };

    std::vector<LookDefinition> looks;
    std::vector<VisibilityDefinition> baseVisibilities; // before every look
    FIELDS(ArenaCustomization, Component, looks, baseVisibilities)

    const LookDefinition* GetLook(int index) const;  // the nearest there is; none without looks
    int GetLookIndex(const std::string& name) const; // -1 when there is none
    int CurrentLook() const { return lookIndex; }
    void ChangeLook(int index); // nothing when it is the look already
    void SetLook(int index);

private:
    int lookIndex = 0; // as the hall is authored
};
