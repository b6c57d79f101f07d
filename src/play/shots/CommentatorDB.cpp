#include "play/shots/CommentatorDB.h"

#include "base/Random.h"
#include "play/GameRecord.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/shots/ShotClassificationParametersDB.h"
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

std::string CommentatorDB::CommentatorMessage::randomMessage(const std::string& exceptFor) const {
    std::vector<std::string> others = messages;
    if (others.size() > 1) std::erase(others, exceptFor);
    return OneOf(others);
}

void CommentatorDB::CommentatorMessage::FillParameters(ShotThresholds& parameters) const {
    const auto take = [](auto& into, auto own) {
        if (own != 0) into = own;
    };
    const ShotThresholds& t = thresholds;
    take(parameters.difficultyThreshold, t.difficultyThreshold);
    take(parameters.offBankShotAngleThreshold, t.offBankShotAngleThreshold);
    take(parameters.potsInARowThreshold, t.potsInARowThreshold);
    take(parameters.bankShotAngleThreshold, t.bankShotAngleThreshold);
    take(parameters.bankShotLengthThreshold, t.bankShotLengthThreshold);
    take(parameters.longShotLengthThreshold, t.longShotLengthThreshold);
    take(parameters.longShotPathDeviationThreshold, t.longShotPathDeviationThreshold);
    take(parameters.thinShotAngleThreshold, t.thinShotAngleThreshold);
    take(parameters.aimingDistanceThreshold, t.aimingDistanceThreshold);
    take(parameters.almostBankShotAngleThreshold, t.almostBankShotAngleThreshold);
    take(parameters.almostBankShotLengthThreshold, t.almostBankShotLengthThreshold);
    take(parameters.almostBankShotDistanceFromPocketThresholdInBalls,
         t.almostBankShotDistanceFromPocketThresholdInBalls);
    take(parameters.pocketOpeningInBallsThreshold, t.pocketOpeningInBallsThreshold);
}

ShotThresholds CommentatorDB::CommentatorMessage::LimitsIn(const PoolGameType& game) const {
    ShotThresholds limits = ShotClassificationParametersDB::instance()->LimitsFor(
        GameRecord::Of(*game.match->starter->gameParams).isSnooker());
    FillParameters(limits);
    return limits;
}

bool CommentatorDB::CommentatorMessage::Fits(PoolGameType& game, bool goesOn) const {
    const ShotThresholds limits = LimitsIn(game);
    return ShotClassifierFactory::IsShotOfKind(game, classifierType, goesOn, &limits);
}

// The shot itself stands in the visit's book a moment later.
bool CommentatorDB::CommentatorMessage::IsFullRun(const PoolGameType& game) const {
    return game.currentHit->playerBreak.numShots() + 1 == LimitsIn(game).potsInARowThreshold;
}

void CommentatorDB::FillShotClassifierParametersToDefault(ShotThresholds& parameters,
                                                          ClassifierType kind) const {
    const auto first = std::ranges::find(messages, kind, &CommentatorMessage::classifierType);
    if (first != messages.end()) return first->FillParameters(parameters);
    if (kind == ClassifierType::OffBankShot) parameters.offBankShotAngleThreshold = 140;
    if (kind != ClassifierType::BankShot) return;
    parameters.bankShotAngleThreshold = 140;
    parameters.bankShotLengthThreshold = 0.175f;
}

std::string CommentatorDB::RemarkOn(PoolGameType& game, bool passes) {
    for (const CommentatorMessage& message : messages) {
        if (message.messages.empty()) continue; // it only asks for a replay
        const ClassifierType kind = message.classifierType;
        const bool isMishap =
            kind == ClassifierType::ScratchUnintended || kind == ClassifierType::MissedEasyShot;
        if (passes && !isMishap) continue;
        if (kind == ClassifierType::XInARowShot ? message.IsFullRun(game) : message.Fits(game, !passes))
            return lastRemark = message.randomMessage(lastRemark);
    }
    return {};
}

bool CommentatorDB::IsWorthReplay(PoolGameType& game) const {
    return std::ranges::any_of(messages, [&](const CommentatorMessage& message) {
        return message.showReplay && message.Fits(game, true);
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
