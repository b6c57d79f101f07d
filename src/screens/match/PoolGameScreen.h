#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <memory>

class OverPocketNominationManager;
class PoolGameParams;
class PoolStarter;

// The interface that is on screen while a match is played. Being shown starts the match, being left ends it.
class PoolGameScreen : public Component {
public:
    std::shared_ptr<PoolGameParams> gameParams; // of the match that the next showing starts
    void Show(std::shared_ptr<PoolGameParams> params);

    PoolStarter* starter() const;

    Ref<OverPocketNominationManager> overPocketNominationManager;
    FIELDS(PoolGameScreen, Component, overPocketNominationManager)

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void ConnectComponents();
};
