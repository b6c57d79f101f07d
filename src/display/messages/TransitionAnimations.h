#pragma once

#include "engine/animation/Sequence.h"
#include "play/display/TransitionAnimations.h"

class Label;

// Covers the whole screen for a moment, as between play and a replay.
class TransitionAnimations : public Component, public MatchDisplay::TransitionAnimations {
public:
    Ref<Sequence> transition; // three quarters through, nothing may be seen of the table
    Ref<Label> textLabel, text2Label;
    FIELDS(TransitionAnimations, Component, transition, textLabel, text2Label)

    void Show(Completion<> middle, Completion<> onComplete) override;
    void ShowLabel(const std::string& text1, const std::string& text2, Completion<> onComplete) override;
    void Hide() override;

private:
    void OnDisabled() override { Owner().SetActive(false); } // a screen that comes back is not dark
    void Begin(const std::string& text1, const std::string& text2, Completion<> middle,
               Completion<> onComplete);
    Routine DoShow(Completion<> middle, Completion<> onComplete);
};
