/*
 * Leaves a cue ball that is still in game where it is, whether or not the shot was a foul.
 */
#include "rules/framework/RepositionCueBallRule.h"

#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "table/PoolBall.h"

void RepositionCueBallRule::ApplyRule(HitInfo& currentHit, bool) {
    PoolMatch& match = *currentHit.game->match;
    if (!match.cueBall->inGame) match.cueBall->MoveInGame(match, true);
}
