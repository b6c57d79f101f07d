/*
 * Numbers the members of a stage definition and its two nested records; the AI player's name sits
 * two levels below the stage, through gameParameters and aiPlayer.
 */
#include "records/models/career/StageDefinition.h"

#include "records/RecordTable.h"

using namespace ProtoModels::Snooker;

RECORD(StageDefinition::GameParameters, FIELD(1, stageType), FIELD(2, energyRequired), FIELD(3, rewindCost),
       FIELD(4, playerStarsCount), FIELD(5, aiPlayer), FIELD(6, arenaIndex), FIELD(7, usePlayerExtendedPos),
       FIELD(8, isElite), FIELD(9, numShotsBeforeSuperelite), FIELD(10, isSuperElite));
RECORD(StageDefinition::AIPlayerRef, FIELD(1, name));
RECORD(StageDefinition, FIELD(1, name), FIELD(2, gameParameters), FIELD(3, creationVersion));
