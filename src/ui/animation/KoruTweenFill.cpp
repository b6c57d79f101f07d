/*
 * Sets a sprite's fill at each progress call, eased between the two ends.
 */
#include "ui/animation/KoruTweenFill.h"

#include "ui/tools/UITools.h"
#include "ui/widgets/UISprite.h"

DESCRIBED(KoruTweenFill)

void KoruTweenFill::OnProgress(float t) {
    UISprite* target = sprite ? sprite.Get() : Get<UISprite>();
    UITools::SetFill(Ref<UISprite>(target), Ease(easing, from, to, t));
}
