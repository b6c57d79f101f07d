#pragma once

#include "records/RecordTable.h"

#include <stdexcept>

// Why a record could not be written or read. What was read so far is worth nothing.
struct RecordError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Turns records into Protocol Buffers and back. The game calls ProtoIO, which makes results of the errors.
namespace ProtoSerializer {

// A list with an absent element or an undeclared enumeration value cannot be written.
Bytes Serialize(const RecordTable& type, const void* record);

// Reads on top of what the record holds.
void Deserialize(const RecordTable& type, void* record, std::span<const uint8_t> bytes);

// An enumeration value on its own.
Bytes Serialize(const RecordEnum& type, int32_t value);
int32_t Deserialize(const RecordEnum& type, std::span<const uint8_t> bytes);

} // namespace ProtoSerializer
