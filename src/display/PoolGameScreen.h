#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <memory>
#include <vector>

class OverPocketNominationManager;
class PoolGameParams;
class PoolStarter;
class Widget;

// The interface that is on screen while a match is played. Being shown starts the match, being left ends it.
class PoolGameScreen : public Component {
public:
    std::shared_ptr<PoolGameParams> gameParams; // of the match that the next showing starts
    void Show(std::shared_ptr<PoolGameParams> params);
    static void Open(std::shared_ptr<PoolGameParams> params); // the game's own
    // A stage that a player has made. Switches show it from above, or let the kind of the cue say how much of
    // the aim is seen.
    static void OpenMadeStage(std::shared_ptr<PoolGameParams> params);

    PoolStarter* starter() const;

    std::vector<Ref<SceneObject>> controlSetups; // what one aims with; the match says which
    Ref<Widget> header;                          // what the boards along the upper edge cover
    Ref<OverPocketNominationManager> overPocketNominationManager;
    Ref<SceneObject> centerAim; // the mark for those who see no aim line
    FIELDS(PoolGameScreen, Component, controlSetups, header, overPocketNominationManager, centerAim)

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void ConnectComponents();
    std::shared_ptr<void> withoutSync;
};
