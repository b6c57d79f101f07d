#include "play/CommentatorDB.h"

#include "base/Random.h"
#include "table/PoolBall.h"

#include <algorithm>

DESCRIBED(CommentatorDB)
DESCRIBED(BreakCommentator)

namespace {

std::string OneOf(const std::vector<std::string>& messages) {
    if (messages.empty()) return {};
    return messages[static_cast<size_t>(Chance::Looks().Range(0, static_cast<int>(messages.size())))];
}

} // namespace

std::string CommentatorDB::CommentatorMessage::randomMessage() const { return OneOf(messages); }

std::string CommentatorDB::RemarkOn(PoolGameType& game, bool passes) const {
    for (const CommentatorMessage& message : messages) {
        const ClassifierType kind = message.classifierType;
        const bool isMishap =
            kind == ClassifierType::ScratchUnintended || kind == ClassifierType::MissedEasyShot;
        if (passes && !isMishap) continue;
        if (ShotClassifierFactory::IsShotOfKind(game, kind, !passes)) return message.randomMessage();
    }
    return {};
}

bool CommentatorDB::IsWorthReplay(PoolGameType& game) const {
    return std::ranges::any_of(messages, [&](const CommentatorMessage& message) {
        return message.showReplay && ShotClassifierFactory::IsShotOfKind(game, message.classifierType, true);
    });
}

std::string BreakCommentator::GetMessageForBreak(int breakLength, const PoolBalls& availableBalls,
                                                 PoolBallType lastBallType) const {
    if (availableBalls.size() == 1 && availableBalls[0]->myType == lastBallType)
        return OneOf(lastBallMessages);
    std::vector<std::string> fitting;
    for (const PredefinedMessage& message : predefinedMessages)
        if (message.breakLength == breakLength)
            fitting.insert(fitting.end(), message.messages.begin(), message.messages.end());
    return OneOf(fitting);
}
