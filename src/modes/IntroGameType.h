#pragma once

#include "cameras/shots/ShotCameraController.h"
#include "engine/data/Fields.h"
#include "match/actions/ReplayedStroke.h"
#include "play/DisplayPart.h"
#include "play/PoolGameType.h"
#include "play/display/TrainerPanel.h"
#include "play/turns/EndOfTurnResult.h"

// Before a challenge is played: the trainer says what it is about and shows how, with the strikes that were
// recorded for it; then she says what it takes, and the challenge begins.
class IntroGameType : public PoolGameType {
public:
    FIELDS(IntroGameType, Component)

    void Init(PoolMatch& poolMatch, std::shared_ptr<Challenge> toShow) override;
    void SetUpGame(int startingPlayer) override;
    void StartGame() override { PlayGame(); }
    void OnPlayerHitBall(PoolPlayerBase& player, const HitBallParams& hitParams) override;
    void OnCollision(KoruPhysics::Collision& collision) override;

    void PlayGame();
    void BeginChallenge();

private:
    std::vector<EndOfTurnResult> RecordedStrikes();
    MatchDisplay::TrainerWords Speaker() const, WordsBefore() const, WordsAfter() const;
    Routine DoPlayGame();
    Routine Tell(MatchDisplay::TrainerWords words);
    Routine ShowStrikes();
    Routine ShowStrike(const EndOfTurnResult& strike);

    std::shared_ptr<Challenge> challenge;
    DisplayPart<MatchDisplay::TrainerPanel> trainer;
    bool isRead = false;    // what the trainer says
    bool isSkipped = false; // what she shows
    ReplayedStroke stroke;
    ShotCameraController shotCamera;
};
