/*
 * Steps through a list of sheet names: creation applies the starting entry, and each click moves
 * on by one.
 */
#include "ui/style/UIStyleChangerButton.h"

#include "ui/tools/UITools.h"

DESCRIBED(UIStyleChangerButton)

void UIStyleChangerButton::OnClick() {
    if (styleNames.empty()) return;
    // With three names, index 2 goes to 3 % 3 = 0, the first again.
    currentStyle = (currentStyle + 1) % static_cast<int>(styleNames.size());
    Apply();
}

void UIStyleChangerButton::Apply() {
    // The index is a content field and may lie outside the list; sheet and label then stay
    // unchanged.
    if (currentStyle < 0 || currentStyle >= static_cast<int>(styleNames.size())) return;
    UIStyle::ChangeStyle(styleNames[currentStyle]);
    UITools::ChangeText(label, styleNames[currentStyle]);
}
