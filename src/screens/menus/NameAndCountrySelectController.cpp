/*
 * Lets a player enter a name and pick a country on a modal page. Open hands over the arguments,
 * pushes the page and may raise the keyboard. OnEnabled then offers the known name and fills the
 * country list, and OnFrame brings the player's own country to the middle. A touch merely centres
 * a country; the choice is read from the middle and stored, with the name, in OnDone, which the
 * back key reaches too.
 */
#include "screens/menus/NameAndCountrySelectController.h"

#include "engine/core/Operations.h"
#include "engine/text/Casing.h"
#include "engine/widgets/CenterOnChild.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TextField.h"
#include "profile/KoruPlayerSettings.h"
#include "social/FriendProfilesManager.h"
#include "ui/keyboard/OnScreenKeyboard.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <utility>

DESCRIBED(CountrySelectButton)
DESCRIBED(NameAndCountrySelectController)

// ---- A country ----

void CountrySelectButton::ListOperations(OperationList& list) {
    list.Add("OnClick", &CountrySelectButton::OnClick);
}

// Keeps the address of the country and no copy, so the list it comes from has to outlive the
// button.
void CountrySelectButton::Init(const GameConstants::Country& country) {
    myCountry = &country;
    UITools::ChangeSprite(countryFlag, country.spriteName);
    Loc::ChangeText(countryName, country.L10NCountryName());
}

void CountrySelectButton::OnClick() {
    if (auto* list = GetAbove<CenterOnChild>()) list->CenterOn(Owner());
}

// ---- The screen ----

void NameAndCountrySelectController::ListOperations(OperationList& list) {
    list.Add("OnDone", &NameAndCountrySelectController::OnDone);
}

void NameAndCountrySelectController::Open(InitArguments arguments) {
    NavigationManager& screens = *NavigationManager::instance();
    auto* screen = screens.GetObject<NameAndCountrySelectController>();
    if (!screen) return;
    // Moved into the page before the push; from here on the arguments are read from the page, as
    // the parameter has been emptied.
    screen->initArguments = std::move(arguments);
    screens.PushModal(&screen->Owner());
    if (screen->initArguments.showKeyboardAtStart) screen->AskForName();
}

// Fingers get a keyboard on the screen.
void NameAndCountrySelectController::AskForName() {
    Pointer::Select(&nameField->Owner());
    if (auto* keys = nameField->Get<KoruOSKInputLabel>()) keys->OnClick();
}

// Breaks are erased before the ends are trimmed, so " An\nn " becomes "Ann". Blanks inside stay,
// and the result may be empty.
std::string NameAndCountrySelectController::CleanName(std::string_view typed) {
    std::string name(typed);
    std::erase(name, '\n');
    return std::string(Text::Trimmed(name));
}

// Expects a cleaned name: "YOU" is refused in whatever case, but " you " with its blanks would
// pass.
bool NameAndCountrySelectController::IsName(std::string_view name) {
    return !name.empty() && Text::Lower(name) != "you";
}

void NameAndCountrySelectController::StoreName(const std::string& name, const std::string& shownBefore) {
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    player.SetName(name);
    // The name is stored in either case, the mark only for a real change: with "Ann" shown before,
    // "Ann" leaves it alone and "Bob" sets it.
    if (name != shownBefore && IsName(name))
        player.model.Change([](auto& model) { model.disableFacebookNameInMultiplayer = true; });
}

void NameAndCountrySelectController::OnEnabled() {
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    if (!player.Model().shownMainMenuTutorial)
        player.model.Change([](auto& model) { model.shownMainMenuTutorial = true; });
    // Emptied first, because ShowKnownName leaves a filled field as it is.
    nameField->SetValue("");
    ShowKnownName();
    profiles = FriendProfilesManager::instance()->onProfilesAvailable.Subscribe([this] { ShowKnownName(); });
    UpdateCountriesDisplay();
    framesToCenter = 3;
}

void NameAndCountrySelectController::ShowKnownName() {
    if (!CleanName(nameField->Value()).empty()) return; // he is typing another
    // Remembered even when it is not offered, since StoreName compares with it in the end.
    nameTextAtStart = FriendProfilesManager::instance()->PlayerName();
    if (IsName(nameTextAtStart)) nameField->SetValue(nameTextAtStart);
}

void NameAndCountrySelectController::UpdateCountriesDisplay() {
    std::vector<const GameConstants::Country*> countries;
    for (const auto& country : GameConstants::Instance().Countries())
        countries.push_back(&country);
    // Sorted by the translated names, so the order changes with the language.
    std::ranges::sort(countries, {},
                      [](const auto* country) { return country->L10NCountryName().ToString(); });

    const int own = KoruPlayerSettings::instance()->Model().flag;
    buttons.ClearPool(false);
    for (const auto* country : countries) {
        auto* button = buttons.NextElement<CountrySelectButton>();
        if (!button) return;
        button->Init(*country);
        button->Owner().name = country->countryName;
        if (static_cast<int>(country->flag) == own) originalSelectedFlag = &button->Owner();
    }
    buttons.HideUnused();
}

void NameAndCountrySelectController::OnFrame(float seconds) {
    // Counts down only once there is a country to centre, so three frames are spent on it, and
    // after them the list is free to move.
    if (framesToCenter > 0 && originalSelectedFlag && center) {
        framesToCenter--;
        UITools::CenterOnScroll(originalSelectedFlag, Ref(center->GetAbove<ScrollView>()), 8, true);
        center->CenterOn(*originalSelectedFlag);
    }
    UILayer::OnFrame(seconds);
}

void NameAndCountrySelectController::OnDone() {
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    if (center) center->Recenter();
    const SceneObject* centered = center ? center->CenteredObject() : nullptr;
    // With nothing in the middle, the flag stays as it was.
    if (const auto* button = centered ? centered->Get<CountrySelectButton>() : nullptr)
        player.PickFlag(static_cast<int>(button->myCountry->flag));

    const std::string name = CleanName(nameField->Value());
    StoreName(name, nameTextAtStart);
    // By now the country and even an empty name are stored; the page just stays open and asks
    // again.
    if (!IsName(name) && initArguments.supressExitWithoutName) {
        nameField->SetValue("");
        return AskForName();
    }
    // Taken out before the page goes, and called after it: what the callback opens is not popped,
    // and it may open this page anew.
    const auto onDone = std::exchange(initArguments, {}).onDone;
    NavigationManager::instance()->Pop();
    if (onDone) onDone();
}
