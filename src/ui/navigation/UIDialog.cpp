/*
 * Runs one shared dialog for questions, messages, sign-in and rating. Each variant sets its button
 * labels and calls Show, which chooses the buttons, stores the callback and pushes
 * dialogSceneObject as a modal layer. OnOk and OnCancel pass the answer on, or pop the dialog when
 * there is no callback; a callback therefore has to pop it itself. ShowRate brings its own
 * callback that does so.
 */
#include "ui/navigation/UIDialog.h"

#include "engine/core/Operations.h"
#include "foundation/analytics/Analytics.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/core/KoruSupportMenu.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <array>

DESCRIBED(UIDialog)

namespace {
constexpr std::array rateTexts{
    "If you like this game, please Rate It! More ratings means more New Features!",
    "By rating this game you are helping us to keep adding new stuff to make it better!",
    "Like this Game? Give your support by Rating!",
    "We hope you enjoy this game! Please support us by Rating!",
};
}

UIDialog* UIDialog::instance() {
    NavigationManager* screens = NavigationManager::instance();
    // The manager is searched only while no dialog is registered, and the result is kept for later
    // calls.
    if (!*current && screens) *current = screens->GetObject<UIDialog>();
    return current->Get();
}

void UIDialog::Show(const L10NString& header, const L10NString& text,
                    const std::vector<Ref<SceneObject>>& buttons, OnDialogComplete whenDone) {
    // All four buttons are set each time, so none is left over from the last use. ShowYesNo passes
    // yes and no, which turns ok and sign-in off.
    for (const Ref<SceneObject>& button : {yesObject, noObject, okObject, signInObject})
        UITools::SetActive(button, std::ranges::count(buttons, button) > 0);
    onDialogComplete = std::move(whenDone);
    Loc::ChangeText(headerLabel, header);
    Loc::ChangeText(textLabel, text);
    NavigationManager::instance()->PushModal(dialogSceneObject.Get());
}

void UIDialog::ShowYesNo(const L10NString& header, const L10NString& text, const L10NString& yes,
                         const L10NString& no, OnDialogComplete onCompleteDialog) {
    Loc::ChangeText(yesLabel, yes);
    Loc::ChangeText(noLabel, no);
    Show(header, text, {yesObject, noObject}, std::move(onCompleteDialog));
}

void UIDialog::ShowOk(const L10NString& header, const L10NString& text, const L10NString& ok,
                      OnDialogComplete onCompleteDialog) {
    Loc::ChangeText(okLabel, ok);
    Show(header, text, {okObject}, std::move(onCompleteDialog));
}

void UIDialog::ShowSignIn(const L10NString& header, const L10NString& text, const L10NString& no,
                          OnDialogComplete onCompleteDialog) {
    // Only the refusing button gets a text here; the sign-in button keeps the one it has.
    Loc::ChangeText(noLabel, no);
    Show(header, text, {noObject, signInObject}, std::move(onCompleteDialog));
}

void UIDialog::OnOk() {
    if (const auto call = onDialogComplete) {
        call(true);
        onDialogComplete = nullptr;
    } else {
        NavigationManager::instance()->Pop(true, true);
    }
}

void UIDialog::OnCancel() {
    // A copy is called, so the callback may show the dialog again and replace onDialogComplete
    // while it runs.
    if (const auto call = onDialogComplete)
        call(false);
    else
        NavigationManager::instance()->Pop(true, true);
}

void UIDialog::ShowRate(OnDialogComplete onCompleteDialog) {
    ShowYesNo(L10N("your support counts!").ToTitle(), L10N(KoruFormat::RandomFrom(rateTexts)),
              L10N("rate").ToTitle(), L10N("later").ToTitle(),
              [self = Ref(this), onCompleteDialog](bool isYes) {
                  if (self) self->OnRateDone(isYes);
                  if (onCompleteDialog) onCompleteDialog(isYes);
              });
    // Counts the opening of the question, whatever the answer will be.
    Analytics::RateEvent(Analytics::RateEvent::RateType::RateOpen).Send();
}

void UIDialog::OnRateDone(bool success) {
    if (success) KoruSupportMenu::instance()->showRateApp(ConfigBase::instance()->rateProvider);
    // Popped after either answer, and by force, so that the dialog goes even when it is the last
    // layer.
    NavigationManager::instance()->Pop(true, true);
}

void UIDialog::ListOperations(OperationList& list) {
    list.Add("OnOk", &UIDialog::OnOk);
    list.Add("OnCancel", &UIDialog::OnCancel);
}
