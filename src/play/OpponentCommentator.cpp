/*
 * Collects remarks and, as frames pass, hands at most one per call to the display delegate.
 * Waiting remarks age and expire on every update, even between two attempts to speak.
 */
#include "play/OpponentCommentator.h"

#include "base/Random.h"

#include <utility>

void OpponentCommentator::Submit(const ShotClassifierResult& shot, float duration, float delay,
                                 float expiration) {
    if (!enabled) return;
    std::vector<const PredefinedMessage*> fitting;
    for (const PredefinedMessage& message : predefinedMessages)
        if (message.type == shot.type) fitting.push_back(&message);
    if (fitting.empty()) return;
    const PredefinedMessage& chosen =
        *fitting[static_cast<size_t>(Chance::Looks().Range(0, static_cast<int>(fitting.size())))];
    stack.push_back({chosen.text, chosen.rank, chosen.frequency, duration, delay, expiration});
}

// Goes in even when `enabled` is false. Rank 0 lets higher-ranked remarks go first.
void OpponentCommentator::Submit(std::string text, float duration, float delay, float expiration) {
    stack.push_back({std::move(text), 0, 0, duration, delay, expiration});
}

void OpponentCommentator::UpdateCommentator(float deltaTime) {
    timer += deltaTime;
    updateTimer += deltaTime;
    for (Message& message : stack)
        message.timer += deltaTime;
    std::erase_if(stack, [](const Message& message) { return message.timer > message.expiration; });
    if (updateTimer <= updateFrequency || stack.empty()) return;
    updateTimer = 0;

    // A remark needs enough silence: with frequency 10 and frequencyMod 2, more than 5 seconds.
    // Among equal ranks the oldest wins, since only a higher rank replaces it.
    auto best = stack.end();
    for (auto message = stack.begin(); message != stack.end(); ++message)
        if (message->frequency < timer * frequencyMod && (best == stack.end() || message->rank > best->rank))
            best = message;
    if (best == stack.end()) return;
    // Moved out before the erase, which would destroy it. The stack is settled before the delegate
    // runs, so that may submit again.
    const Message said = std::move(*best);
    stack.erase(best);
    timer = 0;
    if (displayDelegate) displayDelegate(said.text, said.duration, said.delay);
}
