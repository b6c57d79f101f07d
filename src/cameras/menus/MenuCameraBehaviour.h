#pragma once

#include "base/Quaternion.h"
#include "base/Range.h"
#include "engine/core/Curve.h"
#include "engine/core/Ref.h"
#include "table/MenuCamera.h"

#include <memory>

class MenuCameraController;

// One place to look at the table from while nobody plays. An entry of the content stays as it was read: each
// controller has its clone.
class MenuCameraBehaviour {
public:
    virtual ~MenuCameraBehaviour() = default;
    virtual std::shared_ptr<MenuCameraBehaviour> Clone() const = 0;

    MenuCameraPosition posName = MenuCameraPosition::CareerMenu;
    float moveSpeed = 4, rotationSpeed = 4; // parts of the way, a second
    float fov = 50;
    float autoMoveSpeed = 0; // degrees a second that it turns while no finger holds it
    Vector3 OffsetPosition;
    FIELDS(MenuCameraBehaviour, NoBase, posName, moveSpeed, rotationSpeed, fov, autoMoveSpeed, OffsetPosition)

    MenuCameraController* cameraController = nullptr; // that started it last

    virtual void Start(MenuCameraController& startedBy, bool startInstant);
    virtual void Update(); // one frame
    virtual Quaternion DesiredRotation() const { return {}; }
    virtual Vector3 DesiredPosition() const { return {}; }
    // Places any camera, as the controller has turned the view.
    void UpdateCameraTransform(Camera& camera, MenuCameraController& controller);

private:
    void Place(Camera& camera) const;
};

class StaticMenuCamera : public MenuCameraBehaviour {
public:
    Vector3 position, lookAtPosition, positionOffset;
    FIELDS(StaticMenuCamera, MenuCameraBehaviour, position, lookAtPosition, positionOffset)

    std::shared_ptr<MenuCameraBehaviour> Clone() const override {
        return std::make_shared<StaticMenuCamera>(*this);
    }
    Quaternion DesiredRotation() const override {
        return Quaternion::LookRotation(lookAtPosition - position);
    }
    Vector3 DesiredPosition() const override { return position + OffsetPosition + positionOffset; }
};

// Glides to and fro.
class MovingShotMenuCamera : public MenuCameraBehaviour {
public:
    Vector3 position, lookAtPosition, positionOffset1, positionOffset2;
    float duration = 1; // of one way
    FIELDS(MovingShotMenuCamera, MenuCameraBehaviour, position, lookAtPosition, positionOffset1,
           positionOffset2, duration)

    std::shared_ptr<MenuCameraBehaviour> Clone() const override {
        return std::make_shared<MovingShotMenuCamera>(*this);
    }
    void Update() override;
    Quaternion DesiredRotation() const override {
        return Quaternion::LookRotation(lookAtPosition - position);
    }
    Vector3 DesiredPosition() const override;

private:
    float time = 0;
};

// Circles the table; a finger turns and raises it.
class RotatingMenuCamera : public MenuCameraBehaviour {
public:
    Vector3 centre, positionOffset;
    float distanceFromCentre = 0, initialAngleDeg = 0, height = 0;
    FloatRange heightRange, distanceRange; // added when lowest and when raised
    float angleOffset = 0;                 // degrees that it looks aside
    FIELDS(RotatingMenuCamera, MenuCameraBehaviour, centre, positionOffset, distanceFromCentre,
           initialAngleDeg, height, heightRange, distanceRange, angleOffset)

    std::shared_ptr<MenuCameraBehaviour> Clone() const override {
        return std::make_shared<RotatingMenuCamera>(*this);
    }
    Quaternion DesiredRotation() const override;
    Vector3 DesiredPosition() const override;

private:
    Quaternion Heading() const;
    Vector3 Base() const;
};

// Sweeps once around a part of the table.
class RotatingIntroMenuCamera : public MenuCameraBehaviour {
public:
    Vector3 centre;
    float distanceFromCentre = 0, height = 0, duration = 0;
    FloatRange angleRange;
    Curve timeCurve;
    FIELDS(RotatingIntroMenuCamera, MenuCameraBehaviour, centre, distanceFromCentre, height, duration,
           angleRange, timeCurve)

    std::shared_ptr<MenuCameraBehaviour> Clone() const override {
        return std::make_shared<RotatingIntroMenuCamera>(*this);
    }
    void Start(MenuCameraController& startedBy, bool startInstant) override;
    void Update() override;
    Quaternion DesiredRotation() const override {
        return Quaternion::LookRotation(centre - DesiredPosition());
    }
    Vector3 DesiredPosition() const override;

private:
    float time = 0;
};
