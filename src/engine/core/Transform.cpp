/*
 * Works out world poses from local position, rotation and scale, and only when asked. Changed
 * marks a pose and those below it stale; World rebuilds a stale one from its parent's, going up as
 * far as needed. The world setters convert into the parent's space and go through the local
 * setters, so a real change ends in Changed.
 */
#include "engine/core/Transform.h"

#include "engine/core/SceneObject.h"

namespace {

// Compared exactly: the smallest change counts, while setting an equal value leaves poses and
// version alone.
bool Same(Vector3 a, Vector3 b) { return a.x == b.x && a.y == b.y && a.z == b.z; }
bool Same(Quaternion a, Quaternion b) { return a.x == b.x && a.y == b.y && a.z == b.z && a.w == b.w; }

Vector3 Apply(const Transform::Pose& pose, Vector3 v) { return pose.x * v.x + pose.y * v.y + pose.z * v.z; }

// Solves pose * v = way for v; an axis scaled to nothing gives 0.
Vector3 Solve(const Transform::Pose& pose, Vector3 way) {
    // Cramer's rule, which also holds for skewed axes. With x axis (2,0,0) and the others of
    // length 1, yz is (1,0,0) and volume 2, so a way of (6,0,0) gives 6 / 2 = 3. One flat axis
    // makes the volume 0, and then all three parts of the result are 0.
    const Vector3 yz = Cross(pose.y, pose.z), zx = Cross(pose.z, pose.x), xy = Cross(pose.x, pose.y);
    const float volume = Dot(pose.x, yz);
    if (volume == 0) return {};
    return Vector3{Dot(way, yz), Dot(way, zx), Dot(way, xy)} / volume;
}

} // namespace

void Transform::SetLocalPosition(Vector3 position) {
    if (Same(localPosition, position)) return;
    localPosition = position;
    Changed();
}

void Transform::SetLocalRotation(Quaternion rotation) {
    if (Same(localRotation, rotation)) return;
    localRotation = rotation;
    Changed();
}

void Transform::SetLocalScale(Vector3 scale) {
    if (Same(localScale, scale)) return;
    localScale = scale;
    Changed();
}

void Transform::SetPosition(Vector3 position) {
    const SceneObject* parent = object.Parent();
    SetLocalPosition(parent ? parent->transform.PointToLocal(position) : position);
}

void Transform::SetRotation(Quaternion rotation) {
    const SceneObject* parent = object.Parent();
    SetLocalRotation(parent ? parent->transform.Rotation().Inverse() * rotation : rotation);
}

void Transform::SetPose(Vector3 position, Quaternion rotation) {
    SetPosition(position);
    SetRotation(rotation);
}

void Transform::LookAt(Vector3 point, Vector3 up) {
    const Vector3 way = point - Position();
    // A point at the object's own position gives no direction, and the rotation stays.
    if (way.Normalized().SqrMagnitude() > 0) SetRotation(Quaternion::LookRotation(way, up));
}

Vector3 Transform::WorldScale() const {
    const Pose& pose = World();
    // Lengths lose the sign: a local scale of -2 under no parent reads as 2.
    return {pose.x.Magnitude(), pose.y.Magnitude(), pose.z.Magnitude()};
}

Vector3 Transform::PointToWorld(Vector3 local) const { return World().origin + Apply(World(), local); }
Vector3 Transform::PointToLocal(Vector3 point) const { return Solve(World(), point - World().origin); }

const Transform::Pose& Transform::World() const {
    if (!stale) return world;
    Pose own;
    // An all-zero rotation, as old records hold it, poses as the identity.
    own.rotation = localRotation.Normalized();
    own.x = own.rotation * Vector3{localScale.x, 0, 0};
    own.y = own.rotation * Vector3{0, localScale.y, 0};
    own.z = own.rotation * Vector3{0, 0, localScale.z};
    own.origin = localPosition;
    if (const SceneObject* parent = object.Parent()) {
        // For an unrotated parent at x 10 with scale 2, a child at local x 3 lands at 10 + 2 * 3 =
        // 16. Rotation is chained apart from the axes, so it stays free of scale.
        const Pose& above = parent->transform.World();
        own.x = Apply(above, own.x);
        own.y = Apply(above, own.y);
        own.z = Apply(above, own.z);
        own.origin = above.origin + Apply(above, own.origin);
        own.rotation = above.rotation * own.rotation;
    }
    world = own;
    stale = false;
    return world;
}

// A stale pose has stale poses below it, since reading one reads all above.
void Transform::Changed() {
    if (stale) return;
    stale = true;
    // Counts once per stale spell: two moves with no read between them raise it by one.
    version++;
    for (const auto& child : object.Children())
        child->transform.Changed();
}
