#include "engine/TestGame.h"
#include "foundation/core/Bezier.h"
#include "foundation/core/SplinePath.h"
#include "foundation/core/SplineVector3.h"

#include <gtest/gtest.h>

namespace {

SplinePath::SplineControlTransform Key(float time, Vector3 pos, Vector3 handle) {
    const SplinePath::SplineControlPoint point{pos, -handle, handle, -1 / 3.0f, 1 / 3.0f};
    return {point, {{0, 0, 9}}, time};
}

TEST(Splines, BezierStaysBetweenItsEnds) {
    EXPECT_FLOAT_EQ(Bezier::Lerp(0.0f, 1.0f, 2.0f, 3.0f, 0.5f), 1.5f);
    EXPECT_FLOAT_EQ(Bezier::Lerp(0.0f, 1.0f, 2.0f, 3.0f, -1), 0);
    EXPECT_FLOAT_EQ(Bezier::Lerp(0.0f, 1.0f, 2.0f, 3.0f, 2), 3);
}

TEST(Splines, PathMovesEvenlyAlongAStraightLine) {
    SplinePath path;
    EXPECT_EQ(path.TransformForTime(1).pos, Vector3{});
    path.controls = {Key(1, {0, 0, 0}, {1, 0, 0}), Key(2, {3, 0, 0}, {1, 0, 0}),
                     Key(4, {9, 0, 0}, {2, 0, 0})};
    for (const auto& [time, x] : {std::pair{0.0f, 0.0f}, {1.25f, 0.75f}, {1.5f, 1.5f}, {2, 3}, {9, 9}})
        EXPECT_NEAR(path.TransformForTime(time).pos.x, x, 1e-5f) << time;
    EXPECT_EQ(path.TransformForTime(9).posVelocity, (Vector3{6, 0, 0}));

    TestGame game;
    Transform& camera = game.GetScene().Make("Camera").transform;
    path.SetTransformForTime(&camera, 1);
    EXPECT_EQ(camera.Forward(), Axis::forward);

    path.controls.resize(1);
    EXPECT_EQ(path.TransformForTime(7).pos, Vector3{});
}

TEST(Splines, HandlesFollowEachOther) {
    SplinePath::SplineControlPoint point{{}, {0, 0, -2}, {1, 0, 0}};
    point.EnforceFromC1();
    EXPECT_EQ(point.c2, (Vector3{1, 0, 0}));
    point.mode = SplinePath::ControlPointMode::Aligned;
    point.EnforceFromC1();
    EXPECT_EQ(point.c2, (Vector3{0, 0, 1}));
    point.mode = SplinePath::ControlPointMode::Mirrored;
    point.EnforceFromC1();
    EXPECT_EQ(point.c2, (Vector3{0, 0, 2}));
}

TEST(Splines, TrackPassesThroughItsPoints) {
    SplineVector3 track;
    for (const bool constant : {false, true}) {
        track.Clear();
        track.isDeltaTimeBetweenAllSplinePointsConstant = constant;
        for (const float time : {1.0f, 2.0f, 3.0f})
            track.Add({time * time, 0, 0}, time);
        EXPECT_EQ(track.pointsCount(), 3);
        EXPECT_EQ(track.ValueAtTime(2), (Vector3{4, 0, 0}));
        EXPECT_EQ(track.ValueAtTime(0), (Vector3{1, 0, 0}));
        EXPECT_EQ(track.ValueAtTime(8), (Vector3{9, 0, 0}));
        EXPECT_FLOAT_EQ(track.ValueAtTime(2.5f).x, 6.6875f);
    }
}

} // namespace
