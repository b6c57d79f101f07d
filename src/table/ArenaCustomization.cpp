/*
 * Switches the hall between looks by writing materials, visibility, lamps and fog straight into
 * the scene. Nothing is undone when a look is left: apart from baseVisibilities, which SetLook
 * applies each time, whatever the new look doesn't name stays as it was.
 */
#include "table/ArenaCustomization.h"

#include "base/Log.h"
#include "engine/render/Fog.h"
#include "engine/render/MeshRenderer.h"

#include <algorithm>

DESCRIBED(ArenaCustomization)

void ArenaCustomization::LookObjectDefinition::Apply() const {
    auto* renderer = transform ? transform->Get<MeshRenderer>() : nullptr;
    if (!renderer || !material || renderer->MaterialCount() == 0) return;
    // The check for zero materials above keeps the clamp's upper bound from falling below its
    // lower one. Slot 5 of a renderer with 3 materials becomes slot 2.
    renderer->SetMaterial(material, std::clamp(materialIndex, 0, renderer->MaterialCount() - 1));
}

void ArenaCustomization::VisibilityDefinition::Apply() const {
    if (transform) transform->SetActive(active);
}

void ArenaCustomization::LightDefinition::Apply() const {
    if (!lamps) return;
    lamps->lampColor = lampColor;
    lamps->bedColor = bedColor;
    lamps->lampSpacing = lampSpacing;
    lamps->lampPanel = lampPanel;
}

void ArenaCustomization::LookDefinition::Apply() const {
    for (const auto& object : objects)
        object.Apply();
    for (const auto& shown : visibility)
        shown.Apply();
    for (const auto& light : lights)
        light.Apply();
    if (changeFog) Fog::Current().color = fogColor;
}

const ArenaCustomization::LookDefinition* ArenaCustomization::GetLook(int index) const {
    if (looks.empty()) return nullptr;
    return &looks[static_cast<size_t>(std::clamp(index, 0, static_cast<int>(looks.size()) - 1))];
}

int ArenaCustomization::GetLookIndex(const std::string& name) const {
    const auto found = std::ranges::find(looks, name, &LookDefinition::name);
    return found == looks.end() ? -1 : static_cast<int>(found - looks.begin());
}

void ArenaCustomization::ChangeLook(int index) {
    // lookIndex starts at 0, so ChangeLook(0) does nothing in a fresh hall; SetLook(0) does apply
    // the look.
    if (index == lookIndex) return Log::Info("Look already the same");
    SetLook(index);
}

void ArenaCustomization::SetLook(int index) {
    lookIndex = index;
    const LookDefinition* look = GetLook(index);
    if (!look) return;
    // The base goes first so that the look's own visibility wins where both name an object.
    for (const auto& shown : baseVisibilities)
        shown.Apply();
    look->Apply();
}
