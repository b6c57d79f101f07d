#pragma once

#include "engine/data/Fields.h"
#include "play/CameraType.h"
#include "rules/framework/LiveGameType.h"

// Eight-ball with a clock for each turn, its balls rolling live as in snooker. The game as it was before
// shots were foreseen and directed; nothing of it is offered to players.
class EightBallGameType : public LiveGameType {
public:
    FIELDS(EightBallGameType, Component)

    // TV is live. FirstPerson and FirstPersonInstant show what was foreseen, with the player's eyes; only the
    // first leaves them for a pocket when there is something to see, and shows the deciding shot again.
    CameraType gameCamera = CameraType::TV;

    void OnCollision(KoruPhysics::Collision& collision) override;

private:
    void ShowShot(const ShownShot& shot) override;
    void OnFrame(float seconds) override;
    void LayBalls() override;
    void SetUpDisplay() override;
    void ShowActivePlayer() const override;
    MatchDisplay::ScoreBoard& Board() const override;
    bool IsOn(const PoolBall& ball) const override;
    void Break(const StartTurnParams& turn) override;
    void ShowVerdict(const Verdict& verdict) override;
    void GoOn(PoolPlayerBase& striker, const Verdict& verdict) override;
    void Announce(const NextTurn& next) override;
};
