#pragma once

#include "ai/pool/AIPlayerThinking.h"

// What the ways of thinking share. Such an opponent plans whether to pot or to miss, and how hard a shot that
// shall leave: to itself, or to the other player. It plays the strike that comes nearest; when none of the
// planned kind will do, one of the other kind.
class PotOrMissThinking : public AIPlayerThinkingBase {
public:
    explicit PotOrMissThinking(const SearchPlayerParameters& player) : playerParameters(player) {}

    SearchPlayerParameters playerParameters;
    int oponentEightballShotTries = 0; // visits that the other player had on the last ball

    void Init() override { oponentEightballShotTries = 0; }
    const SearchPlayerParameters* playerParams() const final { return &playerParameters; }
    Routine FindBestResult(PoolAIPlayer& player, Vector3 cuePosition, std::optional<BallPocketState> state,
                           Action onFoundABetterResult, Action onEnd) final;

    // A next shot as hard as this one is none at all.
    static constexpr float snooker = 2;

    struct Plan {
        bool isPot = true;
        float difficulty = 1;      // of the next shot
        float otherDifficulty = 1; // likewise, when it has to do the other thing
    };
    // Asked after every strike tried.
    virtual Plan MakePlan(const PoolAIPlayer& player) = 0;

protected:
    using OverridePlan = SearchPlayerParameters::OverridePlan;

    virtual void CreatePotRequests(PoolAIPlayer& player) = 0;
    virtual void OnVisitEnds(const PoolAIPlayer& player) {} // with the strike that it has chosen

    void RequestPots(PoolAIPlayer& player);
    void RequestMisses(PoolAIPlayer& player, bool useEightBallParams = false);

    // The player's parameters ask for this with the ball in hand, or before the winning pot.
    bool IsOverriddenBy(OverridePlan plan, const PoolAIPlayer& player) const;
    // Easy balls always, too hard ones never, the others until it has enough.
    bool WantsToPot(const PoolAIPlayer& player, FloatRange difficulty, bool hasEnough) const;
    // With a hard shot to follow on the last one that it allows itself.
    Plan PotAndLeave(bool isLastPot) const {
        return {true, isLastPot ? 1 : 1 - playerParameters.positionalSkill};
    }
    // What a miss leaves: drawn anew each time, and for the other player's last ball from a list of its own,
    // one entry for each visit.
    float DifficultyToLeave(const PoolAIPlayer& player, FloatRange desired,
                            const std::vector<FloatRange>& onEightBall) const;
    static int ShotsInVisit(const PoolAIPlayer& player);

private:
    std::optional<size_t> Choose(PoolAIPlayer& player);
    void EndSearch(const PoolAIPlayer& player);
};
