#pragma once

#include "base/Bytes.h"

#include <optional>
#include <span>

// A check of a record's bytes, at their end as one more field that nobody else knows, so that every reader of
// such records passes over it.
void Seal(Bytes& record);
// Whether it ends with one; a file that was cut short does not.
bool HasSeal(std::span<const uint8_t> bytes);
// The record without its seal; bytes that never had one stay as they are. None when they were changed since.
std::optional<std::span<const uint8_t>> OpenSeal(std::span<const uint8_t> bytes);
