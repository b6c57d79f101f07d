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
    hole->GetTransform().SetLocalPosition((low + high) / 2);

    // As round as what it rings: of the interface's shapes all that are lower than 90 have half their height.
    std::string shape;
    const int least = std::min(width, height);
    for (const int round : {108, 116, 140})
        if (least >= round && least < round + 8) shape = "-round-" + std::to_string(round);
    UITools::ChangeSprite(hole, "spotlight" + shape);
    UITools::ChangeSprite(ring, "spotlight-ring" + shape);
}
