#include "foundation/switches/TestObjectActivator.h"

#include "foundation/switches/KoruAB.h"

DESCRIBED(TestObjectActivator)

void TestObjectActivator::OnEnabled() {
    const bool isOn = KoruAB::GetBool(propertyName, defaultValue);
    for (const auto& object : objectsToEnable)
        if (object) object->SetActive(isOn);
}
