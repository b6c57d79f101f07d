#pragma once

#include "engine/core/Event.h"
#include "foundation/core/GameConstants.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <functional>
#include <string>
#include <string_view>

class CenterOnChild;
class Label;
class TextField;
class UISprite;

// A country in the list. Touched, it moves into the middle.
class CountrySelectButton : public Component {
public:
    Ref<UISprite> countryFlag;
    Ref<Label> countryName;
    FIELDS(CountrySelectButton, Component, countryFlag, countryName)

    void Init(const GameConstants::Country& country);
    const GameConstants::Country* myCountry = nullptr;

    void ListOperations(OperationList& list) override;
    void OnClick();
};

// The name and the country that others see. The country in the middle of the list is the chosen one.
class NameAndCountrySelectController : public UILayer {
public:
    struct InitArguments {
        std::function<void()> onDone;
        bool supressExitWithoutName = false;
        bool showKeyboardAtStart = false;
    };
    static void Open(InitArguments arguments);
    static std::string CleanName(std::string_view typed); // without line breaks, and blanks at its ends
    static bool IsName(std::string_view name);            // "You" is none
    // What the player typed stands from then on in place of his name at the social network.
    static void StoreName(const std::string& name, const std::string& shownBefore);

    Ref<TextField> nameField;
    Ref<CenterOnChild> center;
    UIElementPool buttons;
    FIELDS(NameAndCountrySelectController, UILayer, nameField, center, buttons)

    void ListOperations(OperationList& list) override;
    void GoBack() override { OnDone(); }
    void OnDone(); // the back key too

private:
    void AskForName();
    void OnEnabled() override;
    void OnDisabled() override { profiles = {}; }
    void ShowKnownName(); // one may come by a log-in on this page
    void OnFrame(float seconds) override;
    void UpdateCountriesDisplay();

    InitArguments initArguments;
    std::string nameTextAtStart;
    Subscription profiles;
    Ref<SceneObject> originalSelectedFlag;
    int framesToCenter = 0; // while the list still finds its size
};
