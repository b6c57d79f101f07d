#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// The button that leads there.
class FacebookLogin : public Component {
public:
    FIELDS(FacebookLogin, Component)
    void ListOperations(OperationList& list) override;
    void OnClickToLogin();

private:
    void OnEnabled() override; // not there where nobody can sign in
};

// The same for whoever has yet to sign in. What makes sense only then takes its place.
class GuestLogin : public Component {
public:
    Ref<SceneObject> button, afterwards;
    FIELDS(GuestLogin, Component, button, afterwards)
    void ListOperations(OperationList& list) override;
    void LogIn();

private:
    void OnEnabled() override { OnFrame(0); }
    void OnFrame(float) override;
};
