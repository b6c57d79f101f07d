#pragma once

#include "base/Files.h"

#include <filesystem>
#include <string>
#include <unistd.h>

// The files of a player whom only this run of a tool knows. Make it before the game: they go after it.
class OwnFolder {
public:
    explicit OwnFolder(const std::string& tool)
        : path(std::filesystem::temp_directory_path() / ("pool-" + tool + "-" + std::to_string(::getpid()))) {
        Clear();
    }
    ~OwnFolder() { Clear(); }
    OwnFolder(const OwnFolder&) = delete;
    OwnFolder& operator=(const OwnFolder&) = delete;

    const Files::Path path;
    void Clear() const {
        std::error_code ignored; // nothing there, or somebody has just removed it
        std::filesystem::remove_all(path, ignored);
    }
};
