#include "match/TableProps.h"

#include "engine/animation/Animator.h"
#include "engine/render/Lamplight.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Shapes.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/stages/PoolChallenges.h"
#include "table/LevelPropsDB.h"
#include "table/TableConfig.h"
#include "table/sound/SoundingBody.h"
#include "table/world/KoruPWorld.h"

#include <cmath>

namespace {

using Item = LevelPropsDB::ItemDescription;

std::shared_ptr<Mesh> MeshOf(const std::vector<Vector2>& outline, float height) {
    constexpr float bevel = 0.004f;
    const Vector2 profile[] = {{-bevel, height}, {0, height - bevel}, {0, 0}};
    std::vector<Shapes::Station> path;
    std::vector<Vector2> top;
    for (size_t i = 0; i <= outline.size(); i++) {
        const Vector2 place = outline[i % outline.size()], next = outline[(i + 1) % outline.size()],
                      before = outline[(i + outline.size() - 1) % outline.size()];
        const Vector2 along = (next - before).Normalized();
        path.push_back({place, {along.y, -along.x}});
        if (i < outline.size()) top.push_back(place - path.back().out * bevel);
    }
    auto mesh = std::make_shared<Mesh>();
    Shapes::AddSweep(*mesh, profile, path);
    Shapes::AddPlate(*mesh, top, height);
    return mesh;
}

std::shared_ptr<KoruPhysics::Shape> ShapeOf(const std::vector<Vector2>& outline) {
    auto chain = std::make_shared<KoruPhysics::CompositeLineShape>();
    for (size_t i = 0; i < outline.size(); i++) {
        const Vector2 a = outline[i], b = outline[(i + 1) % outline.size()];
        chain->lines.emplace_back(Vector3{a.x, 0, a.y}, Vector3{b.x, 0, b.y});
    }
    return chain;
}

// Of a post as of a ball, of a plank as of a rod, each a little wider so that something of it is seen.
void AddShadow(SceneObject& object, const Item& item, const LevelItemDescription& prop) {
    constexpr float wider = 0.006f;
    SceneObject& caster = object.AddChild("Shadow");
    const Vector2 half{item.extents.x * std::abs(prop.scale.x), item.extents.y * std::abs(prop.scale.z)};
    if (item.isRound()) {
        caster.transform.SetLocalPosition({0, half.x, 0});
        caster.Add<ShadowBall>().radius = half.x + wider;
        return;
    }
    const Vector3 way = Quaternion::Euler(prop.rotation) * (half.x > half.y ? Axis::right : Axis::forward);
    const float length = std::max(half.x, half.y);
    caster.transform.SetLocalPosition(length * way + Axis::up * (item.height * std::abs(prop.scale.y) / 2));
    caster.transform.LookAt(caster.transform.Position() + way);
    auto& rod = caster.Add<ShadowProjector>();
    rod.length = 2 * length;
    rod.tipRadius = rod.buttRadius = std::min(half.x, half.y) + wider;
}

} // namespace

void PlaceProps(PoolMatch& match, KoruPWorld& world) {
    const auto& challenge = match.starter->gameParams->internalChallenge;
    if (!challenge) return;
    const TableConfig& table = *match.starter->selectedTableConfig;
    for (const LevelItemDescription& prop : challenge->props) {
        const Item* item = LevelPropsDB::instance()->GetItem(prop.name);
        if (!item) continue;
        SceneObject& object = match.Owner().AddChild(prop.name);
        object.tag = PoolGameType::CushionsTag;
        object.transform.SetPosition({prop.position.x, table.ballY() - table.ballRadius(), prop.position.z});
        auto& renderer = object.AddChild("Model").Add<MeshRenderer>();
        const std::vector<Vector2> outline = item->Outline(prop.rotation, prop.scale);
        renderer.mesh = MeshOf(outline, item->height * std::abs(prop.scale.y));
        renderer.materials = {Material::Load(item->material)};
        AddShadow(object, *item, prop);
        KoruPhysics::PhysicsBody& body = world.AddStaticBody(ShapeOf(outline), object);
        *body.physicsDefinitions = *world.defaultBodyDefinitions;
        auto& sounding = object.Add<SoundingBody>();
        sounding.soundsLike = item->soundsLike;
        body.userData = &sounding;
        if (item->animation) object.Add<Animator>().controller = item->animation;
    }
}
