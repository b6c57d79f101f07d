#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/data/Fields.h"

// In the scene that runs the game: from its start on, worn cues are repaired in their time, and cues that
// arrive or are upgraded are told.
class CueManagersCaller : public Component {
public:
    FIELDS(CueManagersCaller, Component)

protected:
    void OnStarted() override;

private:
    Subscription otherCatalogue;
};
