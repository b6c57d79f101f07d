/*
 * Gives animations their life cycle: Play starts a routine, which waits out the delay, shows each
 * part of the duration, then the end, and calls onEnd. Derived classes supply only what is shown.
 * Stop ends the routine without calling onEnd.
 */
#include "ui/animation/UIAnimationElement.h"

#include "engine/core/GameClock.h"
#include "engine/core/Operations.h"
#include "engine/core/Routines.h"
#include "foundation/core/RealTime.h"

DESCRIBED(UIAnimationElement)
DESCRIBED(UIFromToAnimation)

void UIAnimationElement::OnEnd() {
    // Cleared before the callback, which may call Play again.
    playing = false;
    if (const auto call = onEnd) call(); // a copy: it may put another in its place
}

Routine UIAnimationElement::PlayAndWaitTillOver() {
    const Ref<UIAnimationElement> self = this; // may go while somebody else waits
    Play();
    while (self && isPlaying())
        co_await NextFrame{};
}

void UIAnimationElement::ListOperations(OperationList& list) {
    list.Add("Play", &UIAnimationElement::Play);
    list.Add("Stop", &UIAnimationElement::Stop);
}

void UIAnimationElement::Run(Routine routine) {
    if (IsActive() || isHiddenByItself)
        Routines::Current().Start(run, std::move(routine), nullptr);
    else
        playing = false;
}

void UIAnimationElement::EndRun() { run.Stop(); }

void UIAnimationElement::SetHiddenMeanwhile(SceneObject& target, bool hidden) {
    // Hiding the target may disable this element too; the flag keeps OnDisabled from stopping the
    // very routine that must show it again.
    isHidingItself = true;
    target.SetActive(!hidden);
    isHidingItself = false;
    // Stays false if the target is another object and this one is still active.
    isHiddenByItself = hidden && !IsActive();
}

void UIAnimationElement::OnDisabled() {
    if (!isHidingItself) Stop();
}

void UIFromToAnimation::Play() {
    Stop();
    // Must come before Run: an animation without delay or duration ends inside it, and would
    // otherwise be marked as playing afterwards.
    UIAnimationElement::Play();
    Run(DoAnimateIn());
}

void UIFromToAnimation::Stop() {
    EndRun();
    UIAnimationElement::Stop();
}

float UIFromToAnimation::TimeStep() const {
    return useScaledTime ? GameClock::Current().Delta() : RealTime::deltaTime();
}

Routine UIFromToAnimation::DoAnimateIn() {
    Begin();
    if (delay > 0) {
        ShowStart();
        if (hideDuringDelay) SetHiddenMeanwhile(Target(), true);
        for (float waited = 0; waited < delay; co_await NextFrame{})
            waited += TimeStep();
        if (hideDuringDelay) SetHiddenMeanwhile(Target(), false);
        if (!IsActive()) { // the screen has gone meanwhile
            // The base version only clears the flag; the override would stop this routine from
            // within itself.
            UIAnimationElement::Stop();
            co_return;
        }
    }
    for (float elapsed = 0; elapsed < duration; co_await NextFrame{}) {
        elapsed += TimeStep();
        Show(elapsed / duration);
    }
    ShowEnd();
    OnEnd();
}
