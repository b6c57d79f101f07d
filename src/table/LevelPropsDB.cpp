/*
 * Finds props by name and works out the ground outline of one. Both lookups scan from the front
 * and give the first match, or null without one; the pointer leads into the list itself, so it
 * lasts only until the list changes.
 */
#include "table/LevelPropsDB.h"

#include "base/MathEx.h"
#include "base/Quaternion.h"

#include <algorithm>
#include <cmath>

DESCRIBED(LevelPropsDB)

const LevelPropsDB::CityProp* LevelPropsDB::GetCityProp(const std::string& name) const {
    const auto found = std::ranges::find(cityProps, name, &CityProp::itemName);
    return found == cityProps.end() ? nullptr : &*found;
}

const LevelPropsDB::ItemDescription* LevelPropsDB::GetItem(const std::string& name) const {
    const auto found = std::ranges::find(props, name, &ItemDescription::name);
    return found != props.end() ? &*found : nullptr;
}

// A rectangle with round corners; a circle is one that has nothing else.
std::vector<Vector2> LevelPropsDB::ItemDescription::Outline(Vector3 rotation, Vector3 scale) const {
    constexpr int steps = 4; // of a corner
    const float radius = isRound() ? extents.x : std::min(extents.x, extents.y) * 0.5f;
    // Compared exactly, so an item neither turned nor scaled skips the quaternion and its
    // rounding.
    const bool isAsMade = rotation == Vector3{} && scale == Vector3{1, 1, 1}; // to the last bit
    const Quaternion turn = Quaternion::Euler(rotation);
    std::vector<Vector2> points;
    for (int corner = 0; corner < 4; corner++)
        for (int i = 0; i < (isRound() ? steps : steps + 1); i++) {
            // A circle leaves out each corner's fifth point, at the full quarter, because the next
            // corner starts there: 16 points instead of 20.
            const float angle = (static_cast<float>(corner) + static_cast<float>(i) / steps) * MathEx::pi / 2;
            const Vector2 out{std::cos(angle), std::sin(angle)};
            const Vector2 middle{(corner == 0 || corner == 3 ? 1.0f : -1.0f) * (extents.x - radius),
                                 (corner < 2 ? 1.0f : -1.0f) * (extents.y - radius)};
            const Vector2 own = middle + out * radius;
            // Absolute scales keep the points' order round the shape; a single negative one would
            // reverse it.
            const Vector3 placed = turn * Vector3{own.x * std::abs(scale.x), 0, own.y * std::abs(scale.z)};
            points.push_back(isAsMade ? own : Vector2{placed.x, placed.z});
        }
    return points;
}
