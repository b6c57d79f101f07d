#include "display/messages/UIScoreLabelsControl.h"

#include "display/TableMarker.h"
#include "engine/data/Copy.h"
#include "engine/widgets/InterfaceRoot.h"

DESCRIBED(UIScoreLabelsControl)

UIAnimatedScoreLabel& UIScoreLabelsControl::GetScoreLabel() {
    if (scoreLabels.empty()) scoreLabels = {scoreLabelTemplate};
    for (const Ref<UIAnimatedScoreLabel>& label : scoreLabels)
        if (!label->isInAnimation()) return *label;
    UIAnimatedScoreLabel& another = Copy(*scoreLabelTemplate, &Owner());
    another.Stop();
    scoreLabels.emplace_back(&another);
    return another;
}

void UIScoreLabelsControl::Show(const std::string& text, Vector3 place, int player, Completion<> onComplete) {
    const auto seat = static_cast<size_t>(player);
    const Camera* eye = Camera::Main();
    if (!eye || seat >= playerScores.size() || !playerScores[seat] || !playerScores[seat]->Owner().IsActive())
        return onComplete();
    const Vector3 pixel = TableMarker::ScreenPoint(*eye, place);
    const InterfaceRoot& root = *InterfaceRoot::Current();
    // It begins inside the picture, where the pocket may not be.
    constexpr Vector2 half{80, 40}; // of a short word
    const Vector3 from =
        TableMarker::KeepInside({-root.Width() / 2, -root.Height() / 2, root.Width(), root.Height()}, half,
                                root.ScreenToWorld({pixel.x, pixel.y}));
    GetScoreLabel().ShowWorldPos(text, from, playerScores[seat]->WorldCenter(), std::move(onComplete));
}

void UIScoreLabelsControl::StopAll() {
    for (const Ref<UIAnimatedScoreLabel>& label : scoreLabels)
        label->Stop();
}
