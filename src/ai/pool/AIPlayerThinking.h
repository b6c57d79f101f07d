#pragma once

#include "ai/ThinkingParameters.h"
#include "ai/pool/SearchExploration.h"

#include <functional>
#include <optional>
#include <vector>

class PoolAIPlayer;

// The way from easy to desperate that every opponent at pool thinks along: a pot, then balls that it can
// reach, then strikes all around, first few and then many, at last any strike. It ends after the first step
// that finds something.
class PossibleActionsHierarchyThinking {
public:
    using Action = std::function<void()>;

    SimResult simResult;               // the choice so far; the opponent plays it
    SimRequest simRequest;             // what the present step tries
    BestPoolBallResult selectedState;  // the pot that it thinks about
    float selectedStateDifficulty = 1; // as it feels
    bool foundResult = false, hasPocketStates = false;

    struct Question {
        Ref<PoolAIPlayer> player;
        Vector3 cuePosition;
        const SearchPlayerParameters* parameters = nullptr;
        std::optional<BallPocketState> state; // only this pot, for which the cue ball was placed

        // Fills simRequest for the first step, and picks one of player.simResults after every strike tried.
        // Without them it looks for a pot that leaves a hard next shot.
        Action createRequestsPocketStates;
        Action createRequestsHittableBalls; // likewise for the second step; else all that it can reach
        std::function<std::optional<size_t>()> choose;

        Action onFoundABetterResult, onEnd;
    };
    Routine DoFindBestResult(Question question);

    // For each ball its easiest pocket, and of these the one nearest to the difficulty that the player likes.
    static const BestPoolBallResult& GetBestResult(const std::vector<BestPoolBallResult>& pots,
                                                   PoolAIPlayer& player,
                                                   const SearchPlayerParameters* parameters);

private:
    enum class Step { Pots, HittableBalls, AllAround, AllAroundClosely };
    void SelectPot(const std::vector<BestPoolBallResult>& pots, const Question& question);
    void CreateRequests(Step step, const Question& question);
    void Choose(const Question& question);
    void TakeAnyFairStrike(const PoolAIPlayer& player, Vector3 cuePosition);

    SearchExploration searchExploration;
};

// How an opponent at pool chooses its strikes. It keeps a little book between its turns.
class AIPlayerThinkingBase {
public:
    using Action = PossibleActionsHierarchyThinking::Action;

    PossibleActionsHierarchyThinking thinking;
    std::string remark; // on its choice, for who likes to talk

    virtual ~AIPlayerThinkingBase() = default;
    virtual void Init() {} // a match begins
    virtual const SearchPlayerParameters* playerParams() const { return nullptr; }

    // For the player's routines. `onFoundABetterResult` comes with each new choice in thinking.simResult,
    // `onEnd` once.
    virtual Routine FindBestResult(PoolAIPlayer& player, Vector3 cuePosition,
                                   std::optional<BallPocketState> state, Action onFoundABetterResult,
                                   Action onEnd) = 0;
};
