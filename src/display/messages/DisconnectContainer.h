/*
 * Shows the wait for a lost connection in two sizes, one at a time, depending on the seconds left.
 */
#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "play/display/DisconnectContainer.h"

#include <string>

class Label;

// A small line while there is hope, and large words for the last seconds.
class DisconnectContainer : public Component, public MatchDisplay::DisconnectContainer {
public:
    Ref<SceneObject> mainDialog, bottomContainer;
    Ref<Label> mainLabel, subLabel, bottomLabel;
    FIELDS(DisconnectContainer, Component, mainDialog, bottomContainer, mainLabel, subLabel, bottomLabel)

    void ShowForLocalDisconnected(float waitingTime) override;
    void ShowForRemoteDisconnected(float waitingTime) override;
    // Nothing here counts down by itself: the caller has to pass the seconds left as they change.
    void SetTimeRemaining(float seconds) override;
    void Hide() override;

private:
    void Show(std::string title, const std::string& prefix, float seconds);

    std::string timeRemainingPrefix;
    // Seconds left at which mainDialog takes over from bottomContainer.
    float minTimeToShowMainDialog = 0;
};
