#include "ui/tools/UITools.h"

#include "base/MathEx.h"
#include "base/Vector3Ex.h"
#include "engine/text/Casing.h"
#include "engine/text/Format.h"
#include "engine/widgets/InterfaceRoot.h"

#include <cmath>
#include <numbers>

// ---- Visibility ----

void UITools::SetActive(const Ref<SceneObject>& object, bool active) {
    if (object && object->IsActiveSelf() != active) object->SetActive(active);
}

void UITools::SetActive(const Ref<Component>& component, bool active) {
    if (component) SetActive(&component->Owner(), active);
}

void UITools::SetEnabled(const Ref<Component>& component, bool enabled) {
    if (component) component->SetOn(enabled);
}

// ---- Texts ----

void UITools::ChangeText(const Ref<Label>& label, std::string_view text) {
    if (label && label->Text() != text) label->SetText(text);
}

void UITools::ChangeTextUpper(const Ref<Label>& label, std::string_view text) {
    ChangeText(label, Text::Upper(text));
}

void UITools::ChangeTextUpper(const Ref<Label>& label) {
    if (label) ChangeTextUpper(label, label->Text());
}

// ---- Sprites, colours, places. Widgets compare what they are given. ----

void UITools::ChangeSprite(const Ref<UISprite>& sprite, std::string_view spriteName) {
    if (sprite) sprite->SetSpriteName(spriteName);
}

void UITools::ChangeSprite(const std::vector<Ref<UISprite>>& sprites, std::string_view spriteName) {
    for (const auto& sprite : sprites)
        ChangeSprite(sprite, spriteName);
}

void UITools::SetFill(const Ref<UISprite>& sprite, float fill) {
    if (!sprite) return;
    sprite->SetFillAmount(fill);
    SetEnabled(Ref<Component>(sprite), fill > 0); // a bar with whole ends would leave a dot
}

void UITools::SetFill(const std::vector<Ref<UISprite>>& sprites, float fill) {
    for (const auto& sprite : sprites)
        SetFill(sprite, fill);
}

void UITools::LerpFill(const Ref<UISprite>& sprite, float fill, float delta) {
    if (sprite) SetFill(sprite, Lerp(sprite->FillAmount(), fill, delta));
}

void UITools::LerpFill(const std::vector<Ref<UISprite>>& sprites, float fill, float delta) {
    for (const auto& sprite : sprites)
        LerpFill(sprite, fill, delta);
}

void UITools::SetColor(const Ref<Widget>& widget, Color color) {
    if (widget && !(widget->GetColor() == color)) widget->SetColor(color);
}

void UITools::ChangeColor(const std::vector<Ref<Widget>>& widgets, Color color) {
    for (const auto& widget : widgets)
        ChangeColor(widget, color);
}

void UITools::SetAlpha(const Ref<Widget>& widget, float alpha) {
    if (widget) widget->SetAlpha(alpha);
}

void UITools::SetAlpha(const Ref<SceneObject>& object, float alpha) {
    if (object) SetAlpha(object->Get<Widget>(), alpha);
}

void UITools::SetScale(const Ref<Widget>& widget, float scale) {
    if (widget) widget->GetTransform().SetLocalScale({scale, scale, 1});
}

void UITools::SetPosition(const Ref<Widget>& widget, Vector3 position) {
    if (widget) widget->GetTransform().SetLocalPosition(position);
}

void UITools::SetPositionX(const Ref<Widget>& widget, float x) {
    if (!widget) return;
    const Vector3 now = widget->GetTransform().LocalPosition();
    SetPosition(widget, {x, now.y, now.z});
}

void UITools::SetScreenPosition(const Ref<Widget>& widget, Vector2 screenPoint) {
    const InterfaceRoot* root = InterfaceRoot::Current();
    if (widget && root) widget->GetTransform().SetPosition(root->ScreenToWorld(screenPoint));
}

void UITools::ResetAlphaScale(const Ref<Component>& component) {
    if (!component) return;
    component->GetTransform().SetLocalScale({1, 1, 1});
    SetAlpha(component->Get<Widget>(), 1);
}

void UITools::ResetAlphaScale(const std::vector<Ref<Widget>>& widgets) {
    for (const auto& widget : widgets)
        ResetAlphaScale(widget);
}

void UITools::ResetAlphaScalePos(const Ref<Widget>& widget) {
    SetPosition(widget, {});
    ResetAlphaScale(widget);
}

void UITools::ResetAlphaScalePos(const std::vector<Ref<Widget>>& widgets) {
    for (const auto& widget : widgets)
        ResetAlphaScalePos(widget);
}

// ---- Styles and animations ----

void UITools::ChangeStyle(const Ref<UIStyledItem>& item, const std::string& styleName) {
    if (item) item->SetStyle(styleName);
}

void UITools::ChangeStyle(const std::vector<Ref<UIStyledItem>>& items, const std::string& styleName) {
    for (const auto& item : items)
        ChangeStyle(item, styleName);
}

void UITools::ChangeStyle(const Ref<Widget>& widget, const std::string& styleName) {
    if (widget) ChangeStyle(widget->Get<UIStyledItem>(), styleName);
}

void UITools::HideAndApply(const std::vector<Ref<Widget>>& widgetsToHide,
                           const UIStyledItem::StyleSet& styleSet) {
    styleSet.Apply(widgetsToHide);
}

void UITools::StopAnimations(const std::vector<Ref<UIAnimationElement>>& elements) {
    for (const auto& element : elements)
        Stop(element);
}

void UITools::PlayAnimation(const Ref<UIAnimationElement>& element) {
    if (element) element->Play();
}

// ---- Transforms ----

void UITools::CopyWorldPositionRotationFromTo(const Ref<SceneObject>& objectToSet,
                                              const Ref<SceneObject>& positionObject) {
    if (objectToSet && positionObject)
        objectToSet->transform.SetPose(positionObject->transform.Position(),
                                       positionObject->transform.Rotation());
}

void UITools::CopyWorldPositionRotationScaleFromTo(const Ref<SceneObject>& objectToSet,
                                                   const Ref<SceneObject>& positionObject) {
    CopyWorldPositionRotationFromTo(objectToSet, positionObject);
    if (objectToSet && positionObject)
        objectToSet->transform.SetLocalScale(positionObject->transform.LocalScale());
}

void UITools::FillTransformsWithName(std::vector<Ref<SceneObject>>& listToFill, const SceneObject& root,
                                     std::string_view name, bool includeChildren) {
    for (const auto& child : root.Children()) {
        if (child->name == name) listToFill.emplace_back(child.get());
        if (includeChildren) FillTransformsWithName(listToFill, *child, name, true);
    }
}

// ---- Lines and overlap ----

namespace {

Quaternion TurnTowards(Vector3 start, Vector3 end) {
    const float angle =
        std::acos(Clamp((end - start).Normalized().y, -1.0f, 1.0f)) * 180 / std::numbers::pi_v<float>;
    return Quaternion::AngleAxis(start.x < end.x ? -angle : angle, Axis::forward);
}

// The sprite's own left edge tells how many units make a length in the world, however it is turned.
void StretchTo(UISprite& sprite, float worldLength) {
    const Box::Corners corners = sprite.WorldCorners();
    const float now = Distance(corners[0], corners[1]);
    if (now > 0)
        sprite.SetHeight(MathEx::RoundToInt(worldLength * static_cast<float>(sprite.Height()) / now));
}

} // namespace

void UITools::Line(const Ref<UISprite>& sprite, Vector3 start, Vector3 end) {
    if (!sprite) return;
    StretchTo(*sprite, Distance(start, end));
    sprite->GetTransform().SetPose(start, TurnTowards(start, end));
}

void UITools::LineLocalSpace(const Ref<Widget>& sprite, Vector3 start, Vector3 end, float maxLength) {
    if (!sprite) return;
    sprite->SetHeight(MathEx::RoundToInt(std::min(maxLength, Distance(start, end))));
    sprite->GetTransform().SetLocalPosition(start);
    sprite->GetTransform().SetLocalRotation(TurnTowards(start, end));
}

bool UITools::IsOverlap(const Ref<Widget>& w1, const Ref<Widget>& w2) {
    if (!w1 || !w2) return false;
    const Box::Corners sides = w2->LocalCorners();
    for (const Vector3& corner : w1->WorldCorners()) {
        const Vector3 point = w2->GetTransform().PointToLocal(corner);
        const auto isBeside = [&](Vector3 axis) { // on one side of all four edges, or on an edge
            for (size_t i = 0; i < 4; i++)
                if (!Vector3Ex::IsRight(sides[i], sides[(i + 1) % 4], point, axis)) return false;
            return true;
        };
        if (isBeside(Axis::forward) || isBeside(-Axis::forward)) return true;
    }
    return false;
}

// ---- Small change ----

std::string UITools::BreakCamelCaseToken(std::string_view token, std::string_view separator) {
    const auto isWord = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
    std::string text;
    for (size_t i = 0; i < token.size(); i++) {
        if (token[i] >= 'A' && token[i] <= 'Z' && i > 0 && isWord(token[i - 1])) text += separator;
        text += token[i];
    }
    return text;
}

std::string UITools::SignedToString(double number, std::string_view format) {
    const std::string pattern = format.empty() ? "{0}" : "{0:" + std::string(format) + "}";
    return (number > 0 ? "+" : "") + Text::Format(pattern, number);
}
