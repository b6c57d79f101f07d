/*
 * Gives the tests of the screen stack an interface that keeps a diary. ToldLayer writes down when
 * it is shown, hidden, entered and left, and TestScreens adds the events of NavigationManager to
 * the same string, so that the order between the two can be compared. Each entry ends with a comma
 * and a space, the last one too.
 */
#pragma once

#include "engine/TestInterface.h"
#include "engine/widgets/Label.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/UILayer.h"

// A screen that writes down what happens to it.
class ToldLayer : public UILayer {
public:
    std::string* told = nullptr;
    void OnEnter() override {
        // Written before the base class acts, so that whatever that sets off comes later in the
        // text.
        Tell("entered");
        UILayer::OnEnter();
    }
    void OnLeave() override {
        Tell("left");
        UILayer::OnLeave();
    }

private:
    void OnEnabled() override { Tell("shown"); }
    void OnDisabled() override { Tell("hidden"); }
    void Tell(const char* what) const {
        if (told) *told += Owner().name + " " + what + ", ";
    }
};

// An interface with a screen stack, whose events and layers are written down.
class TestScreens : public TestInterface {
public:
    TestScreens() : screens(root.AddChild("Navigation").Add<NavigationManager>()) {
        NavigationManager::onLayerChanged->Add(this, &TestScreens::Changed);
        NavigationManager::onLayerBecomeActive->Add(this, &TestScreens::BecameActive);
        screens.onLayerPush.Add(this, &TestScreens::Pushed);
        screens.onLayerPop.Add(this, &TestScreens::Popped);
    }

    SceneObject* MakeLayer(std::string name) {
        SceneObject& layer = root.AddChild(std::move(name));
        // Switched off before the ToldLayer is added, or the text would begin with the layer being
        // shown.
        layer.SetActive(false);
        layer.Add<ToldLayer>([&](ToldLayer& made) { made.told = &told; });
        return &layer;
    }
    // Hands over the text and empties it, so each call tells only what happened since the one
    // before.
    std::string Told() { return std::exchange(told, {}); }
    void PressBack() {
        input.Feed({.kind = InputEvent::Kind::KeyDown, .code = Key::Escape});
        // The key is only queued until a frame handles it.
        Frame();
    }

    NavigationManager& screens;
    std::string told;

private:
    void Changed() { told += "changed, "; }
    void BecameActive() { told += "active, "; }
    void Pushed(SceneObject* layer) { told += "push(" + layer->name + "), "; }
    void Popped(SceneObject* layer) { told += "pop(" + layer->name + "), "; }
};
