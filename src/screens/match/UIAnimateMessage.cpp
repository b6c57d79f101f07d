/*
 * Plays a sequence with a given text and reports when it is over.
 */
#include "screens/match/UIAnimateMessage.h"

DESCRIBED(UIAnimateMessage)

void UIAnimateMessage::ShowLabel(const std::string& text, Completion<> onComplete) {
    Owner().SetActive(true);
    if (!IsActive() || !labelAnimationIn) return onComplete(); // a hidden sequence cannot play
    labelAnimationIn->variables.GetVariable<KoruVText>("labelText")->value = text;
    // Ends the wait for an earlier text, so that two routines do not drive one sequence.
    StopRoutines();
    Start(DoCinemaAnimation(labelAnimationIn, std::move(onComplete)));
}

Routine UIAnimateMessage::DoCinemaAnimation(Ref<Sequence> animation, Completion<> onComplete) {
    animation->Stop();
    animation->Play();
    // Should the reference become null meanwhile, the wait ends and the completion is still
    // called.
    while (animation && animation->IsPlaying())
        co_await NextFrame{};
    onComplete();
}
