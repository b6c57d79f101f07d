#pragma once

#include "ui/style/UIStyle.h"

// Gives the widget on its object a named style of the current sheet, each time it is shown and when the sheet
// changes.
class UIStyledItem : public Component {
public:
    UIStyle::UIStyleId styleId;

    void SetStyle(const std::string& styleName); // the present one is not applied again
    void ApplyStyle();

    // One look of a screen: items to restyle, objects to show or hide.
    struct ItemStyleSetting {
        Ref<UIStyledItem> item;
        std::string styleName;
        Ref<SceneObject> sceneObject;
        bool hide = false;
        FIELDS(ItemStyleSetting, NoBase, item, styleName, sceneObject, hide)
    };
    struct StyleSet {
        std::vector<ItemStyleSetting> setting;
        FIELDS(StyleSet, NoBase, setting)

        void Apply() const;
        void Apply(const std::vector<Ref<Widget>>& widgetsToHide) const; // those first
    };

    // Objects that are shown for some of the values of an enumeration.
    struct TagItemStyleSetting {
        Ref<SceneObject> sceneObject;
        bool hide = true; // otherwise it is left alone
        int tag = 0;
        std::vector<int> tags; // more that it is shown for
        FIELDS(TagItemStyleSetting, NoBase, sceneObject, hide, tag, tags)

        bool IsTagAcceptable(int wanted) const;
    };
    struct TagStyleSet {
        std::vector<TagItemStyleSetting> setting;
        FIELDS(TagStyleSet, NoBase, setting)

        void ApplyWithTag(int tag) const;
        template<class Tag> void Apply(Tag tag) const { ApplyWithTag(static_cast<int>(tag)); }
    };

    FIELDS(UIStyledItem, Component, styleId)

private:
    void OnEnabled() override;
    void OnDisabled() override;
};
