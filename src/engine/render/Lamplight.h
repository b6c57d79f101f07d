#pragma once

#include "base/Color.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "engine/render/Matrix.h"
#include "engine/render/Texture.h"

#include <array>
#include <memory>
#include <vector>

class Camera;
class LightMap;

// Throws a round shadow onto the bed under the lamps, and is seen in other balls.
class ShadowBall : public Component {
public:
    float radius = 0.0286f;
    Color color; // as others mirror it
    FIELDS(ShadowBall, Component, radius, color)

    ShadowBall();
    ~ShadowBall() override;
    static const std::vector<ShadowBall*>& All();
};

// Throws the shadow of a rod that runs back from where its object stands: the cue's.
class ShadowProjector : public Component {
public:
    float length = 1.45f, tipRadius = 0.0065f, buttRadius = 0.0145f;
    // Half of how much of the rod counts, from the tip; and how high above the bed it may be before its
    // shadow has faded away.
    float orthographicSize = 0.75f, farClipPlane = 0.6f;
    FIELDS(ShadowProjector, Component, length, tipRadius, buttRadius, orthographicSize, farClipPlane)

    ShadowProjector();
    ~ShadowProjector() override;
    static const std::vector<ShadowProjector*>& All();
};

// Three lamps in a row over a flat bed, whose surface lies where this object stands, its length along x. All
// surfaces that the same camera sees are lit by them.
class Lamplight : public Component {
public:
    float lampHeight = 0.95f, lampSpacing = 0.82f;
    Vector2 lampPanel{0.30f, 0.13f};           // half its size
    Color lampColor{1.55f, 1.395f, 1.178f, 1}; // as light: may exceed 1
    Vector2 bedSize{1.32f, 0.685f};            // half the part that takes shadows
    Vector2 playSize{1.27f, 0.635f};           // half the part between the cushions
    Color bedColor{0.071f, 0.307f, 0.214f, 1};
    std::shared_ptr<Texture>
        bedShade; // what cushions and pockets leave of the lamps (rgb) and the room (alpha)
    FIELDS(Lamplight, Component, lampHeight, lampSpacing, lampPanel, lampColor, bedSize, playSize, bedColor,
           bedShade)

    Lamplight();
    ~Lamplight() override;
    static Lamplight* For(const Camera& camera); // none: things are lit as if each stood alone

    // For the renderer, before the first thing is drawn in this light.
    void Prepare();
    static void PrepareStudio();

    Transform::Pose ToLamps(const Transform::Pose& pose) const;

private:
    std::unique_ptr<LightMap> map;
};
