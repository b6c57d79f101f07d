/*
 * Shows the coach's dialog over a background that fades to dark, and runs short messages that hide
 * themselves. ShowOk stores the callback, fills the labels and pushes dialogSceneObject as a modal
 * layer; OnOk then gives the answer. MessageDisplay takes no part in the history and only fades
 * its own label and background.
 */
#include "ui/navigation/TrainerDialogLayer.h"

#include "engine/core/Operations.h"
#include "engine/widgets/Tween.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(TrainerDialogLayer)
DESCRIBED(MessageDisplay)

namespace {

void FadeTo(const Ref<Widget>& widget, float alpha, float seconds) {
    if (widget) BeginTween<AlphaTween>(widget->Owner(), seconds, alpha);
}

} // namespace

TrainerDialogLayer* TrainerDialogLayer::instance() {
    NavigationManager* screens = NavigationManager::instance();
    // Asked of the manager only while nothing is registered; the search may make the screen from
    // its template.
    if (!*current && screens) *current = screens->GetObject<TrainerDialogLayer>();
    return current->Get();
}

void TrainerDialogLayer::OnCreated() {
    *current = this;
    // Content's darkness is noted here, before ShowOk changes the alpha, so that later dialogs can
    // fade back to it.
    if (background) backgroundAlpha = background->Alpha();
}

void TrainerDialogLayer::ShowOk(const L10NString& title, const L10NString& text, const L10NString& ok,
                                OnDialogComplete onCompleteDialog, std::optional<float> bgAlpha) {
    onDialogComplete = std::move(onCompleteDialog);
    Loc::ChangeText(textLabel, text);
    UITools::ChangeText(titleLabel, title.ToString());
    UITools::SetActive(titleLabel, !title.ToString().empty()); // the text then stands in the middle
    UITools::SetAlpha(background, 0.01f);
    FadeTo(background, bgAlpha.value_or(backgroundAlpha), 0.5f);
    Loc::ChangeText(okLabel, ok);
    NavigationManager::instance()->PushModal(dialogSceneObject.Get());
    // Stopped first, so that the animation starts over when the dialog is shown again while it
    // still plays.
    UITools::StopAnimations(inAnimation);
    UITools::PlayAnimation(inAnimation);
}

void TrainerDialogLayer::ShowOk(const L10NString& text, const L10NString& ok,
                                OnDialogComplete onCompleteDialog) {
    ShowOk(Loc::Empty(), text, ok, std::move(onCompleteDialog));
}

void TrainerDialogLayer::OnOk() {
    if (onDialogComplete)
        onDialogComplete(true);
    else
        NavigationManager::instance()->Pop(true, true);
}

void TrainerDialogLayer::ListOperations(OperationList& list) { list.Add("OnOk", &TrainerDialogLayer::OnOk); }

Routine MessageDisplay::DoShowMessage() {
    constexpr float fade = 0.2f, stay = 2.2f, darkness = 0.67578125f;
    UITools::SetAlpha(label, 0);
    UITools::SetAlpha(bck, 0);
    FadeTo(label, 1, fade);
    FadeTo(bck, darkness, fade);
    // The wait starts together with the fade in: 0.2 seconds of fading, 2.0 fully visible, then
    // 0.2 fading out, 2.4 in all.
    co_await Seconds{stay};
    FadeTo(label, 0, fade);
    FadeTo(bck, 0, fade);
    // Hiding the object at once would cut off the fade out.
    co_await Seconds{fade};
    Owner().SetActive(false);
}
