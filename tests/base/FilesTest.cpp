/*
 * Tests file writing and the folder lock on real files in the temporary folder. Both tests put the
 * process number into their folder's name, so that runs side by side do not meet, and remove the
 * folder at the end.
 */
#include "base/FolderLock.h"

#include <gtest/gtest.h>

#include <fcntl.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

TEST(Files, KeepTheOldContentUntilTheNewIsWhole) {
    const Files::Path folder =
        std::filesystem::temp_directory_path() / ("files-test-" + std::to_string(::getpid()));
    const Files::Path file = folder / "deep" / "player.bytes";
    std::string error;
    EXPECT_FALSE(Files::ReadText(file, &error));
    EXPECT_NE(error.find("player.bytes"), std::string::npos) << error;
    EXPECT_FALSE(Files::LastWrite(file));

    // The folders above the file do not exist yet; the write has to create them.
    ASSERT_TRUE(Files::WriteTextAtomically(file, "earned"));
    EXPECT_GT(Files::LastWrite(file).value_or(0), unixEpochTicks);

    // A folder in the place of the side file makes the next write fail, and the old text must
    // survive that.
    std::filesystem::create_directory(folder / "deep" /
                                      "player.bytes.new"); // nothing can be written there now
    EXPECT_FALSE(Files::WriteTextAtomically(file, "lost", &error));
    EXPECT_EQ(Files::ReadText(file), "earned");

    // Moves the file away and returns its new path, so the old name is free again.
    const auto aside = Files::SetAside(file);
    ASSERT_TRUE(aside);
    EXPECT_FALSE(Files::Exists(file));
    EXPECT_EQ(Files::ReadText(*aside), "earned");

    std::filesystem::remove(folder / "deep" / "player.bytes.new");
    // The three bytes of a UTF-8 mark at the start are dropped in reading.
    ASSERT_TRUE(Files::WriteTextAtomically(file, "\xEF\xBB\xBFmarked"));
    EXPECT_EQ(Files::ReadText(file), "marked");

    // What is no file, such as /dev/null, stays what it is.
    const Files::Path pipe = folder / "pipe";
    ASSERT_EQ(::mkfifo(pipe.c_str(), 0600), 0);
    // Opening a pipe for writing waits for a reader; holding it open both ways provides one, and
    // does not itself wait on Linux.
    const int reader = ::open(pipe.c_str(), O_RDWR | O_CLOEXEC);
    EXPECT_TRUE(Files::WriteTextAtomically(pipe, "passed on"));
    EXPECT_TRUE(std::filesystem::is_fifo(pipe));
    ::close(reader);
    // The text must arrive in the file the link points to.
    std::filesystem::create_symlink(file, folder / "link");
    EXPECT_TRUE(Files::WriteTextAtomically(folder / "link", "followed"));
    EXPECT_EQ(Files::ReadText(file), "followed");
    std::filesystem::remove_all(folder);
}

TEST(FolderLock, KeepsTheSecondProgramOutUntilTheFirstIsGone) {
    using namespace std::chrono_literals;
    const Files::Path folder =
        std::filesystem::temp_directory_path() / ("lock-test-" + std::to_string(::getpid())) / "new";
    // Held by pointer so that the other thread can release it; 0ms means no waiting.
    auto first = std::make_unique<FolderLock>(folder, 0ms);
    EXPECT_TRUE(*first);
    EXPECT_FALSE(FolderLock(folder, 0ms));
    // The lock created the folder, open to its owner alone.
    EXPECT_EQ(std::filesystem::status(folder).permissions(), std::filesystem::perms::owner_all);
    std::thread leaving([&] {
        std::this_thread::sleep_for(50ms);
        first.reset();
    });
    // Gets the lock once the thread lets go after 50 ms, well within the ten seconds.
    EXPECT_TRUE(FolderLock(folder, 10s));
    leaving.join();
    // No folder can be made under /proc; the lock then counts as held.
    EXPECT_TRUE(FolderLock("/proc/nowhere", 0ms)) << "where nothing can be kept, nothing is lost";
    std::filesystem::remove_all(folder.parent_path());
}
