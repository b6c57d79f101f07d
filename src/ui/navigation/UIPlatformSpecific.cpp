/*
 * Compares the running platform and, if asked to, the configured social provider with the
 * component's settings, and switches its object on or off.
 */
#include "ui/navigation/UIPlatformSpecific.h"

#include "engine/platform/Device.h"

#include <algorithm>

DESCRIBED(UIPlatformSpecific)

void UIPlatformSpecific::ApplyVisibilityCondition() {
    const std::string running = Device::Current().Platform();
    const bool isHere = (running == platform || std::ranges::count(platforms, running) > 0) &&
                        (!socialProviderSpecific || socialProvider == ConfigBase::instance()->socialProvider);
    // With everythingExcept a match gives true != true, so the object is hidden.
    Owner().SetActive(isHere != everythingExcept);
}
