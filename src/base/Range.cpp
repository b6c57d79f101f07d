/*
 * Writes a float interval as text, NumberText formatting both ends.
 */
#include "base/Range.h"

#include "base/NumberText.h"

std::string FloatRange::ToString() const { return "[" + NumberText(min) + "," + NumberText(max) + "]"; }
