#pragma once

#include "engine/core/Completion.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "foundation/localisation/L10NString.h"

class Label;
class UISprite;
class Widget;

// The cover of the start, which fades away when the first screen stands.
class LoadingLayer : public Component {
public:
    using OnLoadingDone = std::function<void()>;

    Ref<UISprite> background;
    float duration = 0.1f; // real seconds

    // A new call replaces a running one, whose onDone never comes.
    void FadeFromTo(float from, float to, OnLoadingDone onDone, bool deactivateWhenDone);

    FIELDS(LoadingLayer, Component, background, duration)

private:
    void OnFrame(float seconds) override;
    void OnDone();

    Completion<> onDone;
    float from = 1, to = 0, time = 0;
    bool deactivateWhenDone = true;
};

// A text that goes on with one dot more each second, and begins again.
class LoadingText : public Component {
public:
    Ref<Label> label;
    std::string loadingText;
    float dotLoadSeconds = 1;
    int maxDots = 3;
    FIELDS(LoadingText, Component, label, loadingText, dotLoadSeconds, maxDots)

private:
    void OnEnabled() override;
    void OnFrame(float seconds) override;
    void Show();

    float currentTimer = 0;
    int dotCount = 0;
};

// A mark that breathes while the game waits for the network.
class UIWifiRequred : public Component {
public:
    float loopTime = 3; // from dark to bright
    float min = 0, max = 1;
    FIELDS(UIWifiRequred, Component, loopTime, min, max)

private:
    void OnFrame(float seconds) override;
    float t = 0;
};
