#pragma once

#include "engine/core/Component.h"
#include "foundation/core/ConfigBase.h"

// Shows its object on some platforms only, or everywhere else.
class UIPlatformSpecific : public Component {
public:
    bool everythingExcept = false;
    std::string platform; // as Device::Platform names it
    std::vector<std::string> platforms;
    bool socialProviderSpecific = false;
    ConfigBase::SocialProvider socialProvider = ConfigBase::SocialProvider::GooglePlayServices;

    void ApplyVisibilityCondition();

    FIELDS(UIPlatformSpecific, Component, everythingExcept, platform, platforms, socialProviderSpecific,
           socialProvider)

private:
    void OnCreated() override { ApplyVisibilityCondition(); }
};
