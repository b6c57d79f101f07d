#pragma once

#include "engine/data/FieldType.h"

#include <string>
#include <string_view>

// JSON that other programs send, read by field name into a record with FIELDS and written from one. Unknown
// keys are ignored, values that do not fit leave the field as it was. False when the text is broken or no
// object at all. A vector of records reads a JSON list.
bool ReadRecord(std::string_view json, const FieldList::Value& record);
std::string RecordToJson(const FieldList::Value& record);
