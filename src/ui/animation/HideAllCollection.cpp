/*
 * Collects which objects shall be on or off and applies it all in one pass. Reset starts with the
 * widgets to hide as off, later calls overwrite or add entries, and UpdateAllWidgets carries them
 * out.
 */
#include "ui/animation/HideAllCollection.h"

#include "ui/tools/UITools.h"

#include <algorithm>

void HideAllCollection::Reset() {
    widgetSettings.clear();
    for (const Ref<Widget>& widget : widgetsToHide)
        if (widget) widgetSettings.push_back({&widget->Owner(), false});
}

int HideAllCollection::WidgetSettingIndex(const SceneObject* object) const {
    const auto found =
        std::ranges::find_if(widgetSettings, [&](const auto& each) { return each.widget == object; });
    return found == widgetSettings.end() ? -1 : static_cast<int>(found - widgetSettings.begin());
}

void HideAllCollection::SetActive(SceneObject* object, bool active) {
    if (!object) return;
    const int index = WidgetSettingIndex(object);
    // Objects outside widgetsToHide may be added too, and the last call for an object decides.
    if (index < 0)
        widgetSettings.push_back({object, active});
    else
        widgetSettings[index].active = active;
}

void HideAllCollection::ActivateStyle(const UIStyledItem::StyleSet& style) {
    for (const UIStyledItem::ItemStyleSetting& each : style.setting) {
        if (each.item) each.item->SetStyle(each.styleName);
        // An object not marked `hide` is switched on, even if Reset had put it down as off.
        SetActive(each.sceneObject.Get(), !each.hide);
    }
}

void HideAllCollection::UpdateAllWidgets() const {
    for (const WidgetSetting& each : widgetSettings)
        UITools::SetActive(each.widget, each.active);
}
