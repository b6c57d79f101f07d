#include "screens/match/HidesDisplay.h"

DESCRIBED(HidesDisplay)
