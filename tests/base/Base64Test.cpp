/*
 * Checks Base64 against known pairs in both directions, and that decoding skips line breaks but
 * refuses malformed text.
 */
#include "base/Base64.h"

#include <gtest/gtest.h>

TEST(Base64, GoesBothWaysAndRefusesWhatIsNotExact) {
    const std::pair<std::string, std::string> pairs[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xFB\xFF\xFE?", "+//+Pw=="}};
    for (const auto& [plain, coded] : pairs) {
        const Bytes bytes(plain.begin(), plain.end());
        EXPECT_EQ(ToBase64(bytes), coded);
        EXPECT_EQ(FromBase64(coded), bytes) << coded;
    }
    EXPECT_EQ(FromBase64("Zm\r\n9v\n"), (Bytes{'f', 'o', 'o'}));
    // Padding must be complete and stand only at the end, and `-` from the URL alphabet is
    // refused.
    for (const char* bad :
         {"Z", "Zg", "Zg=", "Zg===", "Zm9v=", "Z=g=", "Zg==Zg==", "Zm9-", "Zm9\xC3\xA9", "===="})
        EXPECT_FALSE(FromBase64(bad)) << bad;
}
