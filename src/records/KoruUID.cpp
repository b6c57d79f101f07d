/*
 * Gives the id from memory, else from its file, and makes and writes a new one only where no file
 * exists.
 */
#include "records/KoruUID.h"

#include "base/Guid.h"
#include "base/Log.h"
#include "records/KoruFileIO.h"

#include <utility>

std::optional<std::string> InstallIdFile::InstallId() {
    KoruFileIOHost& files = KoruFileIO::instance();
    // The exchange stores the current folder and yields the former one; when they differ, the id
    // in memory belongs to another game and is dropped.
    if (std::exchange(home, files.GetInternalPath()) != files.GetInternalPath()) uid.reset();
    if (uid && !uid->empty()) return uid;
    if (files.FileExists(filePath)) {
        if (auto stored = files.ReadText(filePath)) uid = std::move(stored);
    } else {
        uid = NewGuid();
        Save();
    }
    return uid;
}

void InstallIdFile::Save() const {
    if (!KoruFileIO::instance().Write(filePath, std::string_view(uid.value_or(""))))
        Log::Error("The install id could not be kept in " + filePath);
}

InstallIdFile& KoruUID() {
    static InstallIdFile id("koruuid.txt");
    return id;
}

InstallIdFile& KoruUIDPrivate() {
    static InstallIdFile id("koruuid_private.txt");
    return id;
}
