/*
 * Finds the known name nearest to a misspelt one and words it as the end of an error message.
 */
#include "engine/data/Spelling.h"

#include <algorithm>
#include <numeric>
#include <vector>

namespace {

// How many letters must be added, dropped or changed, capitals aside.
size_t Distance(std::string_view a, std::string_view b) {
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? c - 'A' + 'a' : c; };
    std::vector<size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (size_t i = 1; i <= a.size(); i++) {
        // The row above is overwritten in place, so its upper left value is saved here before it
        // is lost.
        size_t diagonal = row[0];
        row[0] = i;
        for (size_t j = 1; j <= b.size(); j++) {
            const size_t changed = diagonal + (lower(a[i - 1]) != lower(b[j - 1]));
            diagonal = row[j];
            row[j] = std::min({row[j] + 1, row[j - 1] + 1, changed});
        }
    }
    return row.back();
}

} // namespace

std::string DidYouMean(std::string_view written, std::span<const std::string_view> known) {
    const auto nearest =
        std::ranges::min_element(known, {}, [&](auto name) { return Distance(written, name); });
    // Longer names may hold more mistakes: 1 for three letters, 3 for eight. An empty list gives
    // no hint.
    if (nearest == known.end() || Distance(written, *nearest) > 1 + written.size() / 4) return {};
    return "; did you mean \"" + std::string(*nearest) + "\"?";
}
