// What shines by itself and hides what is behind it.
#include "effect"
