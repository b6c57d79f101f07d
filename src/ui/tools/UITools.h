#pragma once

#include "base/Random.h"
#include "engine/widgets/Label.h"
#include "ui/animation/UIAnimationElement.h"
#include "ui/style/UIStyledItem.h"
#include "ui/widgets/UISprite.h"

#include <string>
#include <string_view>
#include <vector>

class ScrollView;

// Changes what is shown. A target that is missing or destroyed is skipped, and a value that is already there
// is not written again, so all of it can be called every frame. Where nothing is compared, the name is Change
// or Reset.
class UITools {
public:
    // ---- Visibility: the object's own flag ----
    static void SetActive(const Ref<SceneObject>& object, bool active);
    static void SetActive(const Ref<Component>& component, bool active);
    template<class T> static void SetActive(const std::vector<Ref<T>>& list, bool active) {
        for (const Ref<T>& item : list)
            SetActive(item, active);
    }
    static void SetEnabled(const Ref<Component>& component, bool enabled);
    static bool IsActiveSelf(const Ref<SceneObject>& object) { return object && object->IsActiveSelf(); }

    // ---- Texts ----
    static void ChangeText(const Ref<Label>& label, std::string_view text);
    static void ChangeText(const Ref<Label>& label, int64_t number) {
        ChangeText(label, std::to_string(number));
    }
    static void ChangeTextUpper(const Ref<Label>& label, std::string_view text);
    static void ChangeTextUpper(const Ref<Label>& label); // its own
    static void ClearText(const Ref<Label>& label) { ChangeText(label, ""); }
    template<class Text> static void ChangeText(const std::vector<Ref<Label>>& labels, const Text& text) {
        for (const Ref<Label>& label : labels)
            ChangeText(label, text);
    }
    static void ChangeTextUpper(const std::vector<Ref<Label>>& labels, std::string_view text) {
        for (const Ref<Label>& label : labels)
            ChangeTextUpper(label, text);
    }

    // ---- Sprites, colours, places ----
    static void ChangeSprite(const Ref<UISprite>& sprite, std::string_view spriteName);
    static void ChangeSprite(const std::vector<Ref<UISprite>>& sprites, std::string_view spriteName);
    static void SetFill(const Ref<UISprite>& sprite, float fill);
    static void SetFill(const std::vector<Ref<UISprite>>& sprites, float fill);
    static void LerpFill(const Ref<UISprite>& sprite, float fill, float delta); // a part of the way there
    static void LerpFill(const std::vector<Ref<UISprite>>& sprites, float fill, float delta);
    static void SetColor(const Ref<Widget>& widget, Color color);
    static void ChangeColor(const Ref<Widget>& widget, Color color) { SetColor(widget, color); }
    static void ChangeColor(const std::vector<Ref<Widget>>& widgets, Color color);
    static void SetAlpha(const Ref<Widget>& widget, float alpha);
    static void SetAlpha(const Ref<SceneObject>& object, float alpha); // of its widget
    static void SetScale(const Ref<Widget>& widget, float scale);
    static void SetPosition(const Ref<Widget>& widget, Vector3 position); // the local one
    static void SetPositionX(const Ref<Widget>& widget, float x);
    static void SetScreenPosition(const Ref<Widget>& widget, Vector2 screenPoint);
    static void ResetAlphaScale(const Ref<Component>& component);
    static void ResetAlphaScale(const std::vector<Ref<Widget>>& widgets);
    static void ResetAlphaScalePos(const Ref<Widget>& widget);
    static void ResetAlphaScalePos(const std::vector<Ref<Widget>>& widgets);

    // ---- Styles and animations ----
    static void ChangeStyle(const Ref<UIStyledItem>& item, const std::string& styleName);
    static void ChangeStyle(const std::vector<Ref<UIStyledItem>>& items, const std::string& styleName);
    static void ChangeStyle(const Ref<Widget>& widget, const std::string& styleName);
    static void HideAndApply(const std::vector<Ref<Widget>>& widgetsToHide,
                             const UIStyledItem::StyleSet& styleSet);
    template<class... Elements>
    requires(std::is_convertible_v<Elements, Ref<UIAnimationElement>>&&...) static void StopAnimations(
        const Elements&... elements) {
        (Stop(elements), ...);
    }
    static void StopAnimations(const std::vector<Ref<UIAnimationElement>>& elements);
    static void PlayAnimation(const Ref<UIAnimationElement>& element);

    // ---- Transforms ----
    static void CopyWorldPositionRotationFromTo(const Ref<SceneObject>& objectToSet,
                                                const Ref<SceneObject>& positionObject);
    static void CopyWorldPositionRotationScaleFromTo(const Ref<SceneObject>& objectToSet,
                                                     const Ref<SceneObject>& positionObject);
    static void FillTransformsWithName(std::vector<Ref<SceneObject>>& listToFill, const SceneObject& root,
                                       std::string_view name, bool includeChildren);

    // ---- Scrolling lists: eases an element to an edge of the window, or to its middle ----
    enum class ScrollPlace { Center, BottomLeft, TopLeft, TopRight };
    static void CenterOnScroll(const Ref<SceneObject>& target, const Ref<ScrollView>& mScrollView,
                               float springStrength, bool alignImediate);
    static void CenterWidgetOnScroll(const Ref<Widget>& target, const Ref<ScrollView>& mScrollView,
                                     float springStrength);
    static void AlignToLeftOnScroll(const Ref<Widget>& target, const Ref<ScrollView>& mScrollView,
                                    float padding, bool alignImediate);
    static void AlignToTopOnScroll(const Ref<Widget>& target, const Ref<ScrollView>& mScrollView,
                                   float padding, float springStrength);
    // At once, and again until the new rows of a list have found their places.
    static Routine DoShowTop(Ref<SceneObject> firstRow, Ref<ScrollView> mScrollView);
    // The same in each of some frames, for lists that still find their size.
    static Routine DoCenterOnScroll(Ref<SceneObject> target, Ref<ScrollView> mScrollView, int repeats);
    static Routine DoAlignToTopOnScroll(Ref<Widget> target, Ref<ScrollView> mScrollView, float padding,
                                        int repeats);
    static Routine DoAlignToLeftOnScroll(Ref<Widget> target, Ref<ScrollView> mScrollView, float padding,
                                         int repeats);

    // ---- Lines and overlap ----
    // Stretches a sprite, whose pivot is at its bottom and whose picture points up, from one point to
    // another.
    static void Line(const Ref<UISprite>& sprite, Vector3 start, Vector3 end);
    static void LineLocalSpace(const Ref<Widget>& sprite, Vector3 start, Vector3 end, float maxLength);
    // Whether a corner of the first lies in the second. A cross has none.
    static bool IsOverlap(const Ref<Widget>& w1, const Ref<Widget>& w2);
    static bool IsAnyOverlap(const Ref<Widget>& w1, const Ref<Widget>& w2) {
        return IsOverlap(w1, w2) || IsOverlap(w2, w1);
    }

    // ---- Small change ----
    static std::string BreakCamelCaseToken(std::string_view token, std::string_view separator);
    static std::string SignedToString(double number, std::string_view format = {}); // "+5", "0", "-5"
    template<class List> static auto First(const List& list) {
        return list.empty() ? typename List::value_type{} : list.front();
    }
    template<class List> static auto Last(const List& list) {
        return list.empty() ? typename List::value_type{} : list.back();
    }
    template<class List> static void Shuffle(List& list, Random& stream = Chance::Looks()) {
        for (size_t n = list.size(); n > 1; n--)
            std::swap(list[n - 1], list[static_cast<size_t>(stream.Range(0, static_cast<int>(n)))]);
    }
    static Routine DoRepeat(std::function<void()> step, int repeats); // once a frame

private:
    static void AlignOnScroll(const Ref<Widget>& target, const Ref<ScrollView>& mScrollView,
                              ScrollPlace place, Vector2 padding, float springStrength, bool alignImediate);
    static void Stop(const Ref<UIAnimationElement>& element) {
        if (element) element->Stop();
    }
};
