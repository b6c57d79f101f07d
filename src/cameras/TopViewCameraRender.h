#pragma once

#include "base/Rect.h"
#include "cameras/aiming/TopViewSnookerCamera.h"
#include "engine/core/Component.h"

class RenderTexture;
class UITexture;
class Widget;

// A small picture of the table from above, on the screen of somebody who looks at it from elsewhere. Its
// camera is the display's top camera.
class TopViewCameraRender : public Component {
public:
    Ref<UITexture> uiTexture;
    Ref<Widget> container; // frames the picture; takes its proportions
    Ref<Widget> covered;   // fades as the picture comes
    float detail = 1;      // of its pixels for one of the screen's
    FIELDS(TopViewCameraRender, Component, uiTexture, container, covered, detail)

    std::shared_ptr<RenderTexture> activeRenderTexture;
    Ref<Camera> cameraToUse;
    Rect rect; // the part of the screen whose proportions the picture has, in fractions

    void Show(PoolPlayerBase& player); // may come in every frame
    void SetAlphaScale(float alpha, Vector3 scale);
    void Hide();
    void RenderToTexture(); // fits the picture to the screen
    void DestroyActiveRenderTexture();

protected:
    void OnFrame(float) override { RenderToTexture(); }
    void OnDisabled() override;

private:
    void SetCameraActive(bool active);

    TopViewSnookerCamera view; // a copy: the entry of the content may be showing the table itself
};
