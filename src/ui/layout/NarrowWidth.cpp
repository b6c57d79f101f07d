#include "ui/layout/NarrowWidth.h"

#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Widget.h"

DESCRIBED(NarrowWidth)

void NarrowWidth::OnCreated() { resizing = InterfaceRoot::OnResize().Subscribe([this] { Fit(); }); }

void NarrowWidth::Fit() {
    if (!widget) {
        widget = Get<Widget>();
        if (!widget) return;
        usualWidth = widget->Width();
    }
    const InterfaceRoot* root = InterfaceRoot::Current();
    widget->SetWidth(root && root->Width() < 1040 ? width : usualWidth);
}
