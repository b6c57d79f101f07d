#pragma once

#include "engine/core/Component.h"
#include "ui/widgets/UIElementPool.h"

// Pages side by side in a scroll view, one in the middle, with a dot for each below. Their parent has a
// CenterOnChild, so that it is always one that the view rests on.
class PageRow : public Component {
public:
    UIElementPool pages, dots;
    int pageWidth = 376;
    bool wraps = false;                 // behind the last page comes the first
    float sideScale = 1, sideAlpha = 1; // of those that are not in the middle
    FIELDS(PageRow, Component, pages, dots, pageWidth, wraps, sideScale, sideAlpha)

    // A row is filled as a pool is: cleared, page after page, and shown.
    void Clear() { pages.ClearPool(false); }
    template<class T> T* NextPage() { return pages.NextElement<T>(); }
    void Show(int inTheMiddle);
    int Current() const { return current; }

private:
    void OnFrame(float seconds) override;
    void Place(); // the current one in the middle
    void Arrange();
    Vector3 Middle() const;
    int current = 0;
    int framesToSettle = 0; // a window that was just opened finds its place late
};
