#pragma once

#include "ui/navigation/UITabButton.h"

// Two views of the opponent's turn, side by side; the chosen one is lit.
class ViewCameraButton : public Component {
public:
    Ref<UITabButton> atTheCue, fromAbove;
    FIELDS(ViewCameraButton, Component, atTheCue, fromAbove)

    void Show(bool isAtTheCue, std::function<void()> onChange);

private:
    void OnDisabled() override { Owner().SetActive(false); } // the next match begins without it
};
