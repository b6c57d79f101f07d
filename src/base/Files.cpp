/*
 * Reads and writes whole files through POSIX calls, with a Descriptor that closes its handle on
 * every way out. Failures come back as false or an empty optional, and the reading and writing
 * functions can also put the reason into a string. WriteAtomically joins Write, Rename and
 * FlushFolder, and their order matters: the content must reach the disk before the name leads to
 * it, and the folder after that.
 */
#include "base/Files.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace Files {
namespace {

// Takes the reason from errno, so it must run before another system call can change it.
void Report(std::string* error, const char* what, const Path& path) {
    if (error) *error = std::string(what) + " " + path.string() + ": " + std::strerror(errno);
}

class Descriptor {
public:
    // O_CLOEXEC keeps the handle from programs started by exec; the mode counts only when the call
    // creates a file.
    Descriptor(const Path& path, int flags) : number(::open(path.c_str(), flags | O_CLOEXEC, 0644)) {}
    ~Descriptor() { Close(); }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;

    explicit operator bool() const { return number >= 0; }
    int Number() const { return number; }
    // Forgets the number before closing, so that the destructor cannot close it a second time,
    // when it may already belong to another file. With nothing open it succeeds.
    bool Close() {
        const int open = number;
        number = -1;
        return open < 0 || ::close(open) == 0;
    }

private:
    int number;
};

bool WriteAll(int file, std::span<const uint8_t> bytes) {
    while (!bytes.empty()) {
        const ssize_t written = ::write(file, bytes.data(), bytes.size());
        // A signal came before anything was written: try again.
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        bytes = bytes.subspan(static_cast<size_t>(written));
    }
    return true;
}

} // namespace

std::optional<Bytes> Read(const Path& path, std::string* error) {
    Descriptor file(path, O_RDONLY);
    struct stat info {};
    if (!file || ::fstat(file.Number(), &info) != 0) {
        Report(error, "cannot open", path);
        return std::nullopt;
    }
    // The size at opening is the upper limit. What is appended meanwhile is left out, and a file
    // that shrinks ends the loop early and is cut to what was read.
    Bytes bytes(static_cast<size_t>(info.st_size));
    size_t done = 0;
    while (done < bytes.size()) {
        const ssize_t got = ::read(file.Number(), bytes.data() + done, bytes.size() - done);
        if (got < 0 && errno == EINTR) continue;
        if (got < 0) {
            Report(error, "cannot read", path);
            return std::nullopt;
        }
        if (got == 0) break;
        done += static_cast<size_t>(got);
    }
    bytes.resize(done);
    return bytes;
}

std::optional<std::string> ReadText(const Path& path, std::string* error) {
    const auto bytes = Read(path, error);
    if (!bytes) return std::nullopt;
    return WithoutByteOrderMark({bytes->begin(), bytes->end()});
}

std::string WithoutByteOrderMark(std::string text) {
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
    return text;
}

bool Write(const Path& path, std::span<const uint8_t> bytes, Flush flush, std::string* error) {
    Descriptor file(path, O_WRONLY | O_CREAT | O_TRUNC);
    // The chain stops at the first failure, which leaves its errno for Report. Closing counts too,
    // as some file systems tell of a failed write only then.
    const bool isWritten = file && WriteAll(file.Number(), bytes) &&
                           (flush == Flush::Later || ::fsync(file.Number()) == 0) && file.Close();
    if (!isWritten) Report(error, "cannot write", path);
    return isWritten;
}

bool Rename(const Path& from, const Path& to, std::string* error) {
    if (::rename(from.c_str(), to.c_str()) == 0) return true;
    Report(error, "cannot write", to);
    return false;
}

void FlushFolder(const Path& path) {
    const Descriptor folder(path, O_RDONLY | O_DIRECTORY);
    if (folder) ::fsync(folder.Number());
}

bool WriteAtomically(const Path& path, std::span<const uint8_t> bytes, std::string* error) {
    std::error_code ignored;
    // A device or a pipe takes what it is given, and stays what it is.
    if (std::filesystem::is_other(path, ignored)) return Write(path, bytes, Flush::Later, error);
    if (std::filesystem::is_symlink(path, ignored)) { // such as /dev/stdout: it goes on leading there
        // Renaming onto the link would replace the link and leave its target as it was. When the
        // target cannot be resolved the path is empty, and the code goes on with the link's own
        // name.
        const Path file = std::filesystem::canonical(path, ignored);
        if (!file.empty()) return WriteAtomically(file, bytes, error);
    }
    if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path(), ignored);
    // "save" is written as "save.new" in the same folder, because a rename cannot cross file
    // systems.
    Path temporary = path;
    temporary += ".new";
    if (!Write(temporary, bytes, Flush::Now, error) || !Rename(temporary, path, error)) {
        ::unlink(temporary.c_str());
        return false;
    }
    // A bare file name has no parent path; its folder is the current one.
    FlushFolder(path.has_parent_path() ? path.parent_path() : Path("."));
    return true;
}

bool WriteTextAtomically(const Path& path, std::string_view text, std::string* error) {
    return WriteAtomically(path, {reinterpret_cast<const uint8_t*>(text.data()), text.size()}, error);
}

std::optional<Path> SetAside(const Path& path) {
    // Takes the first free number: with "save.damaged1" present, "save" becomes "save.damaged2".
    // None when 999 names are taken or the rename fails.
    for (int n = 1; n < 1000; n++) {
        Path aside = path;
        aside += ".damaged" + std::to_string(n);
        if (Exists(aside)) continue;
        std::error_code failed;
        std::filesystem::rename(path, aside, failed);
        return failed ? std::nullopt : std::optional(aside);
    }
    return std::nullopt;
}

// Linux keeps a link to the running program here; if it cannot be read, the result is an empty
// path.
Path ProgramFolder() {
    std::error_code error;
    return std::filesystem::read_symlink("/proc/self/exe", error).parent_path();
}

bool Exists(const Path& path) {
    std::error_code ignored;
    return std::filesystem::exists(path, ignored);
}

std::optional<Ticks> LastWrite(const Path& path) {
    struct stat info {};
    if (::stat(path.c_str(), &info) != 0) return std::nullopt;
    // The division turns nanoseconds into ticks of 100 ns: half a second adds 5,000,000.
    return unixEpochTicks + info.st_mtim.tv_sec * ticksPerSecond + info.st_mtim.tv_nsec / 100;
}

// Also false when there was nothing to delete.
bool Delete(const Path& path) {
    std::error_code failed;
    return std::filesystem::remove(path, failed);
}

} // namespace Files
