#pragma once

#include "engine/core/SceneObject.h"
#include "ui/style/UIStyledItem.h"

#include <vector>

// Decides what of a group is shown before anything changes, so that nothing flickers: Reset, SetActive for
// what shall be seen, then UpdateAllWidgets.
class HideAllCollection {
public:
    std::vector<Ref<Widget>> widgetsToHide;
    FIELDS(HideAllCollection, NoBase, widgetsToHide)

    void Reset();
    int WidgetSettingIndex(const SceneObject* object) const; // -1: not mentioned
    void SetActive(SceneObject* object, bool active);
    void SetActive(const Component* component, bool active) {
        if (component) SetActive(&component->Owner(), active);
    }
    void SetActive(const std::vector<Ref<Label>>& labels, bool active) {
        for (const Ref<Label>& label : labels)
            SetActive(label.Get(), active);
    }
    void ActivateStyle(const UIStyledItem::StyleSet& style); // its styles at once, its objects with the rest
    void UpdateAllWidgets() const;

private:
    struct WidgetSetting {
        Ref<SceneObject> widget;
        bool active = false;
    };
    std::vector<WidgetSetting> widgetSettings;
};
