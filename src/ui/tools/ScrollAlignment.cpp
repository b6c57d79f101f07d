// The part of UITools that brings the elements of scrolling lists into view.

#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/SpringMover.h"
#include "ui/tools/UITools.h"

#include <cmath>

namespace {

using Place = UITools::ScrollPlace;

Vector3 PointOf(const Box::Corners& corners, Place place) {
    switch (place) {
    case Place::Center:
        return (corners[0] + corners[2]) * 0.5f;
    case Place::TopLeft:
        return corners[1];
    case Place::TopRight:
        return corners[2];
    case Place::BottomLeft:
        break;
    }
    return corners[0];
}

// Where the content has to be so that its point stands as far from the window's point as the padding says.
Vector3 PositionFor(const ScrollView& view, Vector3 target, Place place, Vector2 padding) {
    const Panel& panel = view.GetPanel();
    const Vector3 way = panel.GetTransform().PointToLocal(target) -
                        panel.GetTransform().PointToLocal(PointOf(panel.WorldCorners(), place));
    const Vector3 offset{view.CanMoveHorizontally() ? way.x - padding.x : 0,
                         view.CanMoveVertically() ? way.y - padding.y : 0, 0};
    return panel.GetTransform().LocalPosition() - offset;
}

void MoveTo(ScrollView& view, Vector3 position, float strength, bool immediately) {
    view.Stop();
    if (immediately)
        view.GetTransform().SetLocalPosition(position);
    else
        SpringMover::Begin(view.Owner(), position, strength);
}

constexpr float usualStrength = 8;

} // namespace

void UITools::AlignOnScroll(const Ref<Widget>& target, const Ref<ScrollView>& mScrollView, ScrollPlace place,
                            Vector2 padding, float springStrength, bool alignImediate) {
    if (!target || !mScrollView) return;
    const Vector3 point = PointOf(target->WorldCorners(), place);
    MoveTo(*mScrollView, PositionFor(*mScrollView, point, place, padding), springStrength, alignImediate);
}

void UITools::CenterOnScroll(const Ref<SceneObject>& target, const Ref<ScrollView>& mScrollView,
                             float springStrength, bool alignImediate) {
    if (!target || !mScrollView) return;
    MoveTo(*mScrollView, PositionFor(*mScrollView, target->transform.Position(), Place::Center, {}),
           springStrength, alignImediate);
}

void UITools::CenterWidgetOnScroll(const Ref<Widget>& target, const Ref<ScrollView>& mScrollView,
                                   float springStrength) {
    AlignOnScroll(target, mScrollView, Place::Center, {}, springStrength, false);
}

void UITools::AlignToLeftOnScroll(const Ref<Widget>& target, const Ref<ScrollView>& mScrollView,
                                  float padding, bool alignImediate) {
    AlignOnScroll(target, mScrollView, Place::BottomLeft, {padding, padding}, usualStrength, alignImediate);
}

void UITools::AlignToTopOnScroll(const Ref<Widget>& target, const Ref<ScrollView>& mScrollView, float padding,
                                 float springStrength) {
    AlignOnScroll(target, mScrollView, Place::TopLeft, {0, padding}, springStrength, false);
}

Routine UITools::DoRepeat(std::function<void()> step, int repeats) {
    for (int i = 0; i < repeats; i++) {
        step();
        co_await NextFrame{};
    }
}

Routine UITools::DoShowTop(Ref<SceneObject> firstRow, Ref<ScrollView> mScrollView) {
    constexpr int frames = 10;
    return DoRepeat(
        [=] {
            if (!firstRow || !mScrollView || mScrollView->IsDragged()) return;
            CenterOnScroll(firstRow, mScrollView, 0, true);
            mScrollView->ReturnInside(true);
        },
        frames);
}

Routine UITools::DoCenterOnScroll(Ref<SceneObject> target, Ref<ScrollView> mScrollView, int repeats) {
    return DoRepeat([=] { CenterOnScroll(target, mScrollView, usualStrength, false); }, repeats);
}

Routine UITools::DoAlignToTopOnScroll(Ref<Widget> target, Ref<ScrollView> mScrollView, float padding,
                                      int repeats) {
    return DoRepeat([=] { AlignToTopOnScroll(target, mScrollView, padding, usualStrength); }, repeats);
}

Routine UITools::DoAlignToLeftOnScroll(Ref<Widget> target, Ref<ScrollView> mScrollView, float padding,
                                       int repeats) {
    return DoRepeat([=] { AlignToLeftOnScroll(target, mScrollView, padding, false); }, repeats);
}
