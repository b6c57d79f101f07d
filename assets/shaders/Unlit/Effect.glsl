#draw blend alpha
#draw depth read
#draw cull off
#draw queue 3000
#include "effect"
