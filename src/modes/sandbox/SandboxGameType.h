#pragma once

#include "modes/practice/PoolHitGameType.h"
#include "modes/sandbox/DifficultyRecordingDefinitions.h"

// A series of pots by which a person is measured: one ball, the pocket is marked, and a number key says how
// hard it was, from 1 to 10 (which is 0). Balls roll fast, for there are many.
class SandboxGameType : public PoolHitGameType {
public:
    int shotDefinitionIndex = 1; // of the layouts
    FIELDS(SandboxGameType, PoolHitGameType, shotDefinitionIndex)

    size_t shotCounter = 0; // of the series, the one on the table
    int userDifficultySelection = 0;

    void OnPlayerHitBall(PoolPlayerBase& player, const HitBallParams& hitParams) override;
    void OnCollision(KoruPhysics::Collision& collision) override;
    void OnShotComplete() override;
    const std::vector<DifficultyRecordingDefinitions::ShotDescription>& shotsOfTheTest() const {
        return shots;
    }

protected:
    void LayBalls() override;
    void StartTurn() override;
    void OnFrame(float seconds) override;

private:
    std::vector<DifficultyRecordingDefinitions::ShotDescription> shots;
    std::string layout;
    Ref<PoolBall> objectBall;
};
