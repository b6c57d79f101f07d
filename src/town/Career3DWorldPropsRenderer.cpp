/*
 * Sets up the career's props and shows each one only while its ground rectangle overlaps the
 * camera's. Init empties the list of shown props and clears the pools, then takes one object per
 * definition from the pool of its name. The object is placed, tinted and measured once, and
 * ApplyBounds only compares the stored rectangles afterwards. A prop moved after Init would still
 * be tested at its old place.
 */
#include "town/Career3DWorldPropsRenderer.h"

#include "base/Log.h"
#include "engine/render/MeshRenderer.h"
#include "table/LevelPropsDB.h"

#include <algorithm>
#include <cmath>

DESCRIBED(CityPropController)
DESCRIBED(Career3DWorldPropsRenderer)

void CityPropController::Init(const PlayerCareerStages::PropDefinition& prop) {
    Transform& place = GetTransform();
    place.SetLocalPosition(prop.position);
    place.SetLocalRotation(prop.rotation);
    place.SetLocalScale(prop.scale);
    SetColor(prop.color);
    // The transform must be set by now, because the parts are measured in world space. The
    // rectangle starts inside out, so the first part sets both ends; y stays 0, as only x and z
    // are measured.
    bounds = {{INFINITY, 0, INFINITY}, {-INFINITY, 0, -INFINITY}};
    for (const MeshRenderer* part : Owner().GetAllBelow<MeshRenderer>()) {
        const Bounds around = part->WorldBounds();
        bounds.min = {std::min(bounds.min.x, around.min.x), 0, std::min(bounds.min.z, around.min.z)};
        bounds.max = {std::max(bounds.max.x, around.max.x), 0, std::max(bounds.max.z, around.max.z)};
    }
}

// What was never tinted shares its material.
void CityPropController::SetColor(Color color) {
    // An object used again may still carry an earlier tint, so once tinted it is written even for
    // the default colour.
    if (!isTinted && color == Color()) return;
    isTinted = true;
    for (MeshRenderer* part : Owner().GetAllBelow<MeshRenderer>())
        if (Material* own = part->GetMaterial()) own->Set("_Color", color);
}

void CityPropController::ApplyBounds(const AABBBounds& cameraBounds) {
    Owner().SetActive(cameraBounds.Overlaps(bounds));
}

// Pools are made on first use. Each sits behind a unique_ptr, so the returned pointer stays good
// when `pools` grows.
Career3DWorldPropsRenderer::PropPool* Career3DWorldPropsRenderer::GetPropPool(const std::string& propName) {
    const auto known = std::ranges::find(pools, propName, [](const auto& pool) { return pool->propName; });
    if (known != pools.end()) return known->get();
    const LevelPropsDB::CityProp* prop = LevelPropsDB::instance()->GetCityProp(propName);
    if (!prop || !prop->itemTemplate) {
        Log::Error("There is no prop " + propName);
        return nullptr;
    }
    PropPool& pool = *pools.emplace_back(std::make_unique<PropPool>());
    pool.propName = propName;
    pool.objects.Init(&Owner(), prop->itemTemplate.Get());
    return &pool;
}

void Career3DWorldPropsRenderer::Init(const std::vector<PlayerCareerStages::PropDefinition>& props) {
    shown.clear();
    for (const auto& pool : pools)
        pool->objects.ClearPool(true);
    // A definition whose prop is unknown, or whose pool yields no object, is skipped and the rest
    // still appear.
    for (const auto& prop : props)
        if (PropPool* pool = GetPropPool(prop.propName))
            if (auto* object = pool->objects.NextElement<CityPropController>()) {
                object->Init(prop);
                shown.push_back(object);
            }
}

void Career3DWorldPropsRenderer::ApplyBounds(const AABBBounds& cameraBounds) {
    for (const auto& prop : shown)
        prop->ApplyBounds(cameraBounds);
}
