#include "play/PoolStarter.h"

DESCRIBED(PoolStarter)
