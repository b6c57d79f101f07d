#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <cstdint>
#include <string>

class Label;

// How many cups a player has. New ones count down first, then the sum counts up.
class CupsDisplay : public Component {
public:
    Ref<Label> mainLabel, addLabel;
    FIELDS(CupsDisplay, Component, mainLabel, addLabel)

    void Init(int64_t count); // ends a count that runs
    void ShowAddLabel(int count);
    void AnimateFromTo(int64_t trophies, int64_t startTrophies, int64_t endTrophies, float delay);

private:
    Routine DoAnimate(int64_t trophies, int64_t startTrophies, int64_t endTrophies, float delay);
};
