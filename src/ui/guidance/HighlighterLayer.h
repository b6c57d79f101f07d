#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "foundation/localisation/L10NString.h"

#include <string>

class HighlightableItem;
class Label;
class PointTo;
class Spotlight;
class Widget;

// Leads the player to one widget of whatever screen is shown: all else is dark and out of reach, and a text
// and an arrow say what to do. It goes by itself when the widget does, or when another screen opens.
class HighlighterLayer : public Component {
public:
    Ref<Spotlight> light;
    Ref<Widget> mainContainer, textContainer; // the first stands at the upper edge of the widget
    Ref<PointTo> arrow;
    Ref<SceneObject> arrowEnd; // that it points to
    Ref<Label> titleLabel, textLabel;
    FIELDS(HighlighterLayer, Component, light, mainContainer, textContainer, arrow, arrowEnd, titleLabel,
           textLabel)

    static HighlighterLayer* instance(); // none without an interface

    void ShowItem(HighlightableItem* item); // texts and arrow come afterwards
    void ShowItem(const std::string& name);
    void ReturnActiveItem(); // and its tap is nobody's any more
    bool IsShowing(const HighlightableItem* item) const;

    void SetText(const L10NString& title, const L10NString& text);
    void SetTopArrowActive(bool active);

private:
    void OnFrame(float seconds) override;
    void SetMainContainerPosition();
    Ref<HighlightableItem> activeItem;
    Ref<SceneObject> screen; // that it lies on
};
