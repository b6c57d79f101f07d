/*
 * Turns the back key into navigation. The entered layer that listens to the key consumes the
 * request, plays a sound and calls GoBack, which pops or, on a last layer that may exit, asks
 * first. TopLayerEscape replaces this check with a question of its own. Both questions go through
 * BrisaDialog, and their callbacks do the pop.
 */
#include "ui/navigation/UILayer.h"

#include "engine/core/Application.h"
#include "engine/core/Operations.h"
#include "foundation/core/KoruApplication.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UISounds.h"

DESCRIBED(UILayer)
DESCRIBED(TopLayerEscape)
DESCRIBED(DialogLayer)

namespace {

void AskToExitApp() {
    BrisaDialog* dialog = BrisaDialog::instance();
    if (!dialog) return;
    dialog->ShowYesNo(L10N("exit app").ToTitle(), L10N("Exit App?"), L10N("yes").ToTitle(),
                      L10N("no").ToTitle(), [](bool isYes) {
                          NavigationManager::instance()->Pop();
                          if (isYes) Application::Current().Quit();
                      });
}

} // namespace

void UILayer::ListOperations(OperationList& list) { list.Add("GoBack", &UILayer::GoBack); }

void UILayer::OnFrame(float) {
    NavigationManager* screens = NavigationManager::instance();
    if (!entered || !escActivatesPop || !screens || !screens->shouldGoBack()) return;
    // Consumed before going back, so that one key press doesn't also close the layer that appears
    // underneath.
    screens->ConsumeGoBack();
    UISounds::Play("back");
    GoBack();
}

void UILayer::GoBack() {
    NavigationManager& screens = *NavigationManager::instance();
    // With two layers it pops whatever the flag says; with one it asks if the flag is set and pops
    // if not.
    if (screens.HistorySize() > 1 || !canExitAppFromThisScreen)
        screens.Pop();
    else
        AskToExitApp();
}

void TopLayerEscape::OnFrame(float) {
    const NavigationManager* screens = NavigationManager::instance();
    BrisaDialog* dialog = screens ? BrisaDialog::instance() : nullptr;
    if (!dialog || screens->TopLayer() != &Owner() || !screens->shouldGoBack()) return;
    // Here the yes button says "stay", so true means staying and false quits, the reverse of
    // AskToExitApp.
    dialog->ShowYesNo(L10N("exit").ToUpper(), L10N("Do you want to exit this game?"), L10N("stay").ToTitle(),
                      L10N("exit").ToTitle(), [](bool stays) {
                          if (!stays) KoruApplication::instance()->Quit();
                          NavigationManager::instance()->Pop();
                      });
}
