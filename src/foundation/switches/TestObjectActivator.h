#pragma once

#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"

// Shows or hides its objects by a switch, each time it is enabled.
class TestObjectActivator : public Component {
public:
    std::string propertyName;
    bool defaultValue = false;
    std::vector<Ref<SceneObject>> objectsToEnable;
    FIELDS(TestObjectActivator, Component, propertyName, defaultValue, objectsToEnable)

private:
    void OnEnabled() override;
};
