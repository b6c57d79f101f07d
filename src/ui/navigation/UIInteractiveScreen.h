#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <functional>

class NavigationManager;

// Covers the screen and waits for a tap anywhere.
class UIInteractiveScreen : public Component {
public:
    std::function<void()> OnTap;
    bool tapOnlyApplyOnce = false;

    // Without such a screen the tap happens at once, when that is wanted, and there is none to return.
    static UIInteractiveScreen* InitAndPush(NavigationManager* navigationManager, std::function<void()> onTap,
                                            bool tapApplyOnce, bool executeTapIfFail);
    void CallBackOnTap();
    void RemoveSelf(); // and whatever is on top

    void ListOperations(OperationList& list) override;
    FIELDS(UIInteractiveScreen, Component, tapOnlyApplyOnce)
};
