#pragma once

#include "base/Files.h"

#include <chrono>

// Holds a folder for one program at a time, as long as it lives or until the program dies.
class FolderLock {
public:
    // Waits so long for a holder that is about to leave.
    FolderLock(const Files::Path& folder, std::chrono::milliseconds patience);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

    // False while another program holds the folder. A disk that knows no locks keeps nobody out.
    explicit operator bool() const { return isFree; }

private:
    int descriptor;
    bool isFree = true;
};
