#pragma once

#include "base/Files.h"

#include <array>
#include <span>
#include <string>
#include <string_view>

std::array<uint8_t, 32> Sha256(std::span<const uint8_t> bytes);
std::array<uint8_t, 32> Sha256(std::string_view text);

// For one value in a web address: all but letters, digits and "-_.~" become "%2F" and the like.
std::string PercentEncode(std::string_view text);
