#pragma once

#include "base/Files.h"

// What saving asks of the disk, call by call. A test ends it between any two of them.
class Disk {
public:
    virtual ~Disk() = default;
    virtual bool Write(const Files::Path& path, std::span<const uint8_t> bytes, Files::Flush flush,
                       std::string* error) {
        return Files::Write(path, bytes, flush, error);
    }
    virtual bool Rename(const Files::Path& from, const Files::Path& to, std::string* error) {
        return Files::Rename(from, to, error);
    }
    virtual bool Delete(const Files::Path& path) { return Files::Delete(path); }
    virtual void FlushFolder(const Files::Path& path) { Files::FlushFolder(path); }
};
