#pragma once

#include "career/PlayerCareerStages.h"

// The ground of the career's land: flat where the stages lie, with hills on both sides. Each group of stages
// has its own cloth on it.
class TownGround : public Component {
public:
    FIELDS(TownGround, Component)
    void Init(const PlayerCareerStages& stages);

private:
    const PlayerCareerStages* shown = nullptr;
};
