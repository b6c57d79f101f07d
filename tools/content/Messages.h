#pragma once

#include <string>
#include <vector>

class ClassInfo;

// Protocol Buffers messages with the fields of classes of content. A field that the record of the same name
// has, too, has its number there. All others are counted: those of a base from 1, those that a class adds
// from 201, and so on.
std::string GetMessagesDescription(const std::vector<const ClassInfo*>& classes);
