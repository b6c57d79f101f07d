/*
 * Lays out the active, unanchored children along one axis. OnLateFrame decides which expendable
 * children are shown, by comparing the length all would want with the stack's own. OnUpdate then
 * collects the shown ones, lets FitTexts set the widths of shrinking texts in a row, resizes the
 * stack if it hugs, and sets the positions. Both measure with LengthOf, so that a child's scale
 * counts.
 */
#include "ui/widgets/UIStack.h"

#include "engine/core/SceneObject.h"
#include "engine/widgets/Label.h"

#include <algorithm>
#include <cmath>

DESCRIBED(UIStack)

float UIStack::LengthOf(const Widget& child) const {
    const Vector3 scale = child.GetTransform().LocalScale();
    return direction == Direction::Row ? static_cast<float>(child.Width()) * scale.x
                                       : static_cast<float>(child.Height()) * scale.y;
}

// The longest text gives way first.
void UIStack::FitTexts(float room) {
    texts.clear();
    for (Widget* child : children) {
        auto* label = dynamic_cast<Label*>(child);
        if (label && label->fit == TextStyle::Fit::Shrink)
            texts.emplace_back(std::ceil(label->NaturalWidth()), label);
        else
            room -= LengthOf(*child);
    }
    std::ranges::sort(texts, {}, &std::pair<float, Label*>::first);
    for (size_t i = 0; i < texts.size(); i++) {
        // Going from short to long, each text may take an equal share of what is left, and what a
        // short one spares goes to the longer ones. With room for 300, texts of 50, 200 and 250
        // get 50, 125 and 125. The lower limit of 1 holds when the other children have used up the
        // room.
        const float width =
            std::min(texts[i].first, std::max(room / static_cast<float>(texts.size() - i), 1.0f));
        texts[i].second->SetWidth(static_cast<int>(width));
        room -= width;
    }
}

void UIStack::OnLateFrame(float) {
    if (expendable.empty()) return;
    const auto isExpendable = [&](const Widget* child) {
        return std::ranges::any_of(expendable, [&](const auto& each) { return each == child; });
    };
    // A text that has shrunk already wants its whole length.
    const auto wanted = [&](const Widget& child) {
        const auto* label = direction == Direction::Row ? dynamic_cast<const Label*>(&child) : nullptr;
        return label && label->fit == TextStyle::Fit::Shrink ? std::ceil(label->NaturalWidth())
                                                             : LengthOf(child);
    };
    // Each child below adds a gap after itself, one more than lies between them, so one is taken
    // off first.
    float content = paddingStart + paddingEnd - gap;
    for (const auto& object : Owner().Children())
        if (const Widget* child = object->Get<Widget>();
            child && !child->IsAnchored() && (object->IsActiveSelf() || isExpendable(child)))
            content += wanted(*child) + gap;
    const float room = static_cast<float>(direction == Direction::Row ? Width() : Height());
    for (const Ref<Widget>& child : expendable) {
        if (!child) continue;
        // Hidden ones were counted too, so the choice starts from the full sum and does not flip
        // from frame to frame. Three of 100 with gaps of 10 want 320; in a room of 250 the first
        // goes, and 210 fits.
        child->Owner().SetActive(content <= room);
        if (content > room) content -= wanted(*child) + gap;
    }
}

void UIStack::OnUpdate() {
    children.clear();
    for (const auto& child : Owner().Children())
        if (Widget* widget = child->IsActiveSelf() ? child->Get<Widget>() : nullptr)
            if (!widget->IsAnchored()) children.push_back(widget);
    if (reversed) std::ranges::reverse(children);

    const bool isRow = direction == Direction::Row;
    // The lower limit of 1 keeps the unsigned subtraction from wrapping when there are no
    // children.
    const float gaps = gap * static_cast<float>(std::max<size_t>(children.size(), 1) - 1);
    const float around = paddingStart + paddingEnd + gaps;
    const float own = static_cast<float>(isRow ? Width() : Height());
    const float most = !hugs ? own : longest > 0 ? longest : INFINITY;
    // Must come before the lengths are added up, for it changes the widths of the texts.
    if (isRow) FitTexts(most - around);
    float content = around;
    for (const Widget* child : children)
        content += LengthOf(*child);
    // Must come before LocalRect is read, so that the children are placed in the new size.
    if (hugs)
        isRow ? SetWidth(static_cast<int>(std::ceil(content)))
              : SetHeight(static_cast<int>(std::ceil(content)));

    const Rect rect = LocalRect();
    // Negative when the content is too long; centred children then stick out equally at both ends.
    const float spare = (isRow ? rect.width : rect.height) - content;
    float place = paddingStart + (packing == Packing::Start ? 0
                                  : packing == Packing::End ? spare
                                                            : spare / 2);
    for (Widget* child : children) {
        const float length = LengthOf(*child);
        const Vector2 pivot = child->PivotOffset();
        // Only the coordinate along the stack is replaced. The position is that of the pivot,
        // hence its share of the length, and rounding it leaves `place` exact, so errors do not
        // add up.
        Vector3 now = child->GetTransform().LocalPosition();
        if (isRow)
            now.x = std::round(rect.x + place + pivot.x * length);
        else
            now.y = std::round(rect.yMax() - place - (1 - pivot.y) * length);
        child->GetTransform().SetLocalPosition(now);
        place += length + gap;
    }
}
