/*
 * Shows one item at a time: the light follows its widget, and the container with the text is moved
 * to the widget's upper edge on each frame. ShowItem comes first, since it switches the layer on
 * and the position depends on the active item. OnFrame ends the showing once the item no longer
 * passes IsShowing or the top layer is another than at the start.
 */
#include "ui/guidance/HighlighterLayer.h"

#include "engine/render/Screen.h"
#include "engine/widgets/InterfaceRoot.h"
#include "ui/guidance/HighlightDB.h"
#include "ui/guidance/PointTo.h"
#include "ui/guidance/Spotlight.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <utility>

DESCRIBED(HighlighterLayer)

HighlighterLayer* HighlighterLayer::instance() {
    NavigationManager* screens = NavigationManager::instance();
    return screens ? screens->GetObject<HighlighterLayer>() : nullptr;
}

void HighlighterLayer::ShowItem(const std::string& name) { ShowItem(HighlightDB::instance()->GetItem(name)); }

void HighlighterLayer::ShowItem(HighlightableItem* item) {
    // This clears the onClick of the item shown before, even if the same one is shown again, so a
    // new onClick has to be set after ShowItem. With no item or no widget the layer stays hidden.
    ReturnActiveItem();
    if (!item || !item->GetWidget()) return;
    Owner().SetActive(true);
    activeItem = item;
    screen = NavigationManager::instance()->TopLayer();
    light->Show(*item->GetWidget());
    SetTopArrowActive(false);
}

void HighlighterLayer::ReturnActiveItem() {
    if (const auto item = std::exchange(activeItem, {})) item->OnReturn();
    Owner().SetActive(false);
}

// What was scrolled out of its window could not be touched, and all else is out of reach.
bool HighlighterLayer::IsShowing(const HighlightableItem* item) const {
    return item && activeItem == item && item->IsActive() &&
           Pointer::IsInWindows(item->Owner(), item->GetWidget()->WorldCenter());
}

void HighlighterLayer::SetText(const L10NString& title, const L10NString& text) {
    UITools::SetActive(textContainer, true);
    UITools::SetActive(titleLabel, !title.ToString().empty());
    Loc::ChangeText(titleLabel, title);
    Loc::ChangeText(textLabel, text);
    // The place depends on the size of textContainer, so it is worked out again after the texts
    // change.
    SetMainContainerPosition();
}

void HighlighterLayer::SetTopArrowActive(bool active) {
    if (!active) return arrow->Hide();
    SetMainContainerPosition();
    // The second argument is an offset, not a point: 28 units up in the arrow end's own space,
    // turned into world units.
    arrow->StartPointing(*arrowEnd,
                         arrowEnd->transform.PointToWorld({0, 28, 0}) - arrowEnd->transform.Position());
}

void HighlighterLayer::OnFrame(float) {
    const bool isCovered = screen != NavigationManager::instance()->TopLayer(); // and would cover a question
    if (isCovered || !IsShowing(activeItem.Get())) return ReturnActiveItem();
    SetMainContainerPosition();
}

void HighlighterLayer::SetMainContainerPosition() {
    if (!activeItem) return;
    const Box::Corners corners = activeItem->GetWidget()->WorldCorners();
    const Vector3 top = GetTransform().PointToLocal((corners[1] + corners[2]) / 2);
    const Vector3 bottom = GetTransform().PointToLocal((corners[0] + corners[3]) / 2);
    UITools::SetPosition(mainContainer, top);
    // A widget near the side of the screen leaves the text where it can be read; one near the top has it
    // below.
    const InterfaceRoot& root = *InterfaceRoot::Current();
    const Screen::Margins& safe = Screen::Current().SafeArea();
    const float room = (root.Width() - static_cast<float>(textContainer->Width())) / 2 - 24;
    // With a root 1000 wide, a text 400 wide and no margins, room is 276; a widget at x 400 then
    // moves the text by -124, back to 276.
    const float x = std::clamp(top.x, safe.left - room, room - safe.right) - top.x;
    const float half = static_cast<float>(textContainer->Height()) / 2;
    constexpr float above = 148, below = 24; // the arrow needs its way
    // With a root 800 high, half of 60 and no margin, the text goes above while top.y is under
    // 192. Otherwise a widget 100 high puts it at -184, which is 24 below the widget's lower edge.
    const bool hasRoomAbove = top.y + above + half < root.Height() / 2 - safe.top;
    UITools::SetPosition(textContainer, {x, hasRoomAbove ? above : bottom.y - top.y - below - half, 0});
}
