/*
 * Combines UI animations: several at once, one after another, a plain wait, and a jump to a place.
 * Each calls OnEnd when it is through. The parallel group hears of its elements' ends through
 * their onEnd, while the serial one asks isPlaying once a frame. The serial group and the delay
 * run as routines, so their Play begins with Stop, which ends an earlier run.
 */
#include "ui/animation/AnimationGroups.h"

#include <algorithm>

DESCRIBED(UIParalelAnimation)
DESCRIBED(UISerialAnimation)
DESCRIBED(UIDelayAnimation)
DESCRIBED(UISetAnimation)

void UIParalelAnimation::CreateFromChildren() {
    elements.clear();
    for (const auto& child : Owner().Children())
        if (auto* element = child->Get<UIAnimationElement>()) elements.emplace_back(element);
}

bool UIParalelAnimation::isPlaying() const {
    return std::ranges::any_of(elements, [](const auto& element) { return element && element->isPlaying(); });
}

// Elements that take no time end while others have not begun: the group's own end comes once, after all.
void UIParalelAnimation::Play() {
    UIAnimationElement::Play();
    isStarting = true;
    // Goes over a copy, because what an element sets off in Play may change `elements`.
    for (const Ref<UIAnimationElement>& element : std::vector(elements)) {
        if (!element) continue;
        // Replaces whatever onEnd the element had. `self` is checked because the element may end
        // after the group is gone.
        element->onEnd = [self = Ref(this)] {
            if (self) self->OnElementEnded();
        };
        element->Play();
    }
    isStarting = false;
    // Ends the group here if it is empty or all its elements finished during the loop.
    OnElementEnded();
}

void UIParalelAnimation::OnElementEnded() {
    // The base's isPlaying is the group's own state and the other asks the elements. Both are
    // needed, or a late element could end a stopped group.
    if (!isStarting && UIAnimationElement::isPlaying() && !isPlaying()) OnEnd();
}

void UIParalelAnimation::Stop() {
    // The group stops first, so elements that report an end while being stopped don't end it.
    UIAnimationElement::Stop();
    for (const auto& element : elements)
        if (element) element->Stop();
}

void UIParalelAnimation::SetToEndState() {
    for (const auto& element : elements)
        if (element) element->SetToEndState();
}

void UIParalelAnimation::SetToInitState() {
    for (const auto& element : elements)
        if (element) element->SetToInitState();
}

void UIParalelAnimation::SetTransformToChange(SceneObject* target) {
    for (const auto& element : elements)
        if (element) element->SetTransformToChange(target);
}

void UISerialAnimation::Play() {
    Stop();
    UIAnimationElement::Play();
    Run(DoSerial());
}

void UISerialAnimation::Stop() {
    EndRun();
    UIAnimationElement::Stop();
}

Routine UISerialAnimation::DoSerial() {
    for (size_t i = 0; i < elements.size(); i++) {
        // The copy keeps hold of the same element if the list changes during the wait. One that
        // ends at once costs no frame.
        const Ref<UIAnimationElement> element = elements[i];
        if (element) element->Play();
        while (element && element->isPlaying())
            co_await NextFrame{};
    }
    OnEnd();
}

void UIDelayAnimation::Play() {
    Stop();
    UIAnimationElement::Play();
    Run(DoWait());
}

void UIDelayAnimation::Stop() {
    EndRun();
    UIAnimationElement::Stop();
}

Routine UIDelayAnimation::DoWait() {
    co_await Seconds{duration};
    OnEnd();
}

void UISetAnimation::Play() {
    UIAnimationElement::Play();
    SceneObject& target = transformToChange ? *transformToChange : Owner();
    target.transform.SetLocalPosition(position);
    OnEnd();
}
