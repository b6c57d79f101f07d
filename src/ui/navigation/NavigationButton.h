#pragma once

#include "engine/widgets/ButtonColors.h"

#include <string>

// A button that leads to another screen, back, or to a link.
class NavigationButton : public ButtonColors {
public:
    enum class NavigationType { PushLayer, PopLayer, PushLayerModal, OpenLink };
    friend ENUM_NAMES(NavigationType, PushLayer, PopLayer, PushLayerModal, OpenLink);
    NavigationType navigationType = NavigationType::PushLayer;
    Ref<SceneObject> pushLayer; // none: the screen of this name, found at the first click
    std::string pushLayerName;
    bool popBeforePush = false;
    std::string urlLink;
    bool dragHighlight = false; // a finger that comes from elsewhere lights it up too

    NavigationButton();
    void UpdateColor(bool shouldBeEnabled, bool immediate);
    void SetEnabled(bool enabled) override;

    void OnClick() override;
    void OnPress(bool pressed) override;
    void OnHover(bool over) override;
    void OnDragOver() override;
    void OnDragOut() override;

    FIELDS(NavigationButton, ButtonColors, navigationType, pushLayer, pushLayerName, popBeforePush, urlLink,
           dragHighlight)
};
