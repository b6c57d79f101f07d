#pragma once

#include <span>
#include <string>
#include <string_view>

// "; did you mean "radius"?" when a known name is close to the written one, otherwise nothing.
std::string DidYouMean(std::string_view written, std::span<const std::string_view> known);
