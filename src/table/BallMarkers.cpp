/*
 * Puts one sprite on each ball of a list and lets the sprites pulse. Each show reuses the sprites
 * made before, copies the hidden template only when they run short, and hides the surplus; the
 * frame update then scales and fades those still active, all in one phase.
 */
#include "table/BallMarkers.h"

#include "base/Vector3Ex.h"
#include "engine/data/Copy.h"
#include "table/PoolBall.h"
#include "ui/widgets/UISprite.h"

DESCRIBED(BallMarkers)

void BallMarkers::OnCreated() {
    if (markerTemplate) markerTemplate->Owner().SetActive(false);
}

template<class ColorOf> void BallMarkers::Show(const PoolBalls& balls, bool animated, ColorOf colorOf) {
    animate = animated;
    if (!markerTemplate) return;
    while (markers.size() < balls.size())
        markers.push_back(&Copy(*markerTemplate, markerTemplate->Owner().Parent()));
    const float height = markerTemplate->GetTransform().Position().y;
    for (size_t i = 0; i < markers.size(); i++) {
        UISprite& marker = *markers[i];
        marker.Owner().SetActive(i < balls.size());
        if (i >= balls.size()) continue;
        marker.GetTransform().SetPosition(
            Vector3Ex::OnGround(balls[i]->body().currentTransform.position, height));
        // A pulse may have left another scale, and without animation OnFrame would not set it
        // back.
        marker.GetTransform().SetLocalScale({1, 1, 1});
        const Color color = colorOf(*balls[i]);
        marker.SetColor({color.r, color.g, color.b, marker.GetColor().a});
    }
}

void BallMarkers::ShowMarkers(const PoolBalls& balls, Color color, bool animated) {
    Show(balls, animated, [=](const PoolBall&) { return color; });
}

void BallMarkers::HideMarkers() {
    for (const Ref<UISprite>& marker : markers)
        marker->Owner().SetActive(false);
}

void BallMarkers::OnFrame(float seconds) {
    if (!animate || duration <= 0) return;
    time += seconds;
    // With duration 2 and time 2.5, t is 1.25: Repeat gives 0.25 and PingPong 0.75, so there and
    // back takes two durations.
    const float t = time / duration, a = curve(pingPong ? PingPong(t, 1) : Repeat(t, 1));
    const float scale = LerpUnclamped(startScale, endScale, a);
    for (const Ref<UISprite>& marker : markers) {
        if (!marker->Owner().IsActiveSelf()) continue;
        marker->GetTransform().SetLocalScale({scale, scale, scale});
        marker->SetAlpha(LerpUnclamped(startAlpha, endAlpha, a));
    }
}
