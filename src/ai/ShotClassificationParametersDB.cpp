/*
 * Carries the DESCRIBED entry of the asset that holds the bank shot thresholds.
 */
#include "ai/ShotClassificationParametersDB.h"

DESCRIBED(ShotClassificationParametersDB)
