/*
 * Finds one challenge of a catalogue by name and derives the table, its physics and its balls from
 * it. No result is kept here, so a changed name or file counts from the next call on.
 */
#include "editor/ChallengesEditor.h"

#include "play/PoolStarter.h"
#include "play/stages/PoolChallenges.h"
#include "table/BallTable.h"
#include "table/MenuSceneController.h"
#include "table/PoolBall.h"

DESCRIBED(ChallengesEditor)

const PoolChallenges& ChallengesEditor::poolChallenges() const {
    return *PoolChallenges::GetChallenges(challengesFilename);
}

std::shared_ptr<Challenge> ChallengesEditor::GetChallenge() const {
    return poolChallenges().GetChallenge(challengeName);
}

TableConfig ChallengesEditor::tableConfig() const {
    const auto challenge = GetChallenge();
    // Without a starter of its own it needs the MenuSceneController to be there already.
    PoolStarter& hall = starter ? *starter : *MenuSceneController::instance()->starter;
    TableConfig config = hall.GetTableConfig(challenge ? challenge->tableConfigIndex : 0);
    if (challenge && challenge->shouldOverrideTablePhysics)
        config.physicsTableIndex = challenge->tablePhysicsIndex;
    return config;
}

float ChallengesEditor::ballRadius() const {
    const auto challenge = GetChallenge();
    // The scale is 1 without a challenge, so the radius is then that of the first table.
    return tableConfig().origBallRadius() * (challenge ? challenge->realBallScale() : 1);
}

PoolBall* ChallengesEditor::ballTemplate() const { return tableConfig().ballPrefab.Get(); }
BallTable* ChallengesEditor::table() const { return tableConfig().table.Get(); }
