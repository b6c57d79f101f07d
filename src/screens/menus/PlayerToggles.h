#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/data/Fields.h"

class UIToggle;

// A switch for one thing in the player's record. What is chosen counts at once.
class PlayerToggle : public Component {
public:
    Ref<UIToggle> toggle;
    FIELDS(PlayerToggle, Component, toggle)

protected:
    virtual bool IsOn() const = 0;
    virtual void Choose(bool isOn) = 0;

private:
    void OnEnabled() override;
    void OnDisabled() override { changing = {}; }
    Subscription changing;
};

class LeftHandToggleManager : public PlayerToggle {
public:
    FIELDS(LeftHandToggleManager, PlayerToggle)

private:
    bool IsOn() const override;
    void Choose(bool isOn) override;
};

// Reminders while the game is closed.
class NotificationsToggleManager : public PlayerToggle {
public:
    FIELDS(NotificationsToggleManager, PlayerToggle)

private:
    bool IsOn() const override;
    void Choose(bool isOn) override;
};

// Whether others see the player's picture.
class PublicProfileToggleManager : public PlayerToggle {
public:
    FIELDS(PublicProfileToggleManager, PlayerToggle)

private:
    bool IsOn() const override;
    void Choose(bool isOn) override;
};

// Whether matches are recorded, to be watched afterwards.
class ReplayToggleManager : public PlayerToggle {
public:
    FIELDS(ReplayToggleManager, PlayerToggle)

private:
    bool IsOn() const override;
    void Choose(bool isOn) override;
};
