#pragma once

#include "base/Vector.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class Camera;

// The mark over one pocket while a pocket is called. This one only knows where it stands; the display's shows
// itself, and is tapped.
class OverPocketNomination : public Component {
public:
    FIELDS(OverPocketNomination, Component)

    int pocketIndex = 0; // on the table
    Vector3 trackedWorldPosition;
    Vector3 systemScreenOffset;

    virtual void SetToOption(bool isInteractive) {}
    virtual void SetToSelection() {}
    virtual void Show(Vector3 worldPosition, Camera*, const std::string& interactiveStyleName,
                      const std::string& nonInteractiveStyleName, bool isSelection, bool isInteractive) {
        trackedWorldPosition = worldPosition;
    }
    virtual void Hide() {}
};
