#pragma once

#include "base/Bytes.h"
#include "base/Clock.h"

#include <filesystem>
#include <optional>
#include <span>
#include <string>
#include <string_view>

// Every file of the game is read and written through here.
namespace Files {
using Path = std::filesystem::path;

// Empty when the file is missing or cannot be read; `error` then says why.
std::optional<Bytes> Read(const Path& path, std::string* error = nullptr);
// UTF-8 with or without a byte-order mark; the mark is not returned.
std::optional<std::string> ReadText(const Path& path, std::string* error = nullptr);
std::string WithoutByteOrderMark(std::string text);

// The whole new content or the whole old one, whatever happens meanwhile: written to a temporary name beside
// the file, flushed to the disk, then renamed. Makes the folders above it. On failure the old file stands.
bool WriteAtomically(const Path& path, std::span<const uint8_t> bytes, std::string* error = nullptr);
bool WriteTextAtomically(const Path& path, std::string_view text, std::string* error = nullptr);

// The steps of it, for who has more than one file to change. A file is safe once it is flushed, a name once
// its folder is.
enum class Flush { Now, Later };
bool Write(const Path& path, std::span<const uint8_t> bytes, Flush flush, std::string* error = nullptr);
bool Rename(const Path& from, const Path& to, std::string* error = nullptr);
void FlushFolder(const Path& path);

// Moves a file that does not read out of the way, under a name that is free, and says which.
std::optional<Path> SetAside(const Path& path);

// Where the running program lies.
Path ProgramFolder();

bool Exists(const Path& path);
std::optional<Ticks> LastWrite(const Path& path); // UTC; none for a missing file
bool Delete(const Path& path);
} // namespace Files
