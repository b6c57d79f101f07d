/*
 * Builds new shapes out of authored ones: a line gets the scale of its object worked into its end
 * points, a sphere is copied, and a composite gathers the lines of the active objects below it
 * into one chain.
 */
#include "table/world/KoruPShape.h"

using KoruPhysics::CompositeLineShape;
using KoruPhysics::LineShape;
using KoruPhysics::Shape;
using KoruPhysics::SphereShape;

DESCRIBED(KoruPLineCollider)
DESCRIBED(KoruPCompositeLineCollider)
DESCRIBED(KoruPSphereCollider)

namespace {

// A point of one object in the frame of another that has no scale.
Vector3 InFrameOf(const Transform& frame, const Transform& transform, Vector3 point) {
    // The way out to the world applies the object's scale, and the way back undoes position and
    // turn alone, so the scale stays in: at scale 2, the point (1, 0, 0) comes back as (2, 0, 0).
    return frame.DirectionToLocal(transform.PointToWorld(point) - frame.Position());
}

void CollectLines(const SceneObject& object, const Transform& frame, std::vector<LineShape>& lines) {
    for (const auto& child : object.Children()) {
        // An inactive object takes everything below it out of the chain as well.
        if (!child->IsActiveSelf()) continue;
        if (const auto* collider = child->Get<KoruPLineCollider>())
            lines.emplace_back(InFrameOf(frame, child->transform, collider->line->point1),
                               InFrameOf(frame, child->transform, collider->line->point2));
        CollectLines(*child, frame, lines);
    }
}

} // namespace

Vector3 KoruPLineCollider::TransformLinePoint(Vector3 linePoint) const {
    return InFrameOf(GetTransform(), GetTransform(), linePoint);
}

std::shared_ptr<Shape> KoruPLineCollider::CreateShapeForEngine() const {
    auto scaled =
        std::make_shared<LineShape>(TransformLinePoint(line->point1), TransformLinePoint(line->point2));
    scaled->usesNormal = line->usesNormal;
    scaled->normal = line->normal;
    return scaled;
}

std::shared_ptr<Shape> KoruPCompositeLineCollider::CreateShapeForEngine() const {
    auto chain = std::make_shared<CompositeLineShape>();
    // The search begins with the children, so a line on the composite's own object is not
    // collected.
    CollectLines(Owner(), GetTransform(), chain->lines);
    return chain;
}

std::shared_ptr<Shape> KoruPSphereCollider::CreateShapeForEngine() const {
    auto copy = std::make_shared<SphereShape>(sphere->radius);
    copy->mass = sphere->mass;
    copy->isTrigger = sphere->isTrigger;
    return copy;
}
