#pragma once

#include "ai/ThinkingParameters.h"
#include "ai/pool/SearchExploration.h"

#include <functional>
#include <vector>

class PoolAIPlayer;

// The way from easy to desperate that every opponent at pool thinks along: pots, then balls that it can
// reach, then strikes all around, at last any strike. It ends after the first step that finds something.
class PossibleActionsHierarchyThinking {
public:
    using Action = std::function<void()>;

    SimResult simResult; // the choice so far; the opponent plays it
    SimRequest simRequest;
    BestPoolBallResult selectedState; // the pot that it thinks about
    float selectedStateDifficulty = 1;
    bool foundResult = false, hasPocketStates = false, hasHittableBalls = false;

    // What each step tries, and how a random strike is made. Missing ones have a plain form.
    Action createRequestsPocketStates, createRequestsHittableBalls, createRequestsNoOptions,
        createRequestsRandom;

    struct Question {
        Ref<PoolAIPlayer> player;
        Vector3 cuePosition;
        const SearchPlayerParameters* parameters = nullptr;
        std::optional<BallPocketState> state; // only this pot, for which the cue ball was placed
        Action onBatchComplete;               // after every strike tried: chooses among player.simResults
        Action onFoundABetterResult, onEnd;
    };
    void Init();
    Routine DoFindBestResult(Question question);

    // The pot nearest to the difficulty that the player likes.
    static BestPoolBallResult GetBestResult(const std::vector<BestPoolBallResult>& pots, PoolAIPlayer& player,
                                            const SearchPlayerParameters* parameters);

private:
    SearchExploration searchExploration;
};

// How an opponent at pool chooses its strikes. It keeps a little book between its turns.
class AIPlayerThinkingBase {
public:
    PossibleActionsHierarchyThinking thinking;

    virtual ~AIPlayerThinkingBase() = default;
    virtual void Init() {} // a match begins
    virtual const SearchPlayerParameters* playerParams() const { return nullptr; }

    // For the player's routines. `onFoundABetterResult` comes with each new choice in thinking.simResult,
    // `onEnd` once.
    virtual Routine FindBestResult(PoolAIPlayer& player, Vector3 cuePosition,
                                   std::optional<BallPocketState> state,
                                   PossibleActionsHierarchyThinking::Action onFoundABetterResult,
                                   PossibleActionsHierarchyThinking::Action onEnd) = 0;
};
