/*
 * Writes the score straight to its label, without counting up to it.
 */
#include "display/boards/ScoreLabelContainer.h"

#include "ui/tools/UITools.h"

DESCRIBED(ScoreLabelContainer)

void ScoreLabelContainer::SetScore(int score) { UITools::ChangeText(scoreLabel, score); }
