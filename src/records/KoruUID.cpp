#include "records/KoruUID.h"

#include "base/Guid.h"
#include "base/Log.h"
#include "records/KoruFileIO.h"

std::optional<std::string> InstallIdFile::InstallId() {
    if (uid && !uid->empty()) return uid;
    KoruFileIO& files = KoruFileIO::instance();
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
