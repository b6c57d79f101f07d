/*
 * Shows a text for a time or until it is told to go. Show fades the background in and out around a
 * wait, while ShowPermanent leaves it standing until OnHide plays the way out. Both stop the
 * routine of the text before.
 */
#include "display/messages/AppearingText.h"

#include "ui/animation/UIAnimTools.h"
#include "ui/tools/UITools.h"

#include <utility>

DESCRIBED(AppearingText)

void AppearingText::ShowText(const std::string& text) {
    UITools::ChangeText(label, text);
    Owner().SetActive(true);
    StopRoutines();
}

void AppearingText::Show(const std::string& text, float seconds) {
    ShowText(text);
    Start(DoShow(seconds));
}

Routine AppearingText::DoShow(float seconds) {
    co_await UIAnimTools::DoFadeFromTo(mainBck, 0, 1, inDuration);
    co_await Seconds{seconds};
    co_await UIAnimTools::DoFadeFromTo(mainBck, mainBck ? mainBck->Alpha() : 1, 0, outDuration);
    Hide();
}

void AppearingText::ShowPermanent(const std::string& text) {
    ShowText(text);
    UITools::SetAlpha(mainBck, 1);
    canHide = true;
    UITools::PlayAnimation(inAnimation);
}

void AppearingText::OnHide() {
    // The flag falls at once, so a second call does not start the leaving again.
    if (std::exchange(canHide, false)) Start(DoHide());
}

Routine AppearingText::DoHide() {
    if (outAnimation) co_await outAnimation->PlayAndWaitTillOver();
    Hide();
}

void AppearingText::Hide() {
    StopRoutines();
    Owner().SetActive(false);
}
