#pragma once

#include "play/display/FoulMessageWidget.h"
#include "ui/animation/AnimationGroups.h"

class Label;

// What was wrong with a player's shot, and what the other one gets for it.
class FoulMessageWidget : public Component, public MatchDisplay::FoulMessageWidget {
public:
    Ref<UIParalelAnimation> introAnimation, idleAnimation; // each may be missing
    bool useIdleDelay = false;                             // without an idle animation: waits
    float delayTime = 1;                                   // seconds
    Ref<UIParalelAnimation> outroAniamtion;
    Ref<Label> foulLabel, descriptionLabel;
    Ref<SceneObject> container; // shown while the message plays

    FIELDS(FoulMessageWidget, Component, introAnimation, idleAnimation, useIdleDelay, delayTime,
           outroAniamtion, foulLabel, descriptionLabel, container)

    void SetFoulLabel(const std::string& text) override;
    void SetDescriptionLabel(const std::string& text) override;
    void Play() override;
    void Hide() override;

private:
    void OnDisabled() override { Hide(); }
    Routine PlayAnimations();
};
