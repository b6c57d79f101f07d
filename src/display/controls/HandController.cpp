#include "display/controls/HandController.h"

#include "base/Log.h"
#include "ui/animation/UIAnimTools.h"

DESCRIBED(HandController)

void HandController::Show(Vector3 from, Vector3 to, bool repeat) {
    Owner().SetActive(true);
    StopRoutines();
    const Transform& parent = Owner().Parent()->transform;
    const auto onParent = [&](Vector3 point) {
        const Vector3 local = parent.PointToLocal(point);
        return Vector3{local.x, local.y, 0};
    };
    Start(DoShow(onParent(from), onParent(to), repeat));
}

Routine HandController::DoShow(Vector3 from, Vector3 to, bool repeat) {
    const Ref<Widget> hand = Get<Widget>();
    while (true) {
        GetTransform().SetLocalPosition(from);
        co_await UIAnimTools::DoFadeFromTo(hand, 0, 1, fadeInDuration);
        co_await Seconds{delayTillMove};
        co_await UIAnimTools::DoMoveFromTo(&Owner(), from, to, moveDuration);
        co_await Seconds{delayTillFadeOut};
        co_await UIAnimTools::DoFadeFromTo(hand, 1, 0, fadeOut);
        if (!repeat) co_return;
        co_await Seconds{delayTillFadeIn};
    }
}

void HandController::Hide() {
    Log::Info("HAND:Hide is here");
    StopRoutines();
    Owner().SetActive(false);
}
