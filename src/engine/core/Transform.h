#pragma once

#include "base/Quaternion.h"

#include <vector>

class SceneObject;

// Where an object stands, in its parent's frame and in the world.
class Transform {
public:
    explicit Transform(SceneObject& owner) : object(owner) {}
    Transform(const Transform&) = delete;
    Transform& operator=(const Transform&) = delete;

    Vector3 LocalPosition() const { return localPosition; }
    Quaternion LocalRotation() const { return localRotation; }
    Vector3 LocalScale() const { return localScale; }
    void SetLocalPosition(Vector3 position);
    void SetLocalRotation(Quaternion rotation);
    void SetLocalScale(Vector3 scale);

    Vector3 Position() const { return World().origin; }
    Quaternion Rotation() const { return World().rotation; }
    void SetPosition(Vector3 position);
    void SetRotation(Quaternion rotation);
    void SetPose(Vector3 position, Quaternion rotation);

    // Unit axes in the world.
    Vector3 Right() const { return Rotation() * Axis::right; }
    Vector3 Up() const { return Rotation() * Axis::up; }
    Vector3 Forward() const { return Rotation() * Axis::forward; }
    // What one local unit along each axis measures in the world.
    Vector3 WorldScale() const;

    Vector3 PointToWorld(Vector3 local) const;
    Vector3 PointToLocal(Vector3 world) const;
    Vector3 DirectionToWorld(Vector3 local) const { return Rotation() * local; }
    Vector3 DirectionToLocal(Vector3 world) const { return Rotation().Inverse() * world; }

    void LookAt(Vector3 point, Vector3 up = Axis::up);

    // Grows with every change of the world pose: whoever draws from a copy compares it.
    unsigned Version() const { return version; }

    struct Pose { // three columns and an origin; `rotation` leaves the scale out
        Vector3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;
        Quaternion rotation;
    };
    const Pose& World() const;

private:
    friend class Scene;
    friend class SceneObject;
    void Changed();

    SceneObject& object;
    Vector3 localPosition;
    Quaternion localRotation;
    Vector3 localScale{1, 1, 1};
    mutable Pose world;
    mutable bool stale = false;
    unsigned version = 1;
};
