#pragma once

#include "engine/widgets/ScrollView.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UIElementPool.h"

// For a screen that opens: the row of cards stands at its left end at once, though it still finds its size.
inline Routine BeginAtLeft(const UIElementPool& cards, Ref<ScrollView> scrollView, float padding) {
    const Ref<Widget> first =
        cards.UsedObjects().empty() ? nullptr : cards.UsedObjects().front()->Get<Widget>();
    for (int i = 0; i < 3; i++) {
        UITools::AlignToLeftOnScroll(first, scrollView, padding, true);
        co_await NextFrame{};
    }
}
