#include "ui/layout/KoruUIHorizontalLayout.h"

#include "engine/core/SceneObject.h"
#include "engine/text/Compare.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Widget.h"
#include "ui/navigation/NavigationManager.h"

#include <algorithm>

DESCRIBED(KoruUIHorizontalLayout)

void KoruUIHorizontalLayout::OnCreated() {
    InterfaceRoot::OnResize().Add(this, &KoruUIHorizontalLayout::OnScreenResize);
    NavigationManager::onLayerChanged->Add(this, &KoruUIHorizontalLayout::OnScreenResize);
}

void KoruUIHorizontalLayout::OnScreenResize() {
    if (IsActive()) LayoutTimes(2);
}

// Anchors may have given the container another width.
void KoruUIHorizontalLayout::OnLateFrame(float) {
    if (container && container->Width() != laidWidth) Layout();
}

std::vector<Widget*> KoruUIHorizontalLayout::children() const {
    std::vector<Widget*> found;
    for (const auto& child : Owner().Children())
        if (Widget* widget = child->Get<Widget>(); widget && (!hideInactive || child->IsActive()))
            found.push_back(widget);
    if (sorted)
        std::ranges::stable_sort(found, [](const Widget* a, const Widget* b) {
            return Text::Compare(a->Owner().name, b->Owner().name) < 0;
        });
    return found;
}

void KoruUIHorizontalLayout::Layout() {
    const std::vector<Widget*> row = children();
    if (!IsActive() || !container || row.empty()) return;
    laidWidth = container->Width();
    const int count = static_cast<int>(row.size());
    const int place = (container->Width() - (count - 1) * padding) / count;
    float x = container->LocalRect().x;
    for (Widget* child : row) {
        if (!keepOriginalWidth) child->SetWidth(place);
        const Vector3 now = child->GetTransform().LocalPosition();
        child->GetTransform().SetLocalPosition(
            {x + child->PivotOffset().x * static_cast<float>(child->Width()), now.y, now.z});
        x += static_cast<float>(place + padding);
    }
}

void KoruUIHorizontalLayout::LayoutTimes(int times) {
    StopRoutines();
    Start(DoLayout(times));
}

Routine KoruUIHorizontalLayout::DoLayout(int times) {
    for (int i = 0; i < times; i++) {
        Layout();
        co_await NextFrame{};
    }
}
