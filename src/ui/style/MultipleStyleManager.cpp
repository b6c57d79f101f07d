/*
 * Shows and hides groups of widgets by named flags. Callers set flags and enabled marks first and
 * then call ApplyStyles, as changing them touches no widget by itself.
 */
#include "ui/style/MultipleStyleManager.h"

#include "base/Log.h"
#include "ui/tools/UITools.h"

#include <algorithm>

void MultipleStyleManager::SetActive(std::string_view styleName, bool active) {
    const auto found = std::ranges::find(visualStyles, styleName, &VisualStyle::name);
    if (found != visualStyles.end()) found->enabled = active;
}

void MultipleStyleManager::SetActive(bool active) {
    for (VisualStyle& style : visualStyles)
        style.enabled = active;
}

void MultipleStyleManager::HideStyles() const {
    for (const VisualStyle& style : visualStyles)
        UITools::SetActive(style.widgets, false);
}

void MultipleStyleManager::ApplyStyles() const {
    HideStyles();
    // Groups write in list order: if an enabled group and a later disabled one both hold, a widget
    // in both ends up hidden.
    for (const VisualStyle& style : visualStyles)
        if (Holds(style)) UITools::SetActive(style.widgets, style.enabled);
}

bool MultipleStyleManager::Holds(const VisualStyle& style) const {
    // A group without conditions holds. A key missing from the bitmap fails its condition, even
    // one that wants False.
    return std::ranges::all_of(style.conditions, [&](const Condition& condition) {
        const auto flag = bitmap.find(condition.key);
        if (flag != bitmap.end()) return flag->second == (condition.keyState == Condition::KeyState::True);
        Log::Error("MultipleStylManager:Could not find string " + condition.key + " in bitmap");
        return false;
    });
}
