#include "ui/guidance/Spotlight.h"

#include "engine/widgets/Widget.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>
#include <string>

DESCRIBED(Spotlight)

void Spotlight::Show(Widget& lit) {
    target = &lit;
    Owner().SetActive(true);
    Follow();
}

void Spotlight::Hide() {
    target = {};
    Owner().SetActive(false);
}

void Spotlight::Follow() {
    if (!target || !target->IsActive()) return Hide();
    const Box::Corners corners = target->WorldCorners();
    const Transform& space = GetTransform();
    const Vector3 low = space.PointToLocal(corners[0]), high = space.PointToLocal(corners[2]);
    const auto side = [this](float from, float to) {
        return static_cast<int>(std::lround(std::abs(to - from) + 2 * margin));
    };
    const int width = side(low.x, high.x), height = side(low.y, high.y);
    hole->SetSize(width, height);
    // On whole units, or a thin line would show between it and the dark around it.
    const auto middle = [](float from, float to, int size) {
        const float half = static_cast<float>(size) / 2;
        return std::round((from + to) / 2 - half) + half;
    };
    hole->GetTransform().SetLocalPosition({middle(low.x, high.x, width), middle(low.y, high.y, height), 0});

    // As round as what it rings: of the interface's shapes all that are lower than 90 have half their height.
    std::string shape;
    const int least = std::min(width, height);
    for (const int round : {108, 116, 140})
        if (least >= round && least < round + 8) shape = "-round-" + std::to_string(round);
    UITools::ChangeSprite(hole, "spotlight" + shape);
    UITools::ChangeSprite(ring, "spotlight-ring" + shape);
}
