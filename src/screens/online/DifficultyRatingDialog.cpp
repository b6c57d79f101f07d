/*
 * Lets the player pick one of the configured difficulties and hands it to a callback. Show stores
 * the callback and pushes the dialog, OnEnabled makes a button for each descriptor as far as the
 * pool supplies them, and a press closes the dialog before it reports.
 */
#include "screens/online/DifficultyRatingDialog.h"

#include "engine/core/Operations.h"
#include "foundation/localisation/L10NString.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(DifficultyRatingButton)
DESCRIBED(DifficultyRatingDialog)

void DifficultyRatingButton::ListOperations(OperationList& list) {
    list.Add("OnClick", &DifficultyRatingButton::OnClick);
}
void DifficultyRatingButton::OnClick() {
    if (onClick) onClick();
}

void DifficultyRatingDialog::ListOperations(OperationList& list) {
    list.Add("OnClose", &DifficultyRatingDialog::OnClose);
}

void DifficultyRatingDialog::Show(OnSelected whenSelected) {
    auto* dialog = NavigationManager::instance()->GetObject<DifficultyRatingDialog>();
    // Without such a dialog the callback is dropped and never called.
    if (!dialog) return;
    dialog->onSelected = std::move(whenSelected);
    NavigationManager::instance()->PushModal(&dialog->Owner());
}

void DifficultyRatingDialog::OnClose() { NavigationManager::instance()->Pop(); }

void DifficultyRatingDialog::OnEnabled() {
    buttonPool.ClearPool(false);
    for (const DifficultyDescriptor& difficulty : difficulties) {
        auto* button = buttonPool.NextElement<DifficultyRatingButton>();
        if (!button) break;
        UITools::ChangeSprite(button->smileyStyle, difficulty.smileyStyle);
        Loc::ChangeText(button->nameLabel, L10N(difficulty.name).ToUpper());
        // The descriptor is captured by reference, so difficulties must not change while these
        // buttons can be pressed.
        button->onClick = [this, &difficulty] {
            // Taken out first, so that one answer is reported once, and a callback that opens the
            // dialog again keeps its new onSelected.
            const OnSelected tell = std::exchange(onSelected, {});
            OnClose();
            if (tell) tell(difficulty);
        };
    }
    buttonPool.HideUnused();
}
