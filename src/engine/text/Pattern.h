#pragma once

#include <memory>
#include <string>
#include <string_view>

// A regular expression. A broken one says so and finds nothing; one that would search for ages gives up.
class Pattern {
public:
    explicit Pattern(std::string_view expression, bool ignoreCase = false);
    ~Pattern();
    Pattern(Pattern&&) noexcept;
    Pattern& operator=(Pattern&&) noexcept;

    bool IsBroken() const { return !compiled; }
    bool FindsIn(std::string_view text) const; // anywhere
    // Every match becomes the replacement, in which "$1" is the first group.
    std::string Replace(std::string_view text, std::string_view replacement) const;

private:
    struct Compiled;
    std::unique_ptr<Compiled> compiled;
};
