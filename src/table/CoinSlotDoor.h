#pragma once

#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/data/Fields.h"

class Camera;

// A slot for chips, and the one that goes into it.
class CoinSlot : public Component {
public:
    Ref<SceneObject> coin, markerForCoinPosition; // there it lies before it goes in
    float coinInDuration = 0.3f;
    FIELDS(CoinSlot, Component, coin, markerForCoinPosition, coinInDuration)

    Routine DoRunCoinInAnimation();
    void HideAnimations();
};

// The slot in a table's side that takes a chip before a match. It is on whichever long side one comes from.
class CoinSlotDoor : public Component {
public:
    Ref<CoinSlot> slot;
    float cameraTransitionDuration = 1;
    Ref<SceneObject> markerForCameraPosition, markerForCameraPositionNoCoin; // from there one looks at it
    float cameraFieldOfView = 32;
    FIELDS(CoinSlotDoor, Component, slot, cameraTransitionDuration, markerForCameraPosition,
           markerForCameraPositionNoCoin, cameraFieldOfView)

    static CoinSlotDoor* instance(); // of the table that is shown; none where there is no table

    // Takes the camera there, with a chip or without.
    Routine DoAnimateCameraFromCurrentPositionToFaceDoor(Ref<Camera> camera, bool hasCoin);
};
