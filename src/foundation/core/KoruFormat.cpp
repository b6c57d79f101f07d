/*
 * Turns numbers, time spans and names into text for display and keeps no state. Grouped does the
 * work for prices and scores; FormatWinnings and the leaderboard places reach it through those
 * methods. Only FormatText looks beyond its arguments, at the current player's name.
 */
#include "foundation/core/KoruFormat.h"

#include "engine/text/Casing.h"
#include "engine/text/Format.h"
#include "foundation/core/PlayerFacts.h"

#include <cmath>

namespace {

// Groups of three; millions are not split further.
std::string Grouped(int64_t value, bool rem, std::string_view separator) {
    // With rem the first group is padded, too: 45 becomes "045" instead of "45".
    const int firstDigits = rem ? 3 : 1;
    // Negative values end here as well, whatever their size, and get no separator.
    if (value < 1000) return Text::Number(value, firstDigits);
    const std::string last = std::string(separator) + Text::Number(value % 1000, 3);
    if (value < 1'000'000) return Text::Number(value / 1000, firstDigits) + last;
    // With a comma 1234567890 gives "1234,567,890".
    return Text::Number(value / 1'000'000, firstDigits) + std::string(separator) +
           Text::Number(value / 1000 % 1000, 3) + last;
}

} // namespace

std::string KoruFormat::FormatPrice(int64_t price, bool rem) { return Grouped(price, rem, " "); }
std::string KoruFormat::FormatPriceLong(int64_t price, bool rem) { return Grouped(price, rem, ","); }
std::string KoruFormat::FormatScore(int64_t score, bool rem) { return Grouped(score, rem, ","); }

std::string KoruFormat::FormatWinnings(int64_t winnings, int64_t minForM, int64_t minForK) {
    // Cut, not rounded: 2,900,000 gives "2M".
    if (winnings >= minForM) return Text::Format("{0}M", winnings / 1'000'000);
    if (winnings < minForK) return Text::Format("{0}", winnings);
    // Only whole thousands are shortened, so that no digits are lost: 25,000 gives "25k", but
    // 25,500 gives "25,500".
    return winnings % 1000 != 0 ? FormatPriceLong(winnings) : Text::Format("{0}k", winnings / 1000);
}

std::string KoruFormat::FormatPercent(float fraction) {
    // The cast below cuts off decimals, so a result just under 20 would show as 19. The nudge
    // points away from zero for either sign.
    const float inexact = std::copysign(0.001f, fraction); // 1 - 0.8f is a little less than a fifth
    return Text::Number(static_cast<int64_t>(fraction * 100 + inexact));
}

float KoruFormat::WinPercent(int wins, int losses) {
    // A fraction, not a percentage: 3 wins and 1 loss give 0.75. No games at all give 0 instead of
    // a division by zero.
    return wins + losses != 0 ? static_cast<float>(wins) / static_cast<float>(wins + losses) : 0;
}

std::string KoruFormat::FormatExtraStatsFill(float fill) {
    // Rounded up, so that even a tiny fill shows as at least "+1".
    return fill == 0 ? "-" : Text::Format("+{0}", static_cast<int>(std::ceil(fill * 100)));
}

std::string KoruFormat::FormatTime(int value) { return Text::Number(value, 2); }

std::string KoruFormat::FormatTimeSpan(TimeSpan span) {
    std::string text;
    if (span.Days() >= 1) text += FormatTime(span.Days()) + ":";
    // Hours are written after days even when they are 0, or the places would be misread: a day and
    // five minutes give "01:00:05:00".
    if (span.Days() >= 1 || span.Hours() >= 1) text += FormatTime(span.Hours()) + ":";
    return text + FormatTime(span.Minutes()) + ":" + FormatTime(span.Seconds());
}

std::string KoruFormat::FormatTimeSpanHuman(TimeSpan span, std::string_view hours, std::string_view minutes,
                                            std::string_view seconds, bool useAnd, std::string_view separator,
                                            int maxNumberOfFields) {
    struct Field {
        int amount;
        std::string_view unit;
    };
    const Field fields[] = {
        {span.Days(), "d"}, {span.Hours(), hours}, {span.Minutes(), minutes}, {span.Seconds(), seconds}};
    std::string text;
    int written = 0;
    for (const Field& field : fields) {
        // The first field is exempt, so days appear even with a maximum of 0. Fields that are 0
        // are skipped without counting: a day, 5 minutes and 7 seconds with a maximum of 2 show
        // days and minutes.
        if (&field != fields && written >= maxNumberOfFields) break;
        if (field.amount < 1) continue;
        // This means the seconds, not the last field written; " and " therefore never stands
        // before minutes.
        const bool isLast = &field == std::end(fields) - 1;
        if (written++ > 0) text += isLast && useAnd ? " and " : separator;
        text += Text::Number(field.amount);
        text += field.unit;
    }
    return text;
}

std::string KoruFormat::FirstName(std::string_view name) {
    // For a name of blanks only, find_first_not_of returns npos; min limits that to the length and
    // leaves an empty name.
    name.remove_prefix(std::min(name.find_first_not_of(' '), name.size()));
    return std::string(name.substr(0, name.find(' ')));
}

std::string KoruFormat::ScoreNameFormat(std::string_view name) { return Text::Upper(FirstName(name)); }

std::string KoruFormat::CometitorNameFormat(std::string_view name) {
    return name.empty() ? "PLAYER" : ScoreNameFormat(name);
}

std::string KoruFormat::FirstLetterToUpper(std::string_view text) { return Text::Sentence(text); }

std::string KoruFormat::FormatText(std::string_view text) {
    constexpr std::string_view mark = "[name]";
    std::string result(text);
    const std::string name = FirstLetterToUpper(PlayerFacts::Current().Name());
    // The search goes on behind the inserted name, otherwise a name that contains the mark would
    // be replaced without end.
    for (size_t at = result.find(mark); at != result.npos; at = result.find(mark, at + name.size()))
        result.replace(at, mark.size(), name);
    return result;
}

std::string KoruFormat::SingularPlural(std::string_view singular, std::string_view plural, int number) {
    return std::string(number == 1 ? singular : plural);
}

std::string KoruFormat::Implode(std::span<const std::string> texts, std::string_view glue) {
    std::string result;
    for (const std::string& text : texts) {
        // Tests the result, not the position: empty texts at the start bring no glue, later ones
        // do.
        if (!result.empty()) result += glue;
        result += text;
    }
    return result;
}

std::string KoruFormat::IndexName(int index) { return Text::Number(index, 5); }

std::string
KoruFormat::FormatLeaderboardsPosition(const ProtoModels::PlayerPositions::PlayerPosition* position) {
    if (!position || position->leadPositions.empty()) return "Not Ranked ";
    const auto& first = *position->leadPositions[0];
    const std::string prize = first.prize ? first.prize->name.value_or("") : "";
    // The index counts from 0, so 0 reads "1 place"; a prize with a name goes before the place.
    return prize.empty() ? FormatScore(int64_t{first.leaderboardIndex} + 1) + " place" : prize;
}
