#pragma once

#include "base/Vector.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "engine/widgets/Arranger.h"

#include <vector>

class SceneObject;

enum class ChildOrder { AsTheyStand, ByName };
ENUM_NAMES(ChildOrder, AsTheyStand, ByName)

// Places its visible children in rows from the top left, each column as wide and each row as high as what is
// in it needs.
class TableLayout : public Arranger {
public:
    int columns = 0; // 0: all in one row
    Vector2 padding; // round every cell
    ChildOrder order = ChildOrder::AsTheyStand;

    void Reposition() override;

    // The active children in that order; names compare character by character.
    static std::vector<SceneObject*> ChildrenOf(const SceneObject& object, ChildOrder order);

    FIELDS(TableLayout, Component, columns, padding, order)
};

// Places the origins of its visible children in cells of one size.
class GridLayout : public Arranger {
public:
    Vector2 cell{200, 200};
    int columns = 0; // 0: all in one row
    ChildOrder order = ChildOrder::AsTheyStand;

    void Reposition() override;

    FIELDS(GridLayout, Component, cell, columns, order)
};
