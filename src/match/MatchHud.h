#pragma once

#include "cameras/shots/ShotCameraController.h"
#include "engine/data/Fields.h"
#include "play/PoolMatchUI.h"

#include <vector>

class TopViewCameraRender;

// The display of the match scene: its worlds and cameras, and groups of things to hide. The in-match screen
// adds its widgets to the parts.
class MatchHud : public PoolMatchUI {
public:
    Ref<Camera> clearCamera; // wipes the screen when the table is drawn into a picture of its own
    // Hidden between turns; and also before a match.
    std::vector<Ref<SceneObject>> playerItems, items;
    FIELDS(MatchHud, PoolMatchUI, clearCamera, playerItems, items)

    void Init(PoolMatch& match) override;
    void HideAllPlayerItems() override;
    void HideAllItems() override;
    void SetPlayerUIActive(bool active) override;
    void LeaveScreen() override;

    Camera* activeCamera() const override;
    void ShowPerspectiveCamera() override;
    void SetPerspectiveCamera(Vector3 position) override;
    void SetCameraButtonLabelTopView(bool isTopViewNow) override;
    void ShowStaticCamera() override; // until the next turn or strike
    void EndStaticCamera() override { staticCamera.End(); }
    // A part of the screen, in fractions; the table then goes through a picture of that size.
    void SetRectToPerspectiveCamera(Rect rect) override;
    void DestroyActiveRenderTexture();

    void SetCue1(const PoolCueDefinition* definition) override; // the person's
    void SetCue2(const PoolCueDefinition* definition) override; // the other player's

    void SetPowerAndSpinActive(bool active) override;
    void SetPowerActive(bool active) override;
    void SetSpinActive(bool active) override;
    void SetLookSpinActive(bool active) override;
    void ResetLookSpin() override;
    Vector3 lookSpinOffset() const override;
    bool isControllingLookSpin() const override;

    void OnChangeCamera() { onChangeCamera(); }
    void OnToggleStandUp() { onToggleStandUp(); }
    void ListOperations(OperationList& list) override;

protected:
    void OnLateFrame(float) override { staticCamera.Update(); }

private:
    ShotCameraController staticCamera;
    Ref<TopViewCameraRender> pictureFromAbove; // once it was seen
};
