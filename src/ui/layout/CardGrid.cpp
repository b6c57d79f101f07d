#include "ui/layout/CardGrid.h"

#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/TableLayout.h"
#include "engine/widgets/Widget.h"
#include "ui/widgets/UIElementPool.h"

int CardGrid::CardWidth() {
    const InterfaceRoot* root = InterfaceRoot::Current();
    return root && root->Width() < 1040 ? 224 : 248;
}

void CardGrid::FitCards(const UIElementPool& cards) {
    constexpr int gap = 16;
    const int width = CardWidth();
    if (auto* grid = cards.parent ? cards.parent->Get<GridLayout>() : nullptr)
        grid->cell.x = static_cast<float>(width + gap);
    for (const Ref<SceneObject>& card : cards.UsedObjects())
        if (auto* widget = card ? card->Get<Widget>() : nullptr) widget->SetSize(width, widget->Height());
}
