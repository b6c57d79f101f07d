#pragma once

#include "ui/navigation/UILayer.h"

#include <functional>
#include <vector>

class Label;
class PlayerLogoAnimation;
class Widget;
struct CityDefinition;

// A city comes into view: its table, its name, and what is told of it.
class IntroScreen : public UILayer {
public:
    Ref<Label> cityName;
    Ref<Widget> colorWidget;                     // in the city's colour
    std::vector<Ref<PlayerLogoAnimation>> signs; // of all crews
    float animationDuration = 2.5f;              // of the camera's way, before the story
    FIELDS(IntroScreen, UILayer, cityName, colorWidget, signs, animationDuration)

    // It has left the stack when `onComplete` is called.
    static void Open(CityDefinition& city, std::function<void()> onComplete);

    void ListOperations(OperationList& list) override;
    void OnLetsPlayClicked(); // at any time
    void GoBack() override { OnLetsPlayClicked(); }

private:
    void OnEnabled() override;
    void ShowTable() const;
    void ShowSign();
    Routine DoIntro();
    void Finish();

    CityDefinition* city = nullptr;
    std::function<void()> whenComplete;
};
