/*
 * Checks that an install id is made once, kept in its file and read back unchanged, using an empty
 * folder of its own.
 */
#include "records/KoruFileIO.h"
#include "records/KoruUID.h"

#include <gtest/gtest.h>

TEST(InstallIds, StayOnceTheyAreMade) {
    const Files::Path folder = Files::Path(testing::TempDir()) / "records_ids";
    std::filesystem::remove_all(folder);
    KoruFileIOHost& files = KoruFileIO::instance();
    // KoruFileIO is shared by the whole program, so its path is put back at the end.
    const Files::Path before = files.GetInternalPath();
    files.SetInternalPath(folder);

    const auto first = InstallIdFile("id.txt").InstallId();
    EXPECT_EQ(first.value().size(), 36u);
    // A fresh object for the same name must find the id that the first one stored.
    EXPECT_EQ(InstallIdFile("id.txt").InstallId(), first);
    EXPECT_EQ(files.ReadText("id.txt"), first);
    EXPECT_NE(InstallIdFile("other.txt").InstallId(), first);

    // Whatever the file holds is the id.
    for (const std::string stored : {"", "anything at all\n"}) {
        files.Write("id.txt", std::string_view(stored));
        EXPECT_EQ(InstallIdFile("id.txt").InstallId(), stored);
        EXPECT_EQ(files.ReadText("id.txt"), stored);
    }

    files.SetInternalPath(before);
    std::filesystem::remove_all(folder);
}
