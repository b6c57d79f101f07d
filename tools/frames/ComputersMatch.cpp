#include "frames/ComputersMatch.h"

DESCRIBED(ComputersMatch)
DESCRIBED(WrittenComputersMatch)
