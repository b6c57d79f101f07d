/*
 * Field numbers for the stored networks, from the innermost record outwards: node, layer, training
 * parameters, network, committee. A trained network depends on its stored weights, so a number
 * that changes its member would make saved networks unreadable or wrong.
 */
#include "records/models/match/ANNComitee.h"

#include "records/RecordTable.h"

using namespace ProtoModels;

RECORD(ANNComitee::ANNData::ANNLayerData::ANNNodeData, FIELD(1, weights), FIELD(2, biasWeight),
       FIELD(3, nodeType));
RECORD(ANNComitee::ANNData::ANNLayerData, FIELD(1, nodes));
RECORD(ANNComitee::ANNData::ANNTrainingParameters, FIELD(1, momentumConstant), FIELD(2, leakConstant),
       FIELD(3, deltaStep), FIELD(4, trainingSetPercentage));
RECORD(ANNComitee::ANNData, FIELD(1, layers), FIELD(2, inputNum), FIELD(3, outputNum),
       FIELD(4, trainingParams), FIELD(5, hasConverged), FIELD(6, name), FIELD(7, datasetFile),
       FIELD(8, normalisationFactor));
RECORD(ANNComitee, FIELD(1, networks));
