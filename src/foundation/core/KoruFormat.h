#pragma once

#include "base/Random.h"
#include "engine/text/Dates.h"
#include "records/models/career/Lead.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

// How numbers, times and names become text on the screen.
class KoruFormat {
public:
    // ---- Money and scores. `rem` pads the first group to three digits. ----
    static std::string FormatPrice(int64_t price, bool rem = false);     // "1 250 000"
    static std::string FormatPriceLong(int64_t price, bool rem = false); // "1,250,000"
    static std::string FormatScore(int64_t score, bool rem = false);     // "1,250,000"
    // "2M" from minForM on; "25k" from minForK on when it is even thousands.
    static std::string FormatWinnings(int64_t winnings, int64_t minForM, int64_t minForK);
    static std::string FormatPercent(float fraction); // 0.999 is "99"
    static float WinPercent(int wins, int losses);    // 0 to 1
    static std::string FormatExtraStatsFill(float fill);

    // ---- Times ----
    static std::string FormatTime(int value);         // at least two digits
    static std::string FormatTimeSpan(TimeSpan span); // "00:45", "01:02:03", "01:02:00:00"
    // "1d 2h 3m": the largest parts, with the given names of the units; days are always "d".
    static std::string FormatTimeSpanHuman(TimeSpan span, std::string_view hours, std::string_view minutes,
                                           std::string_view seconds, bool useAnd, std::string_view separator,
                                           int maxNumberOfFields);
    static int64_t UnixTimestamp(Ticks time) { return ToUnixSeconds(time); }
    static Ticks FromUnixTimestamp(int64_t seconds) { return FromUnixSeconds(seconds); }

    // ---- Names and words ----
    static std::string FirstName(std::string_view name);
    static std::string ScoreNameFormat(std::string_view name);
    static std::string CometitorNameFormat(std::string_view name); // "PLAYER" for none
    static std::string FirstLetterToUpper(std::string_view text);
    static std::string FormatText(std::string_view text); // "[name]" becomes the player's name
    static std::string SingularPlural(std::string_view singular, std::string_view plural, int number);
    template<class List>
    static std::string FormatCount(const List& items, std::string_view singular, std::string_view plural) {
        return std::string(std::size(items) < 2 ? singular : plural);
    }
    static std::string Implode(std::span<const std::string> texts, std::string_view glue);
    static std::string IndexName(int index); // "00042": names that sort by index
    // The player's first prize or place. None: not ranked.
    static std::string
    FormatLeaderboardsPosition(const ProtoModels::PlayerPositions::PlayerPosition* position);

    // One of several texts and the like; a single one costs no random number. None of none: a default value.
    template<class List> static auto RandomFrom(const List& items, Random& stream = Chance::Looks()) {
        using Item = std::decay_t<decltype(*std::begin(items))>;
        const int count = static_cast<int>(std::size(items));
        if (count == 0) return Item{};
        return Item(*std::next(std::begin(items), count == 1 ? 0 : stream.Range(0, count)));
    }

    // ---- Escapes of stored texts ----
    static std::string JavaScriptStringEncode(std::string_view text, bool addDoubleQuotes = false);
    static std::string JavaScriptStringDecode(std::string_view text);
};
