#pragma once

#include "engine/widgets/Widget.h"

#include <utility>
#include <vector>

class Label;

// Places its shown children one after another: in a row, or in a column from the top. Anchored children are
// left alone, a background for instance. Texts in a row get the room they need, and shrink when there is too
// little. What it does not draw itself it keeps up to date in every layout, so children may come, go and
// grow.
class UIStack : public Widget {
public:
    enum class Direction { Row, Column };
    friend ENUM_NAMES(Direction, Row, Column);
    Direction direction = Direction::Row;
    enum class Packing { Start, Center, End };
    friend ENUM_NAMES(Packing, Start, Center, End);
    Packing packing = Packing::Center; // where the children are when there is room to spare
    bool reversed = false;             // the first child is the last one in place
    float gap = 16;
    float paddingStart = 0, paddingEnd = 0; // at the left and right, or at the top and bottom
    bool hugs = false;                      // as long as its content, up to `longest`
    float longest = 0;                      // 0: without a limit

    // Left out when there is no room for all, the first one first. The stack alone shows and hides them.
    std::vector<Ref<Widget>> expendable;

    FIELDS(UIStack, Widget, direction, packing, reversed, gap, paddingStart, paddingEnd, hugs, longest,
           expendable)

protected:
    void OnUpdate() override;
    void OnLateFrame(float seconds) override;

private:
    float LengthOf(const Widget& child) const;
    void FitTexts(float room);

    // Of the update: kept, so that no frame asks for memory.
    std::vector<Widget*> children;
    std::vector<std::pair<float, Label*>> texts;
};
