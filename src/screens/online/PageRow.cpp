#include "screens/online/PageRow.h"

#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(PageRow)

// Where the middle of the window is for the pages.
Vector3 PageRow::Middle() const {
    const ScrollView* view = pages.parent ? pages.parent->GetAbove<ScrollView>() : nullptr;
    return view ? pages.parent->transform.PointToLocal(view->GetPanel().WorldCenter()) : Vector3{};
}

void PageRow::Show(int inTheMiddle) {
    pages.HideUnused();
    const int count = pages.usedCount();
    current = std::clamp(inTheMiddle, 0, std::max(0, count - 1));
    if (ScrollView* view = pages.parent ? pages.parent->GetAbove<ScrollView>() : nullptr) view->Stop();
    framesToSettle = 3;
    Place();
    dots.ClearPool(false);
    for (int i = 0; count > 1 && i < count; i++)
        dots.NextElement<Widget>();
    dots.HideUnused();
    Arrange();
}

void PageRow::Place() {
    const Vector3 middle = Middle();
    for (int i = 0; i < pages.usedCount(); i++)
        pages.UsedObjects()[static_cast<size_t>(i)]->transform.SetLocalPosition(
            {middle.x + static_cast<float>((i - current) * pageWidth), middle.y, 0});
}

void PageRow::OnFrame(float) {
    if (framesToSettle > 0) {
        framesToSettle--;
        Place();
    }
    Arrange();
}

void PageRow::Arrange() {
    const Vector3 middle = Middle();
    const float whole = static_cast<float>(pages.usedCount() * pageWidth), half = std::floor(whole / 2);
    float nearest = INFINITY;
    for (size_t i = 0; i < pages.UsedObjects().size(); i++) {
        SceneObject& page = *pages.UsedObjects()[i];
        Vector3 place = page.transform.LocalPosition();
        float x = place.x - middle.x;
        if (wraps && std::fabs(x) > half) {
            place.x -= std::copysign(whole, x);
            x -= std::copysign(whole, x);
        }
        place.y = middle.y;
        page.transform.SetLocalPosition(place);
        const float aside = std::min(1.0f, std::fabs(x) / static_cast<float>(pageWidth));
        const float scale = std::lerp(1.0f, sideScale, aside);
        page.transform.SetLocalScale({scale, scale, 1});
        UITools::SetAlpha(&page, std::lerp(1.0f, sideAlpha, aside));
        if (std::fabs(x) >= nearest) continue;
        nearest = std::fabs(x);
        current = static_cast<int>(i);
    }
    for (size_t i = 0; i < dots.UsedObjects().size(); i++) {
        const bool isCurrent = static_cast<int>(i) == current;
        const SceneObject& dot = *dots.UsedObjects()[i];
        dot.Get<Widget>()->SetWidth(isCurrent ? 28 : 10);
        UITools::SetActive(dot.Find("Current"), isCurrent);
        UITools::SetActive(dot.Find("Other"), !isCurrent);
    }
}
