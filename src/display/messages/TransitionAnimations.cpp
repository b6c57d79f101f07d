#include "display/messages/TransitionAnimations.h"

#include "ui/tools/UITools.h"

DESCRIBED(TransitionAnimations)

void TransitionAnimations::Begin(const std::string& text1, const std::string& text2, Completion<> middle,
                                 Completion<> onComplete) {
    UITools::ChangeText(textLabel, text1);
    UITools::ChangeText(text2Label, text2);
    Owner().SetActive(true);
    StopRoutines();
    if (IsActive() && transition) {
        Start(DoShow(std::move(middle), std::move(onComplete)));
    } else { // the screen is hidden, but play goes on
        Hide();
        middle();
        onComplete();
    }
}

void TransitionAnimations::Show(Completion<> middle, Completion<> onComplete) {
    Begin({}, {}, std::move(middle), std::move(onComplete));
}

void TransitionAnimations::ShowLabel(const std::string& text1, const std::string& text2,
                                     Completion<> onComplete) {
    Begin(text1, text2, {}, std::move(onComplete));
}

Routine TransitionAnimations::DoShow(Completion<> middle, Completion<> onComplete) {
    transition->Play();
    const float covered = 0.75f * transition->Duration();
    while (transition->IsPlaying() && transition->RunningTime() < covered)
        co_await NextFrame{};
    middle();
    if (!IsActive()) co_return; // it has hidden the transition
    while (transition->IsPlaying())
        co_await NextFrame{};
    Owner().SetActive(false);
    onComplete();
}

void TransitionAnimations::Hide() {
    StopRoutines();
    Owner().SetActive(false);
}
