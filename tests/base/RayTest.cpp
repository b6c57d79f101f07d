/*
 * Checks the distance at which rays meet planes, spheres and boxes, and that a box may be
 * endlessly high.
 */
#include "base/Ray.h"

#include <gtest/gtest.h>

TEST(Ray, MeetsPlanesSpheresAndBoxes) {
    const Ray down{{1, 5, 2}, {0, -1, 0}};
    EXPECT_EQ(down.HitPlane({0, 1, 0}, Axis::up), 4.0f);
    EXPECT_FALSE(down.HitPlane({0, 6, 0}, Axis::up)); // behind
    // The ray runs parallel to this plane.
    EXPECT_FALSE(down.HitPlane({0, 1, 0}, Axis::right));

    EXPECT_EQ(down.HitSphere({1, 0, 2}, 1), 4.0f);
    // A ray that starts inside hits at 0.
    EXPECT_EQ(down.HitSphere({1, 4.5f, 2}, 1), 0.0f);
    EXPECT_FALSE(down.HitSphere({1, 9, 2}, 1));
    // Passes 1.1 from the center, just outside the radius of 1.
    EXPECT_FALSE(down.HitSphere({2.1f, 0, 2}, 1));

    EXPECT_EQ(down.HitBox(Bounds::Around({0, 0, 0}, {2, 2, 4})), 4.0f); // along its edge
    EXPECT_FALSE(down.HitBox(Bounds::Around({0, 0, 0}, {1, 2, 4})));
    EXPECT_FALSE(down.HitBox(Bounds::Around({1, 9, 2}, {2, 2, 2})));
}

TEST(Bounds, MayBeWithoutEndUpwards) {
    // Sizes are full widths, so x runs from -1 to 3. Averaging two infinite ends would give NaN,
    // yet the center must stay finite.
    const Bounds table = Bounds::Around({1, 0, 0}, {4, INFINITY, 2});
    EXPECT_EQ(table.Center(), (Vector3{1, 0, 0}));
    EXPECT_TRUE(table.Contains({3, 1000, -1}));
    EXPECT_EQ(table.NearestPoint({9, 7, 0.5f}), (Vector3{3, 7, 0.5f}));
    EXPECT_EQ((Ray{{1, 5, 0}, {0, -1, 0}}.HitBox(table)), 0.0f);
    EXPECT_EQ((Ray{{-3, 5, 0}, {1, 0, 0}}.HitBox(table)), 2.0f);
}
