#pragma once

#include <string>
#include <vector>

class ClassInfo;

// Protocol Buffers messages with the fields of classes of content. What the record of the same name has, too,
// has its numbers, also inside its parts, so the message reads such records. All other fields are counted:
// those of a base from 1, those that a class adds from 201, and so on.
std::string GetMessagesDescription(const std::vector<const ClassInfo*>& classes);
