#pragma once

#include "engine/core/Event.h"
#include "engine/core/PerGame.h"
#include "engine/widgets/Label.h"
#include "foundation/core/LoadedAsset.h"
#include "ui/widgets/UISprite.h"

#include <map>

// A style sheet: what each named style sets on a widget. Changing the current sheet restyles everything that
// is shown. assets/data/UIStyle.json is the game's own.
class UIStyle : public DataAsset {
public:
    struct SpriteValue {
        std::string atlasName, spriteName; // no atlas name: the widget keeps its atlas
        FIELDS(SpriteValue, NoBase, atlasName, spriteName)
    };

    // One value of a style; it uses the field that its type needs.
    struct StyleProperty {
        enum class PropertyType {
            Color,
            Sprite,
            LabelEffect,
            UseGradient,
            Size,
            LocalPosition,
            Active,
            Enable,
            Pivot,
            FontSlant,
            UVType
        };
        friend ENUM_NAMES(PropertyType, Color, Sprite, LabelEffect, UseGradient, Size, LocalPosition, Active,
                          Enable, Pivot, FontSlant, UVType);
        PropertyType type = PropertyType::Color;
        ::Color colorValue;
        Vector2 vector2Value;
        Vector3 vector3Value;
        int intValue = 0;
        float floatValue = 0;
        SpriteValue spriteValue;
        bool boolValue = false;
        TextStyle::Effect effectTypeValue = TextStyle::Effect::None;
        Widget::Pivot pivot = Widget::Pivot::TopLeft;
        UISprite::UVType uvType = UISprite::UVType::Normal;
        FIELDS(StyleProperty, NoBase, type, colorValue, vector2Value, vector3Value, intValue, floatValue,
               spriteValue, boolValue, effectTypeValue, pivot, uvType)

        void ApplyTo(Widget& widget, const UIStyle* style) const;
        StyleProperty Clone() const { return *this; }
    };

    struct StyleClass {
        std::string styleName;
        std::vector<StyleProperty> properties; // applied in this order
        FIELDS(StyleClass, NoBase, styleName, properties)

        Ref<UIStyle> parentStyle; // the sheet where it was found

        void ApplyTo(Widget& widget) const;
        StyleClass Clone() const { return {styleName, properties, {}}; }
    };

    struct UIStyleNames { // a sheet that is asked for what this one lacks
        std::string name;
        FIELDS(UIStyleNames, NoBase, name)
        UIStyle* style() const { return Assets::Find<UIStyle>(name); }
    };

    struct NamedUIAtlas {
        std::string name;
        Ref<Atlas> atlas;
        FIELDS(NamedUIAtlas, NoBase, name, atlas)
    };

    std::vector<UIStyleNames> otherStyles; // in this order
    std::vector<StyleClass> styles;        // of equal names the first counts
    std::vector<NamedUIAtlas> atlases;
    FIELDS(UIStyle, DataAsset, otherStyles, styles, atlases)

    // The current sheet: at first the one that the configuration names.
    static UIStyle* instance();
    static const std::string& styleName();
    static void ChangeStyle(const std::string& newStyleName); // to "UIStyle" when there is none of that name
    static inline PerGame<Event<>> onStyleChanged;
    static void RaiseStyleChangedEvent() { (*onStyleChanged)(); }

    StyleClass* GetStyle(std::string_view name);
    int GetStyleIndex(std::string_view name) const; // in this sheet alone, like the next two
    Atlas* GetAtlas(std::string_view name) const;
    int GetAtlasIndex(std::string_view name) const;

    // Names a style of the current sheet, whichever that is by then.
    struct UIStyleId {
        std::string styleName;
        StyleClass* style() const { return instance()->GetStyle(styleName); }
        int index() const { return instance()->GetStyleIndex(styleName); }
    };

private:
    struct Current {
        std::string name;
        LoadedAsset<UIStyle> sheet;
    };
    static inline PerGame<Current> current;
    static void Load(const std::string& name);

    StyleClass* Search(std::string_view name, std::vector<const UIStyle*>& visited);

    std::map<std::string, StyleClass*, std::less<>> stylesMap;
};
// Just the name, as text.
const FieldType& FieldTypeOf(UIStyle::UIStyleId*);
