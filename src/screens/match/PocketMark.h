#pragma once

#include "engine/widgets/Pointer.h"
#include "players/OverPocketNomination.h"

class OverPocketNominationManager;
class Widget;

// The mark over a pocket on the screen: a ring that can be tapped, or the pin of the choice. One outside the
// view rests at its edge.
class PocketMark : public OverPocketNomination, public PointerListener {
public:
    Ref<OverPocketNominationManager> manager;
    Ref<SceneObject> option, selection;
    Vector2 margin{120, 140}; // from the edges of the screen, clear of boards and controls
    FIELDS(PocketMark, OverPocketNomination, manager, option, selection, margin)

    void SetToOption(bool isInteractive) override;
    void SetToSelection() override;
    void Show(Vector3 worldPosition, Camera* camera, const std::string&, const std::string&, bool isSelection,
              bool isInteractive) override;
    void Hide() override;
    void OnClick() override;

private:
    void OnLateFrame(float seconds) override { Place(); }
    int LateStepOrder() const override { return 200; } // after the cameras
    void Place();

    Ref<Camera> mainCamera;
};
