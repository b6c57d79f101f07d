#include "ui/tools/SettingsUI.h"

#include "foundation/core/KoruFormat.h"

#include <algorithm>

DESCRIBED(SettingsUI)

std::string SettingsUI::Setting::GetText() const { return KoruFormat::FormatText(value); }

std::string SettingsUI::GetString(std::string_view key) const {
    const auto found = std::ranges::find(settings, key, &Setting::key);
    return found == settings.end() ? std::string() : found->GetText();
}

L10NString SettingsUI::GetL10NString(std::string_view key) const {
    const std::string text = GetString(key);
    return text.empty() ? Loc::Empty() : L10N(text);
}

SettingsUI::LayeredSpriteColor SettingsUI::GetColorForPrize(int index) const {
    if (colorsForPrizes.empty()) return {};
    return colorsForPrizes[Clamp(index, 0, static_cast<int>(colorsForPrizes.size()) - 1)];
}
