#include "ui/animation/KoruTweenFill.h"

#include "ui/widgets/UISprite.h"

DESCRIBED(KoruTweenFill)

void KoruTweenFill::OnProgress(float t) {
    UISprite* target = sprite ? sprite.Get() : Get<UISprite>();
    if (target) target->SetFillAmount(Ease(easing, from, to, t));
}
