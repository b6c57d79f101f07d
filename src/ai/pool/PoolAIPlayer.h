#pragma once

#include "ai/CareerPoolAIPlayer.h"
#include "ai/DifficultyEstimation.h"
#include "ai/pool/AIPlayerThinking.h"
#include "ai/pool/PoolAIBody.h"
#include "ai/pool/SearchDefinition.h"
#include "ai/pool/ShotFilter.h"
#include "cues/PoolCueProperties.h"
#include "play/ComputerSeat.h"
#include "play/PoolPlayerBase.h"

// The computer at pool. It walks up, looks and aims while it thinks, and plays the strike that its way of
// thinking has chosen among those it has tried.
class PoolAIPlayer : public PoolPlayerBase, public ComputerSeat {
public:
    std::string careerPoolPlayerAINameId; // among the careerPoolPlayers of PoolAIPlayers; else their first

    std::unique_ptr<AIPlayerThinkingBase> thinkBeh;
    std::unique_ptr<DifficultyEstimationBase> difficultyEstimation;

    // What it sees and what it has tried in this turn, for its thinking.
    std::vector<HittableBall> hittableBalls;
    std::vector<float> offsets; // where on a ball it looks for a way to hit it, in radii
    std::vector<SimResult> simResults;
    struct ShotFilterOption {
        const ShotFilteringOptions* option = nullptr;
        std::unique_ptr<ShotFilter> shotFilter;
        int numOfEscapes = 0;     // strikes that it has ruled out
        bool isForgotten = false; // in this turn
    };
    std::vector<ShotFilterOption> shotFiltersOptions;

    // How strikes are stepped, in the search and for real.
    static constexpr float symDeltaTime = 0.5f, integrateDt = 1 / 60.0f;

    enum class SnookerPlan { Normal, AlwaysSnooker, SnookerWhenPotFails, SnookerLastPotOfBreak };
    friend ENUM_NAMES(SnookerPlan, Normal, AlwaysSnooker, SnookerWhenPotFails, SnookerLastPotOfBreak);
    SnookerPlan snookerOpponent = SnookerPlan::Normal, snookerSelf = SnookerPlan::Normal;

    bool autoStart = false;    // without it the turn is prepared and never played
    float managerSpeed = 1.5f; // of its body, against the clock
    float maxAngleDeg = 17;    // of the cue

    FIELDS(PoolAIPlayer, PoolPlayerBase, snookerOpponent, snookerSelf, autoStart, managerSpeed, maxAngleDeg)

    void Become(const std::string& nameId); // once it sits at the table
    const CareerPoolAIPlayer& careerPlayer() const;
    const PoolCueProperties& myCue() const;

    // Where in simResults the strike stands that leaves a next shot nearest to the difficulty: a pot, or one
    // that hands over the turn. None when the filters leave none.
    std::optional<size_t> FindHitSymResultClosestTo(bool shouldHit, float desiredDifficultyForNext,
                                                    bool hasPocketStates);
    float ScoreForState2(const BallPocketState& state) const; // how hard: 0 to 1
    float ScoreForResult(const BestPoolBallResult& result) const {
        return ScoreForState2(result.pottableState);
    }

    using PoolPlayerBase::GetNewMotion;
    KoruPhysics::MotionParams GetNewMotion(float normalizedPower, float angle, Vector3 spin) const;
    using Strike = AvailableResults::AnimationStateParameters;
    HitBallParams CreateHitBallParams(const Strike& strike) const;

    void SetDesiredOutcome(std::shared_ptr<MatchParameters> outcome) override { desiredOutcome = outcome; }

    void Init(PoolMatch& poolMatch, int seat) override;
    void StartTurn(PoolBall& cueBall, const StartTurnParams& params) override;
    void OnOtherPlayerStartTurn(PoolBall& cueBall, const StartTurnParams& params) override;
    void OnTimeout() override { FinishShot(); }
    void StopTurn() override { FinishShot(); }
    KoruPhysics::MotionParams GetNewMotion(float normalizedPower, float angle) const override;
    void PlaceCueBall(Vector3 desiredPosition) override;
    bool CanPlaceCueAtPosition(Vector3 position) const;
    const PoolCueProperties* GetUsedCueProperties() const override { return &myCue(); }
    const PoolCueDefinition* GetUsedCue() const override { return myCue().cue; }
    void ControlCueDuringShot(CueAnimator& cueAnimator, const HitBallParams& hitParams, float time,
                              float standupiness) override;
    void RewindVisualState() override { body.RewindVisualState(); }

protected:
    virtual float PowerOfBreak(float planned) const { return planned; }
    void OnFrame(float seconds) override;
    void OnLateFrame(float seconds) override;
    int LateStepOrder() const override { return 1; } // after the balls follow their bodies

private:
    std::unique_ptr<AIPlayerThinkingBase> CreateThinking() const;

    // PoolAITurn.cpp
    Routine PlayTurn();
    void ChooseBreakShot();
    void StartThinking();
    void OnThought(bool isDone);
    void PutCueBall(Vector3 place);
    void SetNomination(const SimResult& simResult);
    void HitBall(const Strike& strike);
    void FinishShot();

    AvailableResults results;
    PoolAIBody body{*this};
    float tempo = 1;                                 // of its body in this turn: nobody is always as quick
    std::shared_ptr<MatchParameters> desiredOutcome; // of the match, where opponents adapt
    mutable std::optional<PoolCueProperties> cue;    // made when first asked for

    // Its hand with the cue ball.
    Vector3 carriedFrom;
    float carryTime = 0; // seconds that are left
};

// The same where any ball may be struck: it breaks with all its might.
class PyramidPoolAIPlayer : public PoolAIPlayer {
public:
    FIELDS(PyramidPoolAIPlayer, PoolAIPlayer)

protected:
    float PowerOfBreak(float) const override { return 0.8f; }
};
