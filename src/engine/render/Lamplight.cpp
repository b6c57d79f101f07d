/*
 * Collects the lamps, balls and cues around one bed and has a LightMap drawn from them. Casters
 * and lights enter lists of their own when constructed and leave them when destroyed. For picks
 * the light of a camera, and Prepare turns the casters into the bed's local space. ToLamps brings
 * the pose of a drawn thing into that same space, so that it meets the shadows in the right place.
 * PrepareStudio draws a map with no casters.
 */
#include "engine/render/Lamplight.h"

#include "engine/core/SceneObject.h"
#include "engine/render/Camera.h"
#include "engine/render/LightMap.h"

DESCRIBED(ShadowBall)
DESCRIBED(ShadowProjector)
DESCRIBED(Lamplight)

namespace {

std::vector<ShadowBall*> balls;
std::vector<ShadowProjector*> projectors;
std::vector<Lamplight*> lamplights;

Vector4 With(Vector3 v, float w) { return {v.x, v.y, v.z, w}; }

// Colours are given as displayed; light adds up in linear ones.
Vector4 ToLight(Color c) { return {c.r * c.r, c.g * c.g, c.b * c.b, 1}; }

// Pictures of balls in the interface are none that stand on a table.
bool Counts(const Component& caster) { return caster.IsActive() && caster.Owner().layer != Layers::ui; }

LampBlock LampsAlone(const Lamplight& light) {
    LampBlock block{};
    // The middle lamp hangs over the bed's centre: with a spacing of 0.82 they are at -0.82, 0 and
    // 0.82 along x.
    for (size_t i = 0; i < block.lamps.size(); i++)
        block.lamps[i] = {(static_cast<float>(i) - 1) * light.lampSpacing, light.lampHeight, 0, 0};
    block.lampPanel = {light.lampPanel.x, light.lampPanel.y, 0, 0};
    // Not passed through ToLight, unlike the bed's colour, since it is given as light already.
    block.lampColor = {light.lampColor.r, light.lampColor.g, light.lampColor.b, 0};
    block.bedSize = {light.bedSize.x, light.bedSize.y, light.playSize.x, light.playSize.y};
    block.bedColor = ToLight(light.bedColor);
    return block;
}

} // namespace

ShadowBall::ShadowBall() { balls.push_back(this); }
ShadowBall::~ShadowBall() { std::erase(balls, this); }
const std::vector<ShadowBall*>& ShadowBall::All() { return balls; }

ShadowProjector::ShadowProjector() { projectors.push_back(this); }
ShadowProjector::~ShadowProjector() { std::erase(projectors, this); }
const std::vector<ShadowProjector*>& ShadowProjector::All() { return projectors; }

Lamplight::Lamplight() { lamplights.push_back(this); }
// Stands here, not in the header, because destroying the unique_ptr needs the complete LightMap.
Lamplight::~Lamplight() { std::erase(lamplights, this); }

// If several lights match, the one constructed first wins.
Lamplight* Lamplight::For(const Camera& camera) {
    for (Lamplight* light : lamplights)
        if (light->IsActive() && camera.view.layers.Has(light->Owner().layer)) return light;
    return nullptr;
}

void Lamplight::Prepare() {
    const Transform& bed = GetTransform();
    LampBlock block = LampsAlone(*this);
    size_t count = 0;
    for (const ShadowBall* ball : balls) {
        // Inactive balls and those of the interface use up no place. Once the block is full, the
        // balls constructed later are left out.
        if (count == LampBlock::mostBalls || !Counts(*ball)) continue;
        // The limits below are relative to the bed's centre: with the default size, 1.98 along x,
        // 1.37 along z and 1 up or down.
        const Vector3 at = bed.PointToLocal(ball->GetTransform().Position());
        // Another table's.
        if (std::fabs(at.x) > bedSize.x * 1.5f || std::fabs(at.z) > bedSize.y * 2 || std::fabs(at.y) > 1)
            continue;
        block.balls[count] = With(at, ball->radius);
        block.ballColors[count++] = ToLight(ball->color);
    }
    block.ballCount.x = static_cast<float>(count);

    std::vector<ShadowRod> rods;
    for (const ShadowProjector* cue : projectors) {
        if (!Counts(*cue)) continue;
        // The defaults give min(1.45, 1.5), so the whole rod counts. A smaller orthographicSize
        // cuts it short, and the radius at the cut is then interpolated below.
        const float part = std::min(cue->length, 2 * cue->orthographicSize);
        const Transform& at = cue->GetTransform();
        const Vector3 tip = bed.PointToLocal(at.Position());
        const Vector3 end = bed.PointToLocal(at.Position() - at.Forward() * part);
        const float endRadius = Lerp(cue->tipRadius, cue->buttRadius, part / cue->length);
        // The shadow keeps full strength up to two thirds of farClipPlane. With 0.6, a tip at 0.4
        // gives 1, at 0.5 gives 0.5, and from 0.6 on the rod is dropped.
        const float strength = Clamp01(3 * (1 - tip.y / cue->farClipPlane));
        if (strength > 0) rods.push_back({With(tip, cue->tipRadius), With(end, endRadius), strength});
    }
    if (!map) map = std::make_unique<LightMap>();
    map->Draw(block, rods, bedShade);
}

void Lamplight::PrepareStudio() {
    static LightMap map;
    // Built only once. The temporary light registers itself like others, but is gone from the list
    // before the block is returned. Its huge bed keeps the edges far away.
    static const LampBlock block = [] {
        Lamplight plain;
        plain.bedSize = plain.playSize = {1000, 1000};
        plain.bedColor = {0.36f, 0.33f, 0.30f, 1};
        return LampsAlone(plain);
    }();
    map.Draw(block, {}, nullptr);
}

// Axes turn as directions, which ignore where the bed stands; only the origin is converted as a
// point.
Transform::Pose Lamplight::ToLamps(const Transform::Pose& pose) const {
    const Transform& bed = GetTransform();
    return {bed.DirectionToLocal(pose.x),
            bed.DirectionToLocal(pose.y),
            bed.DirectionToLocal(pose.z),
            bed.PointToLocal(pose.origin),
            {}};
}
