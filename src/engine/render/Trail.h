#pragma once

#include "engine/data/Fields.h"
#include "engine/render/Drawable.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

#include <vector>

// A band that follows its object and fades, in game time.
class Trail : public Drawable {
public:
    bool isEmitting = true;
    float lifetime = 0.5f; // of each point
    float width = 0.02f, endWidth = 0;
    float step = 0.01f; // between points
    Color color, endColor{1, 1, 1, 0};
    std::shared_ptr<Material> material;
    FIELDS(Trail, Component, isEmitting, lifetime, width, endWidth, step, color, endColor, material)

    void Clear() { points.clear(); }
    void Collect(const Camera& camera, std::vector<DrawCall>& calls) override;

protected:
    void OnCreated() override { points.reserve(64); }
    void OnDisabled() override { Clear(); }
    void OnLateFrame(float seconds) override;
    int StepOrder() const override { return 100; } // once everything stands where it will be seen

private:
    struct Point {
        Vector3 place;
        float age;
    };
    std::vector<Point> points; // the oldest first
    Mesh mesh;
};
