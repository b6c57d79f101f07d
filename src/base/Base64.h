#pragma once

#include "base/Bytes.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>

// The standard alphabet with padding. Decoding skips white space, since servers break lines; anything else
// that is not exact gives nothing.
std::string ToBase64(std::span<const uint8_t> bytes);
std::optional<Bytes> FromBase64(std::string_view text);
