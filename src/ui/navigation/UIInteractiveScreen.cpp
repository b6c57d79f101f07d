/*
 * Puts a modal screen on the navigation stack and passes its tap to a stored callback. InitAndPush
 * sets up the screen and pushes it, the operation "CallBackOnTap" lets content report the tap, and
 * RemoveSelf drops the callback before it pops.
 */
#include "ui/navigation/UIInteractiveScreen.h"

#include "engine/core/Operations.h"
#include "ui/navigation/NavigationManager.h"

DESCRIBED(UIInteractiveScreen)

void UIInteractiveScreen::ListOperations(OperationList& list) {
    list.Add("CallBackOnTap", &UIInteractiveScreen::CallBackOnTap);
}

UIInteractiveScreen* UIInteractiveScreen::InitAndPush(NavigationManager* navigationManager,
                                                      std::function<void()> onTap, bool tapApplyOnce,
                                                      bool executeTapIfFail) {
    auto* screen = navigationManager ? navigationManager->GetObject<UIInteractiveScreen>() : nullptr;
    if (!screen) {
        if (onTap && executeTapIfFail) onTap();
        return nullptr;
    }
    screen->OnTap = std::move(onTap);
    navigationManager->PushModal(&screen->Owner());
    screen->tapOnlyApplyOnce = tapApplyOnce;
    return screen;
}

void UIInteractiveScreen::CallBackOnTap() {
    if (!OnTap) return;
    // The tap may also call RemoveSelf, which empties OnTap; the copy keeps the running function
    // and its captures alive.
    const auto call = OnTap; // it may put another in its place
    call();
    if (tapOnlyApplyOnce) OnTap = nullptr;
}

void UIInteractiveScreen::RemoveSelf() {
    OnTap = nullptr;
    NavigationManager::instance()->Pop();
}
