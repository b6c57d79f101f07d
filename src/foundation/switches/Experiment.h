#pragma once

#include "base/EnumNames.h"
#include "engine/data/Fields.h"

#include <string>
#include <string_view>
#include <vector>

// What an experiment is made of. Content describes them; Optimize applies them to the player.
namespace KoruOptimize {

enum class NamedPropertyDataType { Int, String, Bool, Float };
ENUM_NAMES(NamedPropertyDataType, Int, String, Bool, Float)

// A value by name. Whoever reads it chooses the kind; the data type only tells which one the authors filled.
struct NamedProperty {
    std::string name;
    NamedPropertyDataType dataType = NamedPropertyDataType::Int;
    int intVal = 0;
    bool boolVal = false;
    std::string strVal;
    float floatVal = 0;
    FIELDS(NamedProperty, NoBase, name, dataType, intVal, boolVal, strVal, floatVal)
};

// One group of players and what is different for them.
struct Variation {
    std::string name;
    std::vector<NamedProperty> properties;
    FIELDS(Variation, NoBase, name, properties)

    const NamedProperty* GetProperty(std::string_view name) const; // of equal names the last; may be none
};

struct BucketRange {
    int min = 0, max = 100; // max is the first one outside
    FIELDS(BucketRange, NoBase, min, max)

    int count() const { return max - min; }
    bool IsAcceptable(int bucket) const { return min <= bucket && bucket < max; }
};

struct Experiment {
    std::string name;
    std::string guid; // ties it to what is stored of the player
    BucketRange bucketRange;
    std::string customDimensionToMark; // the attribute that tells analytics the player's group
    bool onlyNewUsers = false, acceptsNewUsers = true;
    bool useLocalBucket = false; // draws a bucket of its own
    bool isArchived = false;
    std::string description;
    std::vector<Variation> variations;
    FIELDS(Experiment, NoBase, name, guid, bucketRange, customDimensionToMark, onlyNewUsers, acceptsNewUsers,
           useLocalBucket, isArchived, description, variations)

    // The variations share the range evenly; the last one takes the rest.
    const Variation* GetActiveVariation(int bucket) const;
};

struct ExperimentsDefinition {
    Variation defaultProperties{"Default_Properties"};
    std::vector<Experiment> experiments;
    FIELDS(ExperimentsDefinition, NoBase, defaultProperties, experiments)
};

} // namespace KoruOptimize
