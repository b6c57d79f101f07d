#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "engine/data/OperationCall.h"
#include "engine/widgets/Pointer.h"

#include <functional>
#include <vector>

// Small components that hand the touches of their object on.

// A tap calls what content has bound.
class KoruTapButton : public Component, public PointerListener {
public:
    std::vector<OperationCall> onClick;
    void OnClick() override;
    FIELDS(KoruTapButton, Component, onClick)
};

// A tap calls whoever has shown the button. Hidden, it forgets him.
class DelegateButton : public Component, public PointerListener {
public:
    std::function<void()> onClick;
    void OnClick() override;
    FIELDS(DelegateButton, Component)

private:
    void OnDisabled() override { onClick = nullptr; }
};

class UIDragView : public Component, public PointerListener {
public:
    void Init(std::function<void(bool pressed)> press, std::function<void(Vector2 delta)> drag); // in pixels
    void OnPress(bool pressed) override;
    void OnDrag(Vector2 delta) override;
    FIELDS(UIDragView, Component)

private:
    std::function<void(bool)> onPress;
    std::function<void(Vector2)> onDrag;
};

class OnPressState : public Component, public PointerListener {
public:
    bool isPressed = false;
    void OnPress(bool pressed) override { isPressed = pressed; }
    FIELDS(OnPressState, Component)

private:
    void OnDisabled() override { isPressed = false; } // it hears no release
};
