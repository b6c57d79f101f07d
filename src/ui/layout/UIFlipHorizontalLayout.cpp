#include "ui/layout/UIFlipHorizontalLayout.h"

#include "engine/core/SceneObject.h"
#include "ui/widgets/UISprite.h"

DESCRIBED(UIFlipHorizontalLayout)

void UIFlipHorizontalLayout::SetOrientation(Orientation wanted) {
    if (wanted == orientation) return;
    Mirror();
    orientation = wanted;
}

void UIFlipHorizontalLayout::Mirror() {
    Widget* own = Get<Widget>();
    if (!own) return;
    const float width = static_cast<float>(own->Width()), middle = (1 - 2 * own->PivotOffset().x) * width;
    for (const auto& object : Owner().Children()) {
        Widget* child = object->Get<Widget>();
        if (!child) continue;
        const Vector3 now = object->transform.LocalPosition();
        const float beyond = object->transform.LocalScale().x * (2 * child->PivotOffset().x - 1) *
                             static_cast<float>(child->Width());
        object->transform.SetLocalPosition({middle - now.x + beyond, now.y, now.z});
        FlipSprite(*child);
        if (auto* inner = object->Get<UIFlipHorizontalLayout>())
            inner->Mirror();
        else
            FlipPivotPreserveChildPositions(*child);
        child->MarkAsChanged();
    }
    FlipPivotPreserveChildPositions(*own);
    own->MarkAsChanged();
}

void UIFlipHorizontalLayout::FlipSprite(Widget& widget) {
    using UVType = UISprite::UVType;
    auto* sprite = dynamic_cast<UISprite*>(&widget);
    if (!sprite) return;
    if (sprite->GetType() == UISprite::Type::SlicedShear) {
        const Vector2 edges = sprite->leftRightShear();
        if (sprite->shearSetupType() == UISprite::ShearSetupType::LeftRightSeparate)
            sprite->SetShearRight(-edges.x);
        sprite->SetShear({-edges.y, sprite->Shear().y});
    }
    if (sprite->GetUVType() == UVType::SwapXY)
        sprite->SetUVType(UVType::SwapY);
    else if (sprite->GetUVType() == UVType::SwapY)
        sprite->SetUVType(UVType::SwapXY);
}

void UIFlipHorizontalLayout::FlipPivotPreserveChildPositions(Widget& widget) {
    const int pivot = static_cast<int>(widget.GetPivot()), column = pivot % 3;
    const Vector3 way{(2 * widget.PivotOffset().x - 1) * static_cast<float>(widget.Width()), 0, 0};
    for (const auto& child : widget.Owner().Children())
        child->transform.SetLocalPosition(child->transform.LocalPosition() + way);
    widget.SetPivot(static_cast<Widget::Pivot>(pivot - column + (2 - column)));
}
