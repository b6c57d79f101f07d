#include "ui/navigation/LoadingLayer.h"

#include "engine/core/GameClock.h"
#include "foundation/core/RealTime.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UISprite.h"

#include <cmath>

DESCRIBED(LoadingLayer)
DESCRIBED(LoadingText)
DESCRIBED(UIWifiRequred)

void LoadingLayer::FadeFromTo(float newFrom, float newTo, OnLoadingDone whenDone, bool hidesWhenDone) {
    GameClock::Current().SetScale(1);
    from = newFrom, to = newTo;
    onDone = std::move(whenDone);
    deactivateWhenDone = hidesWhenDone;
    time = 0;
    Owner().SetActive(true);
    UITools::SetAlpha(background, from);
}

void LoadingLayer::OnFrame(float) {
    time += RealTime::deltaTime();
    UITools::SetAlpha(background, duration > 0 ? Lerp(from, to, time / duration) : to);
    if (time >= duration) OnDone();
}

void LoadingLayer::OnDone() {
    if (deactivateWhenDone) Owner().SetActive(false);
    onDone();
}

void LoadingText::OnEnabled() {
    currentTimer = 0;
    dotCount = 0;
    Show();
}

void LoadingText::OnFrame(float seconds) {
    currentTimer += seconds;
    if (currentTimer >= dotLoadSeconds) {
        currentTimer = 0;
        dotCount = dotCount >= maxDots ? 0 : dotCount + 1;
    }
    Show();
}

void LoadingText::Show() {
    UITools::ChangeText(label, L10N(loadingText).ToTitle().ToString() + std::string(dotCount, '.'));
}

void UIWifiRequred::OnFrame(float) {
    t += RealTime::deltaTime();
    const float part = loopTime > 0 ? std::fmod(t / loopTime, 2.0f) : 1;
    UITools::SetAlpha(Get<Widget>(), Lerp(min, max, part > 1 ? 2 - part : part));
}
