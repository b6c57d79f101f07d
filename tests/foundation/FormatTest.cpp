/*
 * Pins down the exact text that the formatting helpers produce for money, winnings, times, names,
 * leaderboard places and JavaScript strings. Most tests run a table of inputs and expected texts,
 * chosen around the points where a format changes. No game is started, since the helpers work from
 * their arguments alone.
 */
#include "foundation/core/KoruFormat.h"

#include <gtest/gtest.h>

#include <climits>

namespace {

struct PriceCase {
    int64_t value;
    const char *plain, *rem;
};

TEST(KoruFormat, GroupsMoney) {
    // The second text is the one with leading zeros, which fill the first group to three digits: 7
    // becomes 007 and 1250 becomes 001 250. Grouping stops at the millions, so INT_MAX keeps 2147
    // together, and a minus sign stands before the zeros.
    for (const PriceCase& c : {PriceCase{7, "7", "007"},
                               {1250, "1 250", "001 250"},
                               {999999, "999 999", "999 999"},
                               {1000005, "1 000 005", "001 000 005"},
                               {2000000, "2 000 000", "002 000 000"},
                               {INT_MAX, "2147 483 647", "2147 483 647"},
                               {-12, "-12", "-012"}}) {
        EXPECT_EQ(KoruFormat::FormatPrice(c.value, false), c.plain);
        EXPECT_EQ(KoruFormat::FormatPrice(c.value, true), c.rem);
    }
    EXPECT_EQ(KoruFormat::FormatScore(1250000), "1,250,000");
    EXPECT_EQ(KoruFormat::FormatPriceLong(250000), "250,000");
    EXPECT_EQ(KoruFormat::FormatPriceLong(3000005), "3,000,005");
}

TEST(KoruFormat, ShortensWinnings) {
    // 25000 is a whole number of thousands and becomes 25k, whereas 1500 and 999999 would lose
    // digits and are written out. From the first limit, a million, the rest is cut off: 2500000
    // gives 2M.
    for (const auto& [value, text] :
         {std::pair{999, "999"}, {1500, "1,500"}, {25000, "25k"}, {999999, "999,999"}, {2500000, "2M"}})
        EXPECT_EQ(KoruFormat::FormatWinnings(value, 1000000, 1000), text);
    // Limits out of reach switch off the shortening and the commas too.
    EXPECT_EQ(KoruFormat::FormatWinnings(2500000, INT_MAX, INT_MAX), "2500000");
    EXPECT_EQ(KoruFormat::FormatPercent(0.999f), "99");
    // As a float, 1 - 0.8 lies slightly below 0.2, and simply cutting off would give 19. Yet 99.9
    // must not be rounded up to 100, so both cases have to hold together.
    EXPECT_EQ(KoruFormat::FormatPercent(1 - 0.8f), "20");
    EXPECT_EQ(KoruFormat::FormatExtraStatsFill(0), "-");
    EXPECT_EQ(KoruFormat::FormatExtraStatsFill(0.25f), "+25");
    // A plain ratio would divide by zero here.
    EXPECT_EQ(KoruFormat::WinPercent(0, 0), 0);
}

TEST(KoruFormat, TellsTimes) {
    struct Case {
        double seconds;
        const char *clock, *human;
    };
    // The clock always shows minutes and seconds and adds hours and days once they are needed. The
    // human form leaves out units that are zero: 7230 s is 2 h, 0 min and 30 s, so the minutes
    // vanish. Less than a second leaves it empty.
    for (const Case& c : {Case{0.9, "00:00", ""},
                          {45, "00:45", "45s"},
                          {3723, "01:02:03", "1h 2m and 3s"},
                          {7230, "02:00:30", "2h and 30s"},
                          {93784, "01:02:03:04", "1d 2h 3m and 4s"},
                          {93600, "01:02:00:00", "1d 2h"},
                          {123 * 86400, "123:00:00:00", "123d"}}) {
        const TimeSpan span = TimeSpan::FromSeconds(c.seconds);
        EXPECT_EQ(KoruFormat::FormatTimeSpan(span), c.clock);
        EXPECT_EQ(KoruFormat::FormatTimeSpanHuman(span, "h", "m", "s", true, " ", INT_MAX), c.human);
    }
    // The last argument limits the number of units: 1d 2h 3m 4s is cut after two.
    EXPECT_EQ(KoruFormat::FormatTimeSpanHuman(TimeSpan::FromSeconds(93784), "h", "m", "s", false, " ", 2),
              "1d 2h");
    // Larger than 32 bits can hold, so a narrower type on the way would spoil the round trip.
    EXPECT_EQ(KoruFormat::UnixTimestamp(KoruFormat::FromUnixTimestamp(5'000'000'000)), 5'000'000'000);
}

TEST(KoruFormat, ShapesNames) {
    EXPECT_EQ(KoruFormat::FirstName("  Žofie Malá "), "Žofie");
    EXPECT_EQ(KoruFormat::FirstName("   "), "");
    // The first letter takes two bytes in UTF-8, so changing case byte by byte would fail.
    EXPECT_EQ(KoruFormat::ScoreNameFormat("Žofie Malá"), "ŽOFIE");
    EXPECT_EQ(KoruFormat::CometitorNameFormat(""), "PLAYER");
    EXPECT_EQ(KoruFormat::FirstLetterToUpper("ž"), "Ž");
    EXPECT_EQ(KoruFormat::SingularPlural("ball", "balls", 0), "balls");
    EXPECT_EQ(KoruFormat::FormatCount(std::vector<int>{}, "ball", "balls"), "ball");
    const std::string texts[] = {"", "a", "b"};
    // The empty text is skipped together with its separator.
    EXPECT_EQ(KoruFormat::Implode(texts, ", "), "a, b");
    EXPECT_EQ(KoruFormat::IndexName(42), "00042");

    // Two streams with the same seed. Choosing from a single item must not draw a number,
    // otherwise the next values would differ.
    Random stream(5), untouched(5);
    EXPECT_EQ(KoruFormat::RandomFrom(std::vector{8}, stream), 8);
    EXPECT_EQ(stream.Next(), untouched.Next());
}

TEST(KoruFormat, NamesThePlaceOnTheLeaderboard) {
    ProtoModels::PlayerPositions::PlayerPosition position;
    // No record and a record without positions read the same. After that the prize's name, if
    // there is one, takes precedence over the place.
    EXPECT_EQ(KoruFormat::FormatLeaderboardsPosition(nullptr), "Not Ranked ");
    EXPECT_EQ(KoruFormat::FormatLeaderboardsPosition(&position), "Not Ranked ");
    position.leadPositions.AddNew();
    EXPECT_EQ(KoruFormat::FormatLeaderboardsPosition(&position), "1 place");
    position.leadPositions[0]->prize = std::make_shared<ProtoModels::Lead::Leaderboard::Prize>();
    position.leadPositions[0]->prize->name = "Gold";
    EXPECT_EQ(KoruFormat::FormatLeaderboardsPosition(&position), "Gold");
}

TEST(KoruFormat, EscapesLikeJavaScript) {
    const std::string text = "a\n\"b\" \\ <'> \x01 ž \U0001F3B1";
    const std::string encoded = KoruFormat::JavaScriptStringEncode(text);
    EXPECT_EQ(encoded, "a\\n\\\"b\\\" \\\\ \\u003c\\u0027\\u003e \\u0001 ž \U0001F3B1");
    EXPECT_EQ(KoruFormat::JavaScriptStringDecode(encoded), text);
    EXPECT_EQ(KoruFormat::JavaScriptStringEncode("", true), "\"\"");

    const std::pair<const char*, const char*> cases[] = {{"\\ud83c\\udfb1 \\u017e", "\U0001F3B1 ž"},
                                                         {"\\q \\", "\\q \\"},
                                                         {"\\q \\n\\", "\\q \n"},
                                                         {"x\\u12", "x"},
                                                         {"\\uzzzz", "\\uzzzz"},
                                                         {"\\ud83c", "\uFFFD"}};
    for (const auto& [stored, shown] : cases)
        EXPECT_EQ(KoruFormat::JavaScriptStringDecode(stored), shown);
}

} // namespace
