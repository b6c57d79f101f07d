#include "display/messages/StaticRewindAnimation.h"

#include "base/Random.h"
#include "engine/data/Copy.h"
#include "ui/tools/UITools.h"

#include <cmath>

DESCRIBED(StaticRewindAnimation)

namespace {

float DrawFrom(FloatRange range) { return range.Lerp(Chance::Looks().Value()); }

} // namespace

void StaticRewindAnimation::Show() {
    while (line && static_cast<int>(lines.size()) < numLines) {
        lines.push_back({&Copy(*line, line->Owner().Parent())});
        lines.back().line->Owner().SetActive(true);
    }
    for (LineState& state : lines) {
        Draw(state);
        state.ySpeed = DrawFrom(speedRange) * (Chance::Looks().Range(0, 100) < 50 ? 1.0f : -1.0f);
        Vector3 place = state.line->GetTransform().LocalPosition();
        place.y = DrawFrom({-maxY, maxY});
        state.line->GetTransform().SetLocalPosition(place);
    }
    Owner().SetActive(true);
}

void StaticRewindAnimation::Draw(LineState& state) const {
    UITools::SetAlpha(state.line, DrawFrom(alphaRange));
    state.line->SetHeight(std::round(DrawFrom(heightRange)));
}

void StaticRewindAnimation::OnFrame(float seconds) {
    for (LineState& state : lines) {
        Vector3 place = state.line->GetTransform().LocalPosition();
        place.y += state.ySpeed * seconds;
        state.line->GetTransform().SetLocalPosition(place);
        if (std::fabs(place.y) <= maxY || place.y * state.ySpeed < 0) continue;
        state.ySpeed = std::copysign(DrawFrom(speedRange), -place.y);
        Draw(state);
    }
}
