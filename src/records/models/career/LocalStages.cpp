/*
 * Gives a stored stage, its score and the list around them their field numbers, in the order in
 * which the header declares the members.
 */
#include "records/models/career/LocalStages.h"

#include "records/RecordTable.h"

using namespace ProtoModels::Snooker;

RECORD(LocalStages::LocalStage, FIELD(1, challenge), FIELD(2, stage), FIELD(3, highestScoreRecording),
       FIELD(4, isUploadedToServer), FIELD(5, isValidated), FIELD(6, stageId),
       FIELD(7, stageCreationTimeTicks), FIELD(8, stageName), FIELD(9, roomName), FIELD(10, maxScore));
RECORD(LocalStages::LocalScore, FIELD(1, pottedBalls), FIELD(2, points), FIELD(3, time));
RECORD(LocalStages, FIELD(1, localStages));
