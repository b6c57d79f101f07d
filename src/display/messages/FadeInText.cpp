/*
 * Fades its widget in from nothing over the duration, in real time, so the pace of the game does
 * not matter.
 */
#include "display/messages/FadeInText.h"

#include "foundation/core/RealTime.h"
#include "ui/tools/UITools.h"

DESCRIBED(FadeInText)

void FadeInText::Show() {
    time = 0;
    UITools::SetAlpha(Ref<Widget>(Get<Widget>()), 0);
    Owner().SetActive(true);
}

void FadeInText::OnFrame(float) {
    if (time > duration) return;
    time += RealTime::deltaTime();
    UITools::SetAlpha(Ref<Widget>(Get<Widget>()), Clamp01(time / duration));
}
