#include "display/seats/InGameAvatar.h"

#include "ui/tools/UITools.h"

DESCRIBED(InGameAvatar)

void InGameAvatar::Init(const std::string& spriteName) {
    if (!spriteName.empty()) UITools::ChangeSprite(avatarSprite, spriteName);
    UITools::SetActive(messageContainer, false);
    UITools::StopAnimations(animations);
}

void InGameAvatar::ShowMessage(const std::string& message, float duration) {
    UITools::ChangeText(messageLabel, message);
    if (Owner().IsActive()) ShowBubble(duration);
}

void InGameAvatar::ShowBubble(float duration) {
    StopRoutines();
    Start(DoShowBubble(duration));
}

Routine InGameAvatar::DoShowBubble(float duration) {
    UITools::StopAnimations(animations);
    UITools::SetActive(messageContainer, true);
    if (bubbleInAnimation) co_await bubbleInAnimation->PlayAndWaitTillOver();
    co_await RealSeconds{duration};
    if (bubbleOutAnimation) co_await bubbleOutAnimation->PlayAndWaitTillOver();
    UITools::SetActive(messageContainer, false);
}

void InGameAvatar::OnDisabled() { UITools::SetActive(messageContainer, false); }
