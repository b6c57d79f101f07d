#include "engine/widgets/SafeFrame.h"

#include "engine/core/SceneObject.h"
#include "engine/widgets/InterfaceRoot.h"

#include <algorithm>

DESCRIBED(SafeFrame)

void SafeFrame::Fit() {
    Box* box = Get<Box>();
    InterfaceRoot* root = GetAbove<InterfaceRoot>();
    if (!box || !root) return;
    const Screen::Margins& safe = Screen::Current().SafeArea();
    const auto distance = [this](float edge) { return std::max(margin, edge > 0 ? edge + gap : 0); };
    box->AnchorTo(root->Owner(), distance(safe.left), distance(safe.right), distance(safe.bottom),
                  distance(safe.top));
}
