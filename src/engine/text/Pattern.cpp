/*
 * Runs ICU regular expressions over UTF-8 text. The constructor compiles the expression once; each
 * search then converts its text to UTF-16 and gets a fresh matcher with a time limit. On failure
 * FindsIn says false and Replace hands back the text as it came.
 */
#include "engine/text/Pattern.h"

#include <unicode/regex.h>

namespace {

icu::UnicodeString Wide(std::string_view text) {
    return icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), static_cast<int32_t>(text.size())));
}

constexpr int32_t mostSteps = 1000; // some hundredths of a second

} // namespace

struct Pattern::Compiled {
    std::unique_ptr<icu::RegexPattern> pattern;

    // `use` gets a matcher over the text, which it must not outlive.
    template<class Use> void Match(std::string_view text, Use use) const {
        // The matcher refers to this string without copying it, so the string is declared first
        // and destroyed last.
        const icu::UnicodeString wide = Wide(text);
        UErrorCode error = U_ZERO_ERROR;
        const std::unique_ptr<icu::RegexMatcher> matcher(pattern->matcher(wide, error));
        if (U_FAILURE(error)) return;
        matcher->setTimeLimit(mostSteps, error);
        use(*matcher);
    }
};

Pattern::Pattern(std::string_view expression, bool ignoreCase) {
    UParseError place;
    UErrorCode error = U_ZERO_ERROR;
    std::unique_ptr<icu::RegexPattern> pattern(
        icu::RegexPattern::compile(Wide(expression), ignoreCase ? UREGEX_CASE_INSENSITIVE : 0, place, error));
    // On an error compiled stays null, which is what IsBroken reports.
    if (U_SUCCESS(error)) compiled = std::make_unique<Compiled>(std::move(pattern));
}

Pattern::~Pattern() = default;
Pattern::Pattern(Pattern&&) noexcept = default;
Pattern& Pattern::operator=(Pattern&&) noexcept = default;

bool Pattern::FindsIn(std::string_view text) const {
    bool found = false;
    if (compiled)
        compiled->Match(text, [&](icu::RegexMatcher& matcher) {
            UErrorCode error = U_ZERO_ERROR;
            // Running out of time sets the error, so such a search counts as not found.
            found = matcher.find(error) && U_SUCCESS(error);
        });
    return found;
}

std::string Pattern::Replace(std::string_view text, std::string_view replacement) const {
    std::string result(text);
    if (compiled)
        compiled->Match(text, [&](icu::RegexMatcher& matcher) {
            UErrorCode error = U_ZERO_ERROR;
            const icu::UnicodeString replaced = matcher.replaceAll(Wide(replacement), error);
            if (U_FAILURE(error)) return;
            // toUTF8String appends, so the original must go first, but only once the replacement
            // has succeeded.
            result.clear();
            replaced.toUTF8String(result);
        });
    return result;
}
