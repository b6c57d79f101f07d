#pragma once

#include "engine/data/Fields.h"
#include "engine/widgets/Widget.h"

#include <map>
#include <string>
#include <vector>

// Groups of widgets that are shown while named conditions hold. For a widget in several groups the last one
// that holds decides.
class MultipleStyleManager {
public:
    struct Condition {
        std::string key;
        enum class KeyState { True, False };
        friend ENUM_NAMES(KeyState, True, False);
        KeyState keyState = KeyState::True;
        FIELDS(Condition, NoBase, key, keyState)
    };
    struct VisualStyle {
        std::string name;
        std::vector<Condition> conditions; // all of them
        bool enabled = true;
        std::vector<Ref<Widget>> widgets;
        FIELDS(VisualStyle, NoBase, name, conditions, enabled, widgets)
    };
    std::vector<VisualStyle> visualStyles;
    FIELDS(MultipleStyleManager, NoBase, visualStyles)

    void Add(const std::string& key, bool value) { bitmap.emplace(key, value); } // the first value stays
    void SetParam(const std::string& key, bool value) { bitmap[key] = value; }
    void Clear() { bitmap.clear(); }
    void SetActive(std::string_view styleName, bool active);
    void SetActive(bool active); // all of them
    void HideStyles() const;
    void ApplyStyles() const;

private:
    bool Holds(const VisualStyle& style) const;
    std::map<std::string, bool> bitmap;
};
