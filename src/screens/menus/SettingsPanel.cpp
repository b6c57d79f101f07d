#include "screens/menus/SettingsPanel.h"

#include "engine/core/Operations.h"
#include "engine/widgets/TextField.h"
#include "profile/KoruPlayerSettings.h"
#include "ui/navigation/NavigationManager.h"

DESCRIBED(SettingsPanel)

void SettingsPanel::Open() {
    NavigationManager& screens = *NavigationManager::instance();
    if (auto* panel = screens.GetObject<SettingsPanel>()) screens.PushModal(&panel->Owner());
}

void SettingsPanel::ListOperations(OperationList& list) {
    list.Add("TakeName", &SettingsPanel::TakeName);
    list.Add("Close", &SettingsPanel::Close);
}

void SettingsPanel::OnEnabled() {
    const KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    nameField->SetValue(player.isNameDefined() ? player.GetName() : "");
}

void SettingsPanel::TakeName() {
    constexpr const char* blank = " \t\n";
    const std::string& typed = nameField->Value();
    const size_t first = typed.find_first_not_of(blank);
    const bool isEmpty = first == std::string::npos;
    const std::string name =
        isEmpty ? std::string() : typed.substr(first, typed.find_last_not_of(blank) - first + 1);
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    if (name != player.Model().name.value_or("")) player.SetName(name);
}

void SettingsPanel::Close() { NavigationManager::instance()->Pop(); }
