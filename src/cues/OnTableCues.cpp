#include "cues/OnTableCues.h"

#include "cues/PoolCueConfig.h"
#include "engine/core/Application.h"
#include "engine/core/GameClock.h"
#include "engine/render/BuiltMesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Shapes.h"
#include "engine/text/Casing.h"

#include <algorithm>

DESCRIBED(NewCueCaseLookChanger)
DESCRIBED(OnTableCues)

namespace {

// One half of a case, open at y = 0: leather without, velvet within. Its other side from the hinge is at x =
// 0.11.
std::shared_ptr<Mesh> Half(float depth) {
    constexpr float width = 0.11f, front = 0.04f, back = -1.5f, wall = 0.008f;
    const float low = std::min(0.0f, depth), high = std::max(0.0f, depth);
    const float cover = depth < 0 ? depth + wall : depth - wall;
    auto mesh = std::make_shared<Mesh>();
    Shapes::AddBox(*mesh, {0, std::min(depth, cover), back}, {width, std::max(depth, cover), front});
    Shapes::AddBox(*mesh, {0, low, back}, {wall, high, front});
    Shapes::AddBox(*mesh, {width - wall, low, back}, {width, high, front});
    Shapes::AddBox(*mesh, {0, low, front - wall}, {width, high, front});
    Shapes::AddBox(*mesh, {0, low, back}, {width, high, back + wall});
    Shapes::NextSlot(*mesh);
    const float lining = cover + (depth < 0 ? 0.002f : -0.002f);
    Shapes::AddBox(*mesh, {wall, std::min(cover, lining), back + wall},
                   {width - wall, std::max(cover, lining), front - wall});
    return mesh;
}

const BuiltMesh caseBottom("CueCaseBottom", [] { return Half(-0.032f); });
const BuiltMesh caseLid("CueCaseLid", [] { return Half(0.022f); });

} // namespace

void NewCueCaseLookChanger::Apply(const PoolCueDefinition& cue) {
    const auto look = std::ranges::find(cardLook, cue.cardDefinition.type, &CaseLookForCard::cardType);
    if (look != cardLook.end())
        for (const auto& part : leatherParts)
            if (part) part->SetMaterial(look->leather);
    ApplyBrand(cue);
    if (modelCustomization) modelCustomization->SetCue(cue);
}

void NewCueCaseLookChanger::ApplyBrand(const PoolCueDefinition& cue) {
    const PoolCueManufacturer* maker = cue.config().GetManufacturer(cue.manufacturerName);
    const auto brand = std::ranges::find_if(brandMaterials, [maker](const BrandMaterial& each) {
        return maker && Text::Lower(each.brand) == Text::Lower(maker->manufacturerName);
    });
    const bool isKnown = brand != brandMaterials.end();
    for (const auto& part : leatherParts)
        if (part && isKnown) part->SetMaterial(brand->lining, 1);
    for (const auto& sign : brandObjects) {
        if (!sign) continue;
        sign->Owner().SetActive(isKnown);
        if (isKnown)
            sign->GetMaterial()->Set(
                "_MainTex",
                Texture::Load("textures/makers/" + maker->styleNameButton + ".png", {.mipmaps = true}));
    }
}

void NewCueCaseLookChanger::SetDoorOpen(float open) {
    if (!openTransform || !closedTransform || !doorTransfrom) return;
    const Quaternion closed = closedTransform->transform.LocalRotation(),
                     wide = openTransform->transform.LocalRotation();
    doorTransfrom->transform.SetLocalRotation(LerpUnclamped(closed, wide, open));
}

Routine NewCueCaseLookChanger::DoOpenDoorAnim(float duration, Curve curve) {
    for (float time = 0; time < duration; co_await NextFrame{}) {
        time += GameClock::Current().RealDelta();
        SetDoorOpen(curve(Clamp01(time / duration)));
    }
}

void OnTableCues::OnTableCueDescriptor::Show(const PoolCueDefinition& cue) const {
    modelCustomization->SetCue(cue);
    container->SetActive(true);
}

OnTableCues* OnTableCues::instance() { return Application::Current().scene.Find<OnTableCues>(); }

void OnTableCues::HideAll() {
    for (const auto& cueCase : cueCases) {
        if (!cueCase) continue; // the scene ends
        cueCase->Owner().SetActive(false);
        cueCase->SetDoorOpen(0);
    }
    for (const auto& place : cues)
        if (place.container) place.container->SetActive(false);
}

TransformDisplacer* OnTableCues::Show(const PoolCueDefinition& cue, size_t place, bool isInCase) {
    if (!isInCase) {
        cues[place].Show(cue);
        return cues[place].displacer.Get();
    }
    cueCases[place]->Owner().SetActive(true);
    cueCases[place]->Apply(cue);
    return cueCases[place]->Get<TransformDisplacer>();
}
