#pragma once

#include <string>

// The definition of every record in the Protocol Buffers language, as one file, so that any other program can
// read what the game stores. The game's namespaces appear as messages around their records.
std::string ProtoText();
