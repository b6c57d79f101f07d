#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// The board of a broadcast: it is shown or hidden as a whole.
class PoolTVScoreboard : public Component {
public:
    FIELDS(PoolTVScoreboard, Component)

    void SetActive(bool active) { Owner().SetActive(active); }
};
