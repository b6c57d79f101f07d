#pragma once

#include "base/Files.h"

// Names one installation of the game. Made on first use and kept in a small text file.
class InstallIdFile {
public:
    explicit InstallIdFile(std::string filePath) : filePath(std::move(filePath)) {}

    const std::string filePath;

    // What the file holds, used as it stands. A file that exists is never replaced by a new id; while it
    // cannot be read there is none.
    std::optional<std::string> InstallId();
    void Save() const;

private:
    std::optional<std::string> uid;
    Files::Path home; // where the id belongs: a test may run several games, each with files of its own
};

InstallIdFile& KoruUID();        // for the backend and for finding opponents
InstallIdFile& KoruUIDPrivate(); // for analytics and the intro that players exchange
