#include "display/messages/UIAnimateMessage.h"

#include "ui/tools/UITools.h"

DESCRIBED(UIAnimateMessage)

void UIAnimateMessage::ShowOnly(Look look) {
    UITools::SetActive(labelSprites, look == Look::Text);
    UITools::SetActive(rewardSprites, look == Look::Reward);
    UITools::SetActive(starWidget, look == Look::Star);
    Owner().SetActive(true);
}

void UIAnimateMessage::HideAll() {
    UITools::SetActive(labelSprites, false);
    UITools::SetActive(rewardSprites, false);
    UITools::SetActive(starWidget, false);
}

void UIAnimateMessage::ShowLabel(const std::string& text, Completion<> onComplete) {
    ShowOnly(Look::Text);
    if (labelAnimationIn) labelAnimationIn->variables.GetVariable<KoruVText>("labelText")->value = text;
    StartCinemaAnimation(labelAnimationIn, std::move(onComplete));
}

void UIAnimateMessage::ShowAnimation(const std::string& spriteName, int score, Completion<> onComplete) {
    ShowOnly(Look::Reward);
    UITools::ChangeText(scoreLabel, score);
    if (sprite && scoreLabel && inAnimation) PlaceReward(spriteName);
    StartCinemaAnimation(inAnimation, std::move(onComplete));
}

// The score stands below the picture, whatever its size.
void UIAnimateMessage::PlaceReward(const std::string& spriteName) {
    sprite->SetSpriteName(spriteName);
    sprite->MakePixelPerfect();
    const Vector3 label = scoreLabel->GetTransform().LocalPosition();
    const Vector3 below{label.x, -0.5f * static_cast<float>(sprite->Height()), label.z};
    scoreLabel->GetTransform().SetLocalPosition(below);
    sprite->GetTransform().SetLocalPosition({});
    const auto begins = [this](const char* name, Vector3 place) {
        inAnimation->variables.GetVariable<KoruVPosition>(name)->value.SetLocalPosition(place);
    };
    begins("labelLocalStartPosition", below);
    begins("spriteLocalStartPosition", {});
}

void UIAnimateMessage::ShowStar(bool isElite) {
    ShowOnly(Look::Star);
    UITools::ChangeSprite(starSprite, isElite ? "star-large-elite" : "star-large-on");
    StartCinemaAnimation(showStarWidget, {});
}

void UIAnimateMessage::StartCinemaAnimation(const Ref<Sequence>& animation, Completion<> onComplete) {
    StopRoutines();
    if (IsActive() && animation) {
        Start(DoCinemaAnimation(*animation, std::move(onComplete)));
    } else { // a hidden sequence cannot play
        HideAll();
        onComplete();
    }
}

Routine UIAnimateMessage::DoCinemaAnimation(Sequence& animation, Completion<> onComplete) {
    co_await animation.PlayAndWaitTillOver();
    HideAll();
    onComplete();
}
