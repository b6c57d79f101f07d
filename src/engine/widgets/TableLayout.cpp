#include "engine/widgets/TableLayout.h"

#include "engine/core/SceneObject.h"
#include "engine/widgets/Widget.h"

#include <algorithm>

DESCRIBED(TableLayout)
DESCRIBED(GridLayout)

std::vector<SceneObject*> TableLayout::ChildrenOf(const SceneObject& object, ChildOrder order) {
    std::vector<SceneObject*> children;
    for (const auto& child : object.Children())
        if (child->IsActiveSelf()) children.push_back(child.get());
    if (order == ChildOrder::ByName) std::ranges::stable_sort(children, {}, &SceneObject::name);
    return children;
}

void TableLayout::Reposition() {
    const std::vector<SceneObject*> children = ChildrenOf(Owner(), order);
    const size_t perRow = columns > 0 ? static_cast<size_t>(columns) : std::max<size_t>(1, children.size());
    std::vector<Bounds> bounds;
    std::vector<float> widths(perRow), heights(children.size() / perRow + 1);
    for (size_t i = 0; i < children.size(); i++) {
        bounds.push_back(Widget::BoundsBelow(*children[i], &GetTransform()));
        widths[i % perRow] = std::max(widths[i % perRow], bounds[i].Size().x);
        heights[i / perRow] = std::max(heights[i / perRow], bounds[i].Size().y);
    }
    float x = 0, y = 0;
    for (size_t i = 0; i < children.size(); i++) {
        const size_t column = i % perRow, row = i / perRow;
        if (column == 0) {
            x = 0;
            if (row > 0) y -= heights[row - 1] + 2 * padding.y;
        }
        Transform& child = children[i]->transform;
        const Vector3 corner{x + padding.x, y - padding.y, 0}; // top left of the cell
        const Vector3 way = corner - Vector3{bounds[i].min.x, bounds[i].max.y, 0};
        child.SetLocalPosition(child.LocalPosition() + way);
        x += widths[column] + 2 * padding.x;
    }
}

void GridLayout::Reposition() {
    int index = 0;
    for (SceneObject* child : TableLayout::ChildrenOf(Owner(), order)) {
        const int column = columns > 0 ? index % columns : index, row = columns > 0 ? index / columns : 0;
        child->transform.SetLocalPosition({static_cast<float>(column) * cell.x,
                                           -static_cast<float>(row) * cell.y,
                                           child->transform.LocalPosition().z});
        index++;
    }
}
