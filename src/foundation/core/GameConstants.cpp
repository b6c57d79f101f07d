/*
 * Builds the list of countries once and finds them by number, full name or beginning of a name.
 * CountryForFlag uses the number as an index, so the list has to stand in the order of the Flags
 * numbers.
 */
#include "foundation/core/GameConstants.h"

#include "engine/text/Casing.h"

#include <algorithm>

GameConstants::GameConstants() {
    for (const auto& [name, number] : NamesOf(static_cast<Flags*>(nullptr)).All()) {
        const auto flag = static_cast<Flags>(number);
        // The general rule makes "czech-flag" and "Czech" from Czech; here it would give
        // "newzealand-flag" and a name without its space.
        if (flag == Flags::NewZealand)
            countries.push_back({flag, "new-zeland-flag", "New Zealand"});
        else
            countries.push_back({flag, Text::Lower(name) + "-flag", std::string(name)});
    }
}

const GameConstants& GameConstants::Instance() {
    static const GameConstants constants;
    return constants;
}

const GameConstants::Country& GameConstants::CountryForFlag(int flag) const {
    const bool exists = flag >= 0 && flag < static_cast<int>(countries.size());
    return countries[exists ? static_cast<size_t>(flag) : 0];
}

const GameConstants::Country* GameConstants::CountryForName(std::string_view name) const {
    const auto found = std::ranges::find(countries, Text::Lower(name), [](const Country& country) {
        return Text::Lower(country.countryName);
    });
    return found != countries.end() ? &*found : nullptr;
}

const GameConstants::Country* GameConstants::FindCountry(std::string_view start) const {
    const auto found =
        std::ranges::find_if(countries, [wanted = Text::Lower(Text::Trimmed(start))](const Country& country) {
            return Text::Lower(country.countryName).starts_with(wanted);
        });
    return found != countries.end() ? &*found : nullptr;
}
