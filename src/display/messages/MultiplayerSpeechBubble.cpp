#include "display/messages/MultiplayerSpeechBubble.h"

#include "base/Log.h"
#include "foundation/localisation/L10NString.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(MultiplayerSpeechBubble)

void MultiplayerSpeechBubble::AnimatedEmoji::Show() const {
    UITools::SetActive(container, true);
    if (animator) animator->SetTrigger(triggerName);
    if (scaleContainer) scaleContainer->transform.SetLocalScale(scale);
}

void MultiplayerSpeechBubble::AnimatedEmoji::Hide() const { UITools::SetActive(container, false); }

bool MultiplayerSpeechBubble::IsEmoji(std::string_view text) { return text.starts_with("emoji_"); }

std::string MultiplayerSpeechBubble::StyleFromName(std::string_view text) {
    std::string name(text);
    std::erase_if(name, [](char letter) { return letter == '!' || letter == '.' || letter == ' '; });
    return name;
}

void MultiplayerSpeechBubble::OnCreated() { UITools::SetActive(container, false); }

void MultiplayerSpeechBubble::Init() {
    state = BubbleState::Inactive;
    StopRoutines();
    UITools::StopAnimations(emojiAnimations);
    UITools::StopAnimations(InAnimation, OutAnimation);
    UITools::SetActive(container, false);
}

void MultiplayerSpeechBubble::UpdateBubble(const std::string& key) {
    if (key.empty()) {
        state = BubbleState::ScalingDown;
        return;
    }
    HideAnimatedEmoji();
    context = IsEmoji(key) ? BubbleContext::Emoji : BubbleContext::Text;
    UITools::SetActive(container, true);
    UITools::SetActive(emoji, context == BubbleContext::Emoji);
    UITools::SetActive(label, context == BubbleContext::Text);
    if (context == BubbleContext::Emoji)
        UpdateBubbleEmoji(key);
    else
        UpdateBubbleText(key);
    UITools::StopAnimations(OutAnimation);
    UITools::PlayAnimation(InAnimation);
    state = BubbleState::ScalingIn;
}

void MultiplayerSpeechBubble::UpdateBubbleText(const std::string& key) {
    Loc::ChangeText(label, L10N(key));
    const std::string own = textStylePrefix + "." + StyleFromName(key);
    UITools::ChangeStyle(bubbleStyle, UIStyle::instance()->GetStyle(own) ? own : textStylePrefix);
}

void MultiplayerSpeechBubble::UpdateBubbleEmoji(const std::string& name) {
    UITools::ChangeSprite(emoji, name);
    UITools::ClearText(label);
    UITools::ChangeStyle(bubbleStyle, emojiStylePrefix + "." + StyleFromName(name));
    emojiAnimation = nullptr;
    if (const AnimatedEmoji* moving = GetAnimatedEmoji(name)) {
        moving->Show();
        UITools::SetActive(emoji, false);
        return;
    }
    const auto found = std::ranges::find_if(
        emojiAnimations, [&](const auto& element) { return element && element->Owner().name == name; });
    if (found != emojiAnimations.end()) emojiAnimation = *found;
}

const MultiplayerSpeechBubble::AnimatedEmoji*
MultiplayerSpeechBubble::GetAnimatedEmoji(std::string_view name) const {
    const auto found = std::ranges::find(animatedEmojis, name, &AnimatedEmoji::name);
    return found == animatedEmojis.end() ? nullptr : &*found;
}

void MultiplayerSpeechBubble::HideAnimatedEmoji() const {
    for (const AnimatedEmoji& each : animatedEmojis)
        each.Hide();
}

void MultiplayerSpeechBubble::OnFrame(float seconds) {
    timer += seconds;
    if (state == BubbleState::Showing && timer > messageTime) {
        UITools::StopAnimations(InAnimation);
        UITools::PlayAnimation(OutAnimation);
        state = BubbleState::ScalingDown;
        UITools::SetActive(emoji, false);
        UITools::SetActive(label, false);
    }
    const auto plays = [](const auto& animation) { return animation && animation->isPlaying(); };
    if (state == BubbleState::ScalingDown && !plays(OutAnimation)) {
        state = BubbleState::Inactive;
        UITools::SetActive(container, false);
    } else if (state == BubbleState::ScalingIn && !plays(InAnimation)) {
        BeginShowing();
    }
}

void MultiplayerSpeechBubble::BeginShowing() {
    timer = 0;
    state = BubbleState::Showing;
    if (context != BubbleContext::Emoji || !emojiAnimation) return;
    emojiAnimation->Play();
    Log::Info("Playing animation:" + emojiAnimation->Owner().name);
}
