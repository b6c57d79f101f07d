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
