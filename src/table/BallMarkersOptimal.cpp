/*
 * Marks a remembered list of balls with coloured meshes. Marker i belongs to ball i, so a call can
 * add balls in another colour behind the earlier ones, and the marks can be hidden and shown again
 * without passing the list.
 */
#include "table/BallMarkersOptimal.h"

#include "engine/data/Copy.h"
#include "engine/render/MeshRenderer.h"
#include "table/PoolBall.h"

DESCRIBED(BallMarker)
DESCRIBED(BallMarkersOptimal)

void BallMarker::Init(Color color, Vector3 position, float scale) {
    if (Material* material = renderer ? renderer->GetMaterial() : nullptr) material->Set("_Color", color);
    GetTransform().SetPosition(position);
    GetTransform().SetLocalScale({scale, scale, scale});
}

void BallMarkersOptimal::OnCreated() {
    if (markerTemplate) markerTemplate->Owner().SetActive(false);
}

void BallMarkersOptimal::ShowMarkers(const PoolBalls& newBalls, Color color, bool clear) {
    if (clear) balls.clear();
    for (const Ref<PoolBall>& ball : newBalls) {
        balls.push_back(ball);
        if (!markerTemplate) continue;
        if (markers.size() < balls.size())
            markers.push_back(&Copy(*markerTemplate, markerTemplate->Owner().Parent()));
        const Vector3 place = ball->body().currentTransform.position;
        const float height = markerTemplate->GetTransform().Position().y;
        markers[balls.size() - 1]->Init(color, {place.x, height, place.z}, scale);
    }
    SetShown(true);
}

// The marks return to their old places; balls that moved meanwhile are not followed.
void BallMarkersOptimal::ShowMarkers() { SetShown(true); }
void BallMarkersOptimal::HideMarkers() { SetShown(false); }

void BallMarkersOptimal::Hide() {
    balls.clear();
    SetShown(false);
}

void BallMarkersOptimal::SetShown(bool show) {
    // With an empty list this stays false even when showing was asked for.
    shown = show && !balls.empty();
    for (size_t i = 0; i < markers.size(); i++)
        markers[i]->Owner().SetActive(show && i < balls.size());
}
