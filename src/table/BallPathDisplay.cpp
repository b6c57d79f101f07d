/*
 * Lays sprites between pairs of points as straight lines. Clear moves the used lines into a pool,
 * from which AddLine takes them back before it copies the template, so a path that is redrawn
 * often needs no new objects once the pool is large enough.
 */
#include "table/BallPathDisplay.h"

#include "base/Vector3Ex.h"
#include "engine/data/Copy.h"
#include "ui/widgets/UISprite.h"

#include <cmath>

DESCRIBED(BallPathDisplay)

void BallPathDisplay::Clear() {
    linesPool.insert(linesPool.end(), lines.begin(), lines.end());
    lines.clear();
    for (const Ref<UISprite>& line : linesPool)
        line->Owner().SetActive(false);
}

UISprite& BallPathDisplay::GetNewLine() {
    if (linesPool.empty()) return Copy(*lineTemplate, parent.Get());
    UISprite& line = *linesPool.back();
    linesPool.pop_back();
    return line;
}

void BallPathDisplay::AddLine(Vector3 start, Vector3 end) {
    UISprite& line = GetNewLine();
    lines.push_back(&line);
    line.Owner().SetActive(true);
    PointLine(line, start, end);
}

void BallPathDisplay::PointLine(UISprite& line, Vector3 worldStart, Vector3 worldEnd) {
    const float height = line.GetTransform().Position().y;
    worldStart.y = worldEnd.y = height;
    line.GetTransform().SetPosition(worldStart);
    const Transform& panel = line.Owner().Parent()->transform;
    // The sprite's height is its length, in whole units of the parent panel, hence both points go
    // through the panel's transform.
    line.SetHeight(static_cast<int>(
        std::lround(Distance(panel.PointToLocal(worldStart), panel.PointToLocal(worldEnd)))));
    const Vector3 way = (worldEnd - worldStart).Normalized();
    // AngleBetween has no sign, so x decides the side: a way along +x gives 90 degrees and becomes
    // -90.
    const float angle = AngleBetween(Axis::forward, way);
    line.GetTransform().SetLocalRotation(Quaternion::AngleAxis(way.x > 0 ? -angle : angle, Axis::forward));
}

void BallPathDisplay::Hide() { Owner().SetActive(false); }
void BallPathDisplay::Show() { Owner().SetActive(true); }
