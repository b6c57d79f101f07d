#pragma once

#include "base/Range.h"
#include "foundation/core/AssetSingleton.h"

#include <string>
#include <vector>

namespace KoruPhysics {
class PhysicsBody;
class PhysicsWorld;
} // namespace KoruPhysics

// The feel of one table: how far its cloth lets balls run, how lively its cushions and balls are. Each value
// is a slider of 0 to 1 between two physical ends.
struct TablePhysics {
    struct FloatRangeParam {
        float value = 0;
        FloatRange range;
        FIELDS(FloatRangeParam, NoBase, value, range)

        float realValue() const { return range.Lerp(value); }
    };

    std::string name;
    int resolverVersion = 1;
    // How a rack breaks. With "improved" the power must be 1.5.
    float breakStiffnessPower = 1;
    int totalStepsInForceResolution = 35;
    bool useImprovedMultiBodyResolution = false;
    bool updateAngularVelocityInMultiBodyResolution = false;

    FloatRangeParam clothRoll, clothStickiness; // rolling and sliding friction
    FloatRangeParam railBounciness, railStickiness;
    FloatRangeParam railHeight; // of the nose above a ball's centre, in radii
    bool useDifferentValueForLips = false;
    FloatRangeParam lipBounciness;
    FloatRangeParam lipStickiness; // carried along: lips rub like rails
    FloatRangeParam ballBounciness, ballStickiness;
    float rotationAroundYAxisDragDeceleration = 10;

    FIELDS(TablePhysics, NoBase, name, resolverVersion, breakStiffnessPower, totalStepsInForceResolution,
           useImprovedMultiBodyResolution, updateAngularVelocityInMultiBodyResolution, clothRoll,
           clothStickiness, railBounciness, railStickiness, railHeight, useDifferentValueForLips,
           lipBounciness, lipStickiness, ballBounciness, ballStickiness, rotationAroundYAxisDragDeceleration)

    // To the world and every body that is in it now: cushions, jaws and balls.
    void ApplyToWorld(KoruPhysics::PhysicsWorld& world) const;
    void ApplyToBody(KoruPhysics::PhysicsBody& body) const;
};

// All tables' feels. Matches of the same entry play the same.
class TablePhysicsConfiguration : public AssetSingleton<TablePhysicsConfiguration> {
public:
    using FloatRangeParam = TablePhysics::FloatRangeParam;
    using TableConfiguration = TablePhysics;

    std::vector<TableConfiguration> tableConfigurations;
    FIELDS(TablePhysicsConfiguration, DataAsset, tableConfigurations)

    const TableConfiguration& GetTableConfiguration(int index) const; // the nearest there is
};
