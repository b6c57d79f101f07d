/*
 * Sets a dot on each end of a partly filled ring in every late frame, following the ring's fill,
 * size and colour.
 */
#include "ui/widgets/RoundRingEnds.h"

#include "ui/tools/UITools.h"

#include <cmath>
#include <numbers>

DESCRIBED(RoundRingEnds)

void RoundRingEnds::OnLateFrame(float) {
    const UISprite* ring = Get<UISprite>();
    if (!ring || !start || !end) return;
    const float width = static_cast<float>(ring->Width()), line = thickness * width;
    const bool isOpen = ring->FillAmount() > 0.002f && ring->FillAmount() < 1;
    const auto place = [&](Widget& dot, float part) {
        const float angle = 2 * std::numbers::pi_v<float> * part, radius = (width - line) / 2;
        UITools::SetActive(&dot, isOpen);
        UITools::SetPosition(&dot, {std::sin(angle) * radius, std::cos(angle) * radius, 0});
        dot.SetSize(static_cast<int>(std::lround(line)), static_cast<int>(std::lround(line)));
        dot.SetColor(ring->GetColor().WithAlpha(1));
    };
    place(*start, 0);
    place(*end, ring->FillAmount());
}
