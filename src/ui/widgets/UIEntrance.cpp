/*
 * Starts the tweens that bring an object in whenever it is enabled. Screens and side panels slide
 * from an offset to `home`, which ComeFrom finds first; dialogs grow in place and never use it.
 */
#include "ui/widgets/UIEntrance.h"

#include "engine/widgets/Box.h"
#include "engine/widgets/Tween.h"
#include "ui/tools/UISounds.h"

#include <utility>

DESCRIBED(UIEntrance)

void UIEntrance::OnEnabled() {
    Box* box = Get<Box>();
    if (box) {
        // What lies behind two screens would flash up between them.
        box->SetAlpha(kind == Kind::Screen ? 0.7f : 0.0f);
        BeginTween<AlphaTween>(Owner(), kind == Kind::Dialog ? 0.12f : 0.22f, 1.0f);
    }
    if (kind != Kind::Screen) UISounds::Play("panel");
    switch (kind) {
    case Kind::Screen:
        return ComeFrom({0, -40, 0}, 0.22f);
    case Kind::RightPanel:
        return ComeFrom({120, 0, 0}, 0.26f);
    case Kind::LeftPanel:
        return ComeFrom({-120, 0, 0}, 0.26f);
    case Kind::Dialog:
        GetTransform().SetLocalScale({0.92f, 0.92f, 1});
        BeginTween<ScaleTween>(Owner(), 0.2f, Vector3{1, 1, 1}).easing = Easing::BackOut;
        return;
    }
}

// What is hidden on its way in has arrived: the next entrance begins from there.
void UIEntrance::OnDisabled() {
    const PositionTween* way = Get<PositionTween>();
    // Dialogs are left out because their `home` is never set. An object that has already arrived
    // is not moved either.
    if (kind != Kind::Dialog && way && way->IsOn()) GetTransform().SetLocalPosition(home);
}

void UIEntrance::ComeFrom(Vector3 way, float seconds) {
    Box* box = Get<Box>();
    if (box && box->IsAnchored()) {
        // Anchors can give another place each time, so home is read anew once they are up to date.
        // Without anchors only the first entrance reads it.
        box->UpdateAnchors();
        home = GetTransform().LocalPosition();
    } else if (!std::exchange(knowsHome, true)) {
        home = GetTransform().LocalPosition();
    }
    GetTransform().SetLocalPosition(home + way);
    BeginTween<PositionTween>(Owner(), seconds, home).easing = Easing::CubicOut;
}
