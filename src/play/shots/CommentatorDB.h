#pragma once

#include "foundation/core/AssetSingleton.h"
#include "play/OpponentCommentator.h"

class PoolGameType;

// What the guests remark on a shot: assets/data/CommentatorDB.json. The first kind that fits speaks.
class CommentatorDB : public AssetSingleton<CommentatorDB> {
public:
    struct CommentatorMessage {
        ClassifierType classifierType = ClassifierType::Default;
        std::vector<std::string> messages;
        ShotThresholds thresholds; // of its own, so that a longer shot gets other words; 0: as for all
        bool showReplay = false;   // everybody wants to see it again
        FIELDS(CommentatorMessage, NoBase, classifierType, messages, thresholds, showReplay)

        std::string randomMessage(const std::string& exceptFor) const; // empty without any
        void FillParameters(ShotThresholds& parameters) const;
        ShotThresholds LimitsIn(const PoolGameType& game) const;
        bool Fits(PoolGameType& game, bool goesOn) const;
        bool IsFullRun(const PoolGameType& game) const; // told of once, and not at each pot that follows
    };
    std::vector<CommentatorMessage> messages;                             // the rarest first
    std::vector<OpponentCommentator::PredefinedMessage> opponentMessages; // on shots of the person
    FIELDS(CommentatorDB, DataAsset, messages, opponentMessages)

    // On the shot in the game's book; empty when there is nothing to say. Of a shot that ends the visit only
    // what went wrong counts. Nothing is said twice running.
    std::string RemarkOn(PoolGameType& game, bool passes);
    bool IsWorthReplay(PoolGameType& game) const; // the same shot

    // From where on a goal counts such a shot: as the first remark on it does.
    void FillShotClassifierParametersToDefault(ShotThresholds& parameters, ClassifierType kind) const;

private:
    std::string lastRemark;
};

// What is said of a run of pots: assets/data/BreakCommentator.json.
class BreakCommentator : public AssetSingleton<BreakCommentator> {
public:
    struct PredefinedMessage {
        int breakLength = 0; // balls in a row
        std::vector<std::string> messages;
        FIELDS(PredefinedMessage, NoBase, breakLength, messages)
    };
    std::vector<PredefinedMessage> predefinedMessages;
    std::vector<std::string> lastBallMessages; // with only the deciding ball to come
    FIELDS(BreakCommentator, DataAsset, predefinedMessages, lastBallMessages)

    // Empty when there is nothing to say.
    std::string GetMessageForBreak(int breakLength, const PoolBalls& availableBalls,
                                   PoolBallType lastBallType) const;
};
