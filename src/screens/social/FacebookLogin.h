#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// The way to friends of a social network. Only phones have its log-in; elsewhere the player hears so.
class FacebookLogin : public Component {
public:
    FIELDS(FacebookLogin, Component)
    void ListOperations(OperationList& list) override;
    void OnClickToLogin();
};
