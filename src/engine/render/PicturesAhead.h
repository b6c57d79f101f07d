#pragma once

#include "base/Files.h"

#include <vector>

// Begins to decode pictures on threads of their own; whoever loads them as textures later finds them done.
void DecodeAhead(const std::vector<Files::Path>& pictures);
