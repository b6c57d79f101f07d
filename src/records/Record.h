#pragma once

#include "base/Bytes.h"
#include "base/EnumNames.h"
#include "records/RecordList.h"

#include <cstdint>
#include <optional>

// A record is a plain struct that the game stores, sends or receives. Texts, nested records and lists can be
// absent. Plain records drop fields that they do not know when they are read; schema records start with empty
// texts and lists and keep what they do not know in `unknownFields`, to write it back.
struct RecordTable;
