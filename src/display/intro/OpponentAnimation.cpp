/*
 * Introduces the opponent on a screen of its own and then calls onEnd once. Show pushes the screen
 * and Init fills it and starts DoPlay, which waits for the animations and a pause. Both the end of
 * that routine and a skip go through SkipAnimatons.
 */
#include "display/intro/OpponentAnimation.h"

#include "ai/PoolAIPlayers.h"
#include "engine/core/Operations.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UISprite.h"

#include <algorithm>
#include <utility>

DESCRIBED(OpponentAnimation)

void OpponentAnimation::ListOperations(OperationList& list) {
    UILayer::ListOperations(list);
    list.Add("SkipAnimatons", &OpponentAnimation::SkipAnimatons);
}

void OpponentAnimation::Show(const CareerPoolAIPlayer& player, const std::string& introMessage,
                             std::function<void()> onEnd) {
    NavigationManager& screens = *NavigationManager::instance();
    auto* screen = screens.GetObject<OpponentAnimation>();
    // Whoever waits for the end must still get it, so it comes at once.
    if (!screen) return onEnd();
    screens.Push(&screen->Owner(), true);
    screen->Init(player, introMessage, std::move(onEnd));
}

void OpponentAnimation::Init(const CareerPoolAIPlayer& player, const std::string& introMessage,
                             std::function<void()> onEnd) {
    UITools::ChangeSprite(opponentAvatarSprite, player.avatarSprite);
    UITools::ChangeText(opponentNameLabel, player.playerName);
    UITools::ChangeText(speechBubbleLabel, introMessage);
    whenOver = std::move(onEnd);
    Start(DoPlay());
}

Routine OpponentAnimation::DoPlay() {
    for (const Ref<UIAnimationElement>& animation : animations)
        UITools::PlayAnimation(animation);
    // Waits for the longest animation, as they all run side by side; empty entries don't count.
    while (std::ranges::any_of(animations, [](const auto& each) { return each && each->isPlaying(); }))
        co_await NextFrame{};
    co_await Seconds{3};
    SkipAnimatons();
}

void OpponentAnimation::SkipAnimatons() {
    // Empties whenOver before the call, so a skip followed by the routine's own end, or a second
    // tap, finds nothing left to call.
    if (const auto end = std::exchange(whenOver, nullptr)) end();
}
