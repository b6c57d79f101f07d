// The dialogs as players meet them: over a screen, with the texts of the game.

#include "engine/core/Scene.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Pictures.h"
#include "ui/keyboard/OnScreenKeyboard.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NoticeDialog.h"
#include "ui/navigation/TrainerDialogLayer.h"

namespace {

// Over the table, as in a match.
void ShowFrame() {
    // Called before the dialog is fetched, so that the interface is loaded by then. Both results
    // of Find are used unchecked elsewhere too, so the template must exist.
    ShowPicture("ui/Dialogs");
    Copy(*SceneTemplates::Find("pictures/Table"));
}

const RegisteredPicture question("dialog-question", [](Scene&) {
    ShowFrame();
    // Title and buttons go through ToTitle, while the question keeps its own capitals.
    BrisaDialog::instance()->ShowYesNo(L10N("exit app").ToTitle(), L10N("Exit App?"), L10N("yes").ToTitle(),
                                       L10N("no").ToTitle(), {});
});

const RegisteredPicture keyboard("keyboard", [](Scene&) {
    // The keyboard comes over the main scene instead of the table. Its text is exactly 20
    // characters long, so the field starts out full.
    Scenes::Load("Main");
    OnScreenKeyboard::Open({.startText = "Alexandra the Great!", .maxCharacters = 20});
});

const RegisteredPicture message("dialog-message", [](Scene&) {
    ShowFrame();
    // The pieces of the message are joined into one string, so each must keep the space at its
    // end.
    BrisaDialog::instance()->ShowOk(L10N("A title that is much too long for its line").ToTitle(),
                                    L10N("Free coins available again tomorrow. Until then you can win some "
                                         "in a match, or ask a friend to send "
                                         "you a gift."),
                                    L10N("ok").ToTitle(), {}, true);
});

const RegisteredPicture notice("dialog-notice", [](Scene&) {
    ShowFrame();
    // This dialog is looked up in the navigation manager, where the others use instance().
    NoticeDialog::findInNavigationManager()->ShowFacebookNotice({});
});

const RegisteredPicture trainer("dialog-trainer", [](Scene&) {
    ShowFrame();
    // The title is passed as written; only the button goes through ToTitle.
    TrainerDialogLayer::instance()->ShowOk(L10N("Well done"),
                                           L10N("Now hit the white below its middle and watch it come "
                                                "back to you."),
                                           L10N("ok").ToTitle(), {});
});

} // namespace
