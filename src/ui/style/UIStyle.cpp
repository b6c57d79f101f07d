/*
 * Finds named styles in sheets and writes their values to widgets. The current sheet is loaded on
 * demand; GetStyle searches it and then the sheets it refers to, and marks the style found with
 * its owner, where ApplyTo later looks up atlas names. ChangeStyle loads another sheet and raises
 * onStyleChanged, so that listeners can apply their styles again. The field type at the end checks
 * style names in content against the current sheet.
 */
#include "ui/style/UIStyle.h"

#include "engine/core/SceneObject.h"
#include "engine/data/FieldReader.h"
#include "engine/data/Json.h"
#include "foundation/core/ConfigBase.h"

#include <algorithm>

DESCRIBED(UIStyle)

namespace {

// The name argument is a projection, here a pointer to a member, that picks the text to compare in
// each entry. Gives the first match, or -1.
template<class List, class Name> int IndexOf(const List& list, std::string_view wanted, Name name) {
    const auto found = std::ranges::find(list, wanted, name);
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

} // namespace

// ---- What a style sets ----

void UIStyle::StyleProperty::ApplyTo(Widget& widget, const UIStyle* style) const {
    // A cast that doesn't fit gives null, and the sprite and label cases then do nothing, so a
    // style may hold values that its widget can't use.
    auto* sprite = dynamic_cast<UISprite*>(&widget);
    auto* label = dynamic_cast<Label*>(&widget);
    switch (type) {
    case PropertyType::Color:
        return widget.SetColor(colorValue);
    case PropertyType::Sprite:
        if (!sprite) return;
        // The atlas is set before the name, so that the name applies to the new atlas. An atlas
        // name that the sheet lacks sets a null atlas and doesn't keep the old one.
        if (!spriteValue.atlasName.empty())
            sprite->SetAtlas(style ? style->GetAtlas(spriteValue.atlasName) : nullptr);
        return sprite->SetSpriteName(spriteValue.spriteName);
    case PropertyType::LabelEffect:
        if (!label) return;
        // An effect takes its distance and color from the fields that Size and Color use as well.
        label->effect = effectTypeValue;
        label->effectDistance = vector2Value;
        label->effectColor = colorValue;
        return;
    case PropertyType::UseGradient:
        if (label) label->useGradient = boolValue;
        return;
    case PropertyType::Size:
        // The casts cut off fractions: 99.9 becomes 99.
        return widget.SetSize(static_cast<int>(vector2Value.x), static_cast<int>(vector2Value.y));
    case PropertyType::LocalPosition:
        return widget.GetTransform().SetLocalPosition(vector3Value);
    case PropertyType::Active:
        return widget.Owner().SetActive(boolValue);
    case PropertyType::Enable:
        return widget.SetOn(boolValue);
    case PropertyType::Pivot:
        return widget.SetPivot(pivot);
    case PropertyType::FontSlant:
        if (label) label->fontSlant = floatValue;
        return;
    case PropertyType::UVType:
        if (sprite) sprite->SetUVType(uvType);
        return;
    }
}

void UIStyle::StyleClass::ApplyTo(Widget& widget) const {
    // Of two properties with the same type the later one overwrites the earlier.
    for (const StyleProperty& property : properties)
        property.ApplyTo(widget, parentStyle.Get());
}

// ---- The current sheet ----

UIStyle* UIStyle::instance() {
    if (!current->sheet.IsLoaded()) Load(ConfigBase::instance()->styleName);
    return current->sheet.Get({"UIStyle"});
}

const std::string& UIStyle::styleName() { return current->name; }

void UIStyle::Load(const std::string& name) {
    // An empty name or one without an asset falls back to "UIStyle", and styleName() then reports
    // that name, not the requested one.
    const bool exists = !name.empty() && Assets::Find<UIStyle>(name);
    current->name = exists ? name : "UIStyle";
    // Emptied first, so that the next line fetches the new sheet in place of the one held so far.
    current->sheet = {};
    current->sheet.Get({current->name});
}

void UIStyle::ChangeStyle(const std::string& newStyleName) {
    // Loading comes before the event, so listeners look up their styles in the new sheet.
    Load(newStyleName);
    RaiseStyleChangedEvent();
}

// ---- Looking up ----

UIStyle::StyleClass* UIStyle::GetStyle(std::string_view name) {
    std::vector<const UIStyle*> visited;
    return Search(name, visited);
}

// Sheets may name each other in a circle.
UIStyle::StyleClass* UIStyle::Search(std::string_view name, std::vector<const UIStyle*>& visited) {
    // If A names B and B names A, a style that neither has leads from A to B and back to A, where
    // this ends the search with null.
    if (std::ranges::count(visited, this) > 0) return nullptr;
    visited.push_back(this);
    // Built at the first search. The map points into the styles vector, so entries must not be
    // added, removed or renamed after that. emplace keeps the first of equal names.
    if (stylesMap.empty())
        for (StyleClass& each : styles)
            stylesMap.emplace(each.styleName, &each);
    if (const auto found = stylesMap.find(name); found != stylesMap.end()) {
        // A style from another sheet gets that sheet as its parent, not the one that was asked, so
        // its atlas names are resolved where it was written.
        found->second->parentStyle = this;
        return found->second;
    }
    // The search goes deep first: with B and C listed, whatever B refers to is tried before C.
    for (const UIStyleNames& other : otherStyles)
        if (UIStyle* sheet = other.style())
            if (StyleClass* found = sheet->Search(name, visited)) return found;
    return nullptr;
}

int UIStyle::GetStyleIndex(std::string_view name) const {
    return IndexOf(styles, name, &StyleClass::styleName);
}
int UIStyle::GetAtlasIndex(std::string_view name) const {
    return IndexOf(atlases, name, &NamedUIAtlas::name);
}

Atlas* UIStyle::GetAtlas(std::string_view name) const {
    const int index = GetAtlasIndex(name);
    // Null stands for an unknown name and also for an entry whose atlas is not set.
    return index < 0 ? nullptr : atlases[index].atlas.Get();
}

// ---- Names of styles in content ----

namespace {

class StyleIdType final : public FieldType {
    static std::string& NameOf(void* value) { return static_cast<UIStyle::UIStyleId*>(value)->styleName; }
    void Read(void* value, const Json& from, FieldReader& reader) const override {
        // Anything but text is reported and leaves the old value in place.
        if (!from.Is(Json::Kind::Text)) return reader.Report(from, "expected the name of a style");
        NameOf(value) = from.Text();
        // An unknown name is reported but kept, and an empty one passes as "no style". The check
        // holds for the sheet that is current while reading; another sheet may lack the name.
        if (!NameOf(value).empty() && !UIStyle::instance()->GetStyle(NameOf(value)))
            reader.Report(from, "there is no style \"" + NameOf(value) + "\"");
    }
    Json Write(const void* value) const override {
        return Json(static_cast<const UIStyle::UIStyleId*>(value)->styleName);
    }
    void Copy(void* to, const void* from) const override {
        NameOf(to) = static_cast<const UIStyle::UIStyleId*>(from)->styleName;
    }
};

} // namespace

const FieldType& FieldTypeOf(UIStyle::UIStyleId*) {
    // The type has no state, so one shared object serves all callers and its reference stays
    // valid.
    static const StyleIdType type;
    return type;
}
