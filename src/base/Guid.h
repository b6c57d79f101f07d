#pragma once

#include "base/Random.h"

#include <string>

// A random id of version 4, 36 characters in lower case.
std::string NewGuid(Random& stream = Chance::Stamps());
