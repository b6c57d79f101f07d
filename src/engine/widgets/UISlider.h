#pragma once

#include "engine/core/Event.h"
#include "engine/data/Fields.h"
#include "engine/data/OperationCall.h"
#include "engine/widgets/Pointer.h"

class Widget;

// A value from 0 to 1 along the widget on its object, from left to right. The finger takes it along at once.
class UISlider : public Component, public PointerListener {
public:
    float Value() const { return value; }
    void SetValue(float newValue); // tells of a change like a finger does
    Ref<Widget> fill;              // as wide as the value; its pivot is at the left
    Ref<Widget> thumb;
    int steps = 0; // above 1: only so many values, both ends included

    Event<float> changed;
    Event<> dragFinished;
    std::vector<OperationCall> onChange, onDragFinished; // bound by content

    void OnPress(bool pressed) override;
    void OnDrag(Vector2 delta) override;

    FIELDS(UISlider, Component, value, fill, thumb, steps, onChange, onDragFinished)

private:
    void OnStarted() override { Place(); }
    void OnEnabled() override { Place(); }
    void FollowFinger();
    void Place();

    float value = 0;
};
