#pragma once

#include "engine/animation/Animator.h"
#include "ui/animation/UIScaleFromToAnimation.h"
#include "ui/style/UIStyledItem.h"

#include <string_view>

class Label;
class UISprite;

// One message of the chat beside a player: it pops in, stays for a while and pops out. "emoji_smile" and its
// like are pictures, everything else is a text.
class MultiplayerSpeechBubble : public Component {
public:
    enum class BubbleState { Inactive, ScalingIn, Showing, ScalingDown };
    enum class BubbleContext { Text, Emoji };

    // A moving figure in place of the picture of that name.
    struct AnimatedEmoji {
        std::string name;
        Ref<Animator> animator;
        Ref<SceneObject> container;
        std::string triggerName; // starts the animator
        Vector3 scale{40, 40, 1};
        Ref<SceneObject> scaleContainer;
        FIELDS(AnimatedEmoji, NoBase, name, animator, container, triggerName, scale, scaleContainer)

        void Show() const;
        void Hide() const;
    };

    Ref<Label> label;
    Ref<UISprite> emoji;
    Ref<UIStyledItem> bubbleStyle; // each message may have a look of its own
    Ref<Widget> container;
    std::string textStylePrefix = "Messages.Bubble.Text", emojiStylePrefix = "Messages.Bubble.Emoji";
    Ref<UIScaleFromToAnimation> InAnimation, OutAnimation;
    std::vector<Ref<UIAnimationElement>> emojiAnimations; // of pictures: their objects have the same names
    std::vector<AnimatedEmoji> animatedEmojis;
    float messageTime = 3; // seconds of game time, between the two animations

    FIELDS(MultiplayerSpeechBubble, Component, label, emoji, bubbleStyle, container, textStylePrefix,
           emojiStylePrefix, InAnimation, OutAnimation, emojiAnimations, animatedEmojis, messageTime)

    void Init();                               // empty, at once
    void UpdateBubble(const std::string& key); // in place of the one before; "" lets it go
    BubbleState GetState() const { return state; }

    static bool IsEmoji(std::string_view text);
    static std::string StyleFromName(std::string_view text);

private:
    void OnCreated() override;
    void OnFrame(float seconds) override;
    void UpdateBubbleText(const std::string& key);
    void UpdateBubbleEmoji(const std::string& name);
    const AnimatedEmoji* GetAnimatedEmoji(std::string_view name) const;
    void HideAnimatedEmoji() const;
    void BeginShowing();

    Ref<UIAnimationElement> emojiAnimation;
    float timer = 0; // since it has popped in
    BubbleState state = BubbleState::Inactive;
    BubbleContext context = BubbleContext::Text;
};
