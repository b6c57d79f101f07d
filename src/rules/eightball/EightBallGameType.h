#pragma once

#include "engine/data/Fields.h"
#include "rules/framework/LiveGameType.h"

// Eight-ball with a clock for each turn, its balls rolling live as in snooker. The game as it was before
// shots were foreseen and directed; nothing of it is offered to players.
class EightBallGameType : public LiveGameType {
public:
    FIELDS(EightBallGameType, Component)

private:
    void LayBalls() override;
    void SetUpDisplay() override;
    void ShowActivePlayer() const override;
    MatchDisplay::ScoreBoard& Board() const override;
    bool IsOn(const PoolBall& ball) const override;
    void Break(const StartTurnParams& turn) override;
    void ShowVerdict(const Verdict& verdict) override;
    void GoOn(PoolPlayerBase& striker, const Verdict& verdict) override;
    void Announce(const NextTurn& next) override;
    void ShowLabel(const std::string& text) const;
};
