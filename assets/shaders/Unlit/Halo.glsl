#draw blend add
#draw depth read
#draw cull off
#draw queue 2600
#include "ring"
