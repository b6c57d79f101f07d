/*
 * Plays a foul message as intro, pause and outro, then hides it. The labels are set separately,
 * before Play.
 */
#include "display/messages/FoulMessageWidget.h"

#include "ui/tools/UITools.h"

DESCRIBED(FoulMessageWidget)

void FoulMessageWidget::SetFoulLabel(const std::string& text) { UITools::ChangeText(foulLabel, text); }

void FoulMessageWidget::SetDescriptionLabel(const std::string& text) {
    UITools::ChangeText(descriptionLabel, text);
}

void FoulMessageWidget::Play() {
    Owner().SetActive(true);
    StopRoutines();
    UITools::SetActive(container, true);
    Start(PlayAnimations());
}

Routine FoulMessageWidget::PlayAnimations() {
    if (introAnimation) co_await introAnimation->PlayAndWaitTillOver();
    // An idle animation takes precedence over the delay; with neither, the outro follows the intro
    // directly.
    if (idleAnimation)
        co_await idleAnimation->PlayAndWaitTillOver();
    else if (useIdleDelay)
        co_await Seconds{delayTime};
    if (outroAniamtion) co_await outroAniamtion->PlayAndWaitTillOver();
    Hide();
}

// Switches off the container alone; the owner stays active.
void FoulMessageWidget::Hide() { UITools::SetActive(container, false); }
