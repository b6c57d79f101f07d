/*
 * Takes an exclusive flock on the folder itself and tries again every 20 ms until the patience
 * runs out. Closing the descriptor gives the lock back.
 */
#include "base/FolderLock.h"

#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <thread>
#include <unistd.h>

FolderLock::FolderLock(const Files::Path& folder, std::chrono::milliseconds patience) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all, ignored); // for nobody else
    descriptor = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    const auto end = std::chrono::steady_clock::now() + patience;
    // One try is made even without patience. Errors other than EWOULDBLOCK end the wait with
    // isFree still true.
    while (::flock(descriptor, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        isFree = std::chrono::steady_clock::now() < end;
        if (!isFree) return;
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
}

FolderLock::~FolderLock() {
    if (descriptor >= 0) ::close(descriptor);
}
