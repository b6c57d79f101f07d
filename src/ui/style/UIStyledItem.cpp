/*
 * Applies a named style to the widget on the same object and follows sheet changes while enabled.
 * The sets restyle items and switch objects together, either from a plain list or by a tag.
 */
#include "ui/style/UIStyledItem.h"

#include "engine/core/SceneObject.h"

#include <algorithm>

DESCRIBED(UIStyledItem)

void UIStyledItem::SetStyle(const std::string& styleName) {
    if (styleId.styleName == styleName) return;
    styleId.styleName = styleName;
    ApplyStyle();
}

void UIStyledItem::ApplyStyle() {
    Widget* widget = Get<Widget>();
    // Without a widget, a name or a matching style the present look stays.
    const UIStyle::StyleClass* style = widget && !styleId.styleName.empty() ? styleId.style() : nullptr;
    if (style) style->ApplyTo(*widget);
}

void UIStyledItem::OnEnabled() {
    UIStyle::onStyleChanged->Add(this, &UIStyledItem::ApplyStyle);
    // Sheet changes go unheard while the item is disabled, so it catches up here.
    ApplyStyle();
}

void UIStyledItem::OnDisabled() { UIStyle::onStyleChanged->Remove(this, &UIStyledItem::ApplyStyle); }

void UIStyledItem::StyleSet::Apply() const {
    for (const ItemStyleSetting& each : setting) {
        if (each.item) each.item->SetStyle(each.styleName);
        // Independent of the item: an object named here is switched on unless hide is set.
        if (each.sceneObject) each.sceneObject->SetActive(!each.hide);
    }
}

void UIStyledItem::StyleSet::Apply(const std::vector<Ref<Widget>>& widgetsToHide) const {
    for (const Ref<Widget>& widget : widgetsToHide)
        if (widget) widget->Owner().SetActive(false);
    // Comes last, so that a setting can show one of the hidden widgets again.
    Apply();
}

bool UIStyledItem::TagItemStyleSetting::IsTagAcceptable(int wanted) const {
    return wanted == tag || std::ranges::count(tags, wanted) > 0;
}

void UIStyledItem::TagStyleSet::ApplyWithTag(int tag) const {
    // With tag 1 and tags {3}, the object shows for 1 and 3 and is hidden for 2.
    for (const TagItemStyleSetting& each : setting)
        if (each.hide && each.sceneObject) each.sceneObject->SetActive(each.IsTagAcceptable(tag));
}
