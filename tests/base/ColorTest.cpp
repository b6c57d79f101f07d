/*
 * Checks how colors are read from hexadecimal, turned into bytes and compared.
 */
#include "base/Color.h"

#include <gtest/gtest.h>

TEST(Color, ReadsHexadecimalAndRoundsToBytes) {
    EXPECT_EQ(Color::FromHex("#FFC45C")->ToBytes(), (Color32{255, 196, 92, 255}));
    // The last pair is alpha: 0x21 is 33.
    EXPECT_EQ(Color::FromHex("ffe8c821")->ToBytes(), (Color32{255, 232, 200, 33}));
    for (const char* bad : {"", "#", "FFF", "FFC45", "FFC45G", "FFC45C0", "[FFC45C"})
        EXPECT_FALSE(Color::FromHex(bad)) << bad;
    // Clamped first, then rounded: 0.5 * 255 = 127.5 becomes 128.
    EXPECT_EQ((Color{-1, 2, 0.5f, 0.2f}.ToBytes()), (Color32{0, 255, 128, 51}));
    // Equality forgives a millionth, but not a ten-thousandth.
    EXPECT_EQ((Color{0.3f, 0, 0, 1}), (Color{0.300001f, 0, 0, 1}));
    EXPECT_FALSE((Color{0.3f, 0, 0, 1} == Color{0.3001f, 0, 0, 1}));
}
