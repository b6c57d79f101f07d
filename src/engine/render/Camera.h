#pragma once

#include "base/Color.h"
#include "base/Ray.h"
#include "base/Rect.h"
#include "engine/core/Component.h"
#include "engine/core/Transform.h"
#include "engine/data/Fields.h"
#include "engine/render/Layers.h"
#include "engine/render/Matrix.h"

#include <memory>

class RenderTexture;

// A view into the scene, from where its object stands along its forward axis. All active ones are drawn in
// every frame, in their order. Screen points are pixels of the picture that it draws into, from the bottom
// left, with the depth along the view in metres as z.
class Camera : public Component {
public:
    // What makes up the view; copy it to keep and restore a camera.
    struct View {
        float fieldOfView = 60; // vertical, in degrees
        bool isOrthographic = false;
        float orthographicSize = 5; // half the height that it sees
        float nearPlane = 0.05f, farPlane = 100;
        float aspect = 0;          // width by height; 0 takes that of the picture
        Rect viewport{0, 0, 1, 1}; // part of the picture, in fractions
        LayerMask layers = Layers::world;
        int order = 0; // later ones draw over earlier ones
        enum class Clear { Color, Depth, Nothing };
        friend ENUM_NAMES(Clear, Color, Depth, Nothing) Clear clear = Clear::Color;
        Color background{0, 0, 0, 1};
        float grayscale = 0; // how far things in lamplight lose their colour
        FIELDS(View, NoBase, fieldOfView, isOrthographic, orthographicSize, nearPlane, farPlane, aspect,
               viewport, layers, order, clear, background, grayscale)
    };
    View view;
    std::shared_ptr<RenderTexture> target; // none: the screen

    FIELDS(Camera, Component, view)

    Camera();
    ~Camera() override;
    // The active one with the lowest order among those that draw perspective onto the screen; it listens,
    // too.
    static Camera* Main();
    static const std::vector<Camera*>& All(); // by age

    float Aspect() const;
    Rect PixelRect() const; // the viewport in pixels

    // A point behind the camera keeps its raw x and y and has a negative depth.
    Vector3 WorldToScreen(Vector3 point) const;
    Vector3 WorldToViewport(Vector3 point) const; // 0 to 1 over the viewport
    Vector3 ScreenToWorld(Vector3 pointAndDepth) const;
    Vector3 ViewportToWorld(Vector3 pointAndDepth) const;
    Vector3 ScreenToViewport(Vector3 point) const;
    Vector3 ViewportToScreen(Vector3 point) const;
    Ray ScreenToRay(Vector2 point) const; // from the near plane on

    Matrix ViewProjection() const; // from the world to OpenGL's clip space
};
