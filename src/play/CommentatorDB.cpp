#include "play/CommentatorDB.h"

#include "base/Random.h"

#include <algorithm>

DESCRIBED(CommentatorDB)

std::string CommentatorDB::CommentatorMessage::randomMessage() const {
    if (messages.empty()) return {};
    return messages[static_cast<size_t>(Chance::Looks().Range(0, static_cast<int>(messages.size())))];
}

std::string CommentatorDB::RemarkOn(PoolGameType& game, bool passes) const {
    if (!ShotClassifierFactory::IsShotOfKind) return {};
    for (const CommentatorMessage& message : messages) {
        const ClassifierType kind = message.classifierType;
        const bool isMishap =
            kind == ClassifierType::ScratchUnintended || kind == ClassifierType::MissedEasyShot;
        if (passes && !isMishap) continue;
        if (ShotClassifierFactory::IsShotOfKind(game, kind)) return message.randomMessage();
    }
    return {};
}

bool CommentatorDB::IsWorthReplay(PoolGameType& game) const {
    return ShotClassifierFactory::IsShotOfKind &&
           std::ranges::any_of(messages, [&](const CommentatorMessage& message) {
               return message.showReplay && ShotClassifierFactory::IsShotOfKind(game, message.classifierType);
           });
}
