#include "display/messages/UIAnimatedScoreLabel.h"

#include "ui/tools/UITools.h"

DESCRIBED(UIAnimatedScoreLabel)

void UIAnimatedScoreLabel::ShowWorldPos(const std::string& text, Vector3 from, Vector3 to,
                                        Completion<> onComplete) {
    Owner().SetActive(true);
    UITools::ChangeText(scoreLabel, text);
    StopRoutines();
    if (!IsActive() || !animation) return onComplete();
    isFlying = true;
    KoruVariableStore& places = animation->variables;
    places.GetVariable<KoruVPosition>("StartPosition")->value.SetWorldPosition(from);
    places.GetVariable<KoruVPosition>("EndPosition")->value.SetWorldPosition(to);
    Start(DoShow(std::move(onComplete)));
}

Routine UIAnimatedScoreLabel::DoShow(Completion<> onComplete) {
    co_await animation->PlayAndWaitTillOver();
    Owner().SetActive(false);
    onComplete();
}

void UIAnimatedScoreLabel::Stop() {
    StopRoutines();
    Owner().SetActive(false);
}
