/*
 * Ties the number of each country to its sprite and its English name. One shared instance owns the
 * list; callers go from a number or a name to a Country, and from there to the sprite or the
 * translation. The SetFlag overloads all end in the one that takes an int. The list does not
 * change after construction, so the references and pointers handed out stay valid as long as the
 * instance.
 */
#pragma once

#include "base/EnumNames.h"
#include "foundation/localisation/L10NString.h"

#include <string>
#include <string_view>
#include <vector>

// The countries that players choose from. Records keep the numbers, so their order never changes.
class GameConstants {
public:
    // Numbers run from 0 without gaps: Czech is 0, China 1, US 9. A new country belongs at the
    // end, since one put in between would shift the numbers in existing records.
    enum class Flags {
        Czech,
        China,
        Germany,
        UK,
        Japan,
        Romania,
        Russia,
        Korea,
        Sweden,
        US,
        France,
        Italy,
        Poland,
        Spain,
        Australia,
        Austria,
        Brazil,
        Canada,
        Denmark,
        Hungary,
        India,
        Indonesia,
        Malaysia,
        Singapore,
        Vietnam,
        Albania,
        Argentina,
        Belarus,
        Belgium,
        Bulgaria,
        Chile,
        Colombia,
        Croatia,
        Egypt,
        Estonia,
        Finland,
        Greece,
        Iceland,
        Ireland,
        Jamaica,
        Latvia,
        Luxembourg,
        Macedonia,
        Mexico,
        Netherlands,
        NewZealand,
        Norway,
        Portugal,
        Serbia,
        Slovakia,
        Slovenia,
        Switzerland,
        Thailand,
        Turkey,
        Ukraine,
        Bolivia,
        Venezuela,
        Pakistan,
        Philippines,
        Bosnia,
        Armenia,
        Jordan,
        Niger,
        Sirilanka
    };
    // The constructor makes one Country for each name here. A value left out would move all later
    // countries one place down in the list, and a renamed one changes its sprite name and
    // translation key.
    friend ENUM_NAMES(Flags, Czech, China, Germany, UK, Japan, Romania, Russia, Korea, Sweden, US, France,
                      Italy, Poland, Spain, Australia, Austria, Brazil, Canada, Denmark, Hungary, India,
                      Indonesia, Malaysia, Singapore, Vietnam, Albania, Argentina, Belarus, Belgium, Bulgaria,
                      Chile, Colombia, Croatia, Egypt, Estonia, Finland, Greece, Iceland, Ireland, Jamaica,
                      Latvia, Luxembourg, Macedonia, Mexico, Netherlands, NewZealand, Norway, Portugal,
                      Serbia, Slovakia, Slovenia, Switzerland, Thailand, Turkey, Ukraine, Bolivia, Venezuela,
                      Pakistan, Philippines, Bosnia, Armenia, Jordan, Niger, Sirilanka)

        struct Country {
        Flags flag;
        std::string spriteName;  // in the interface's atlas
        std::string countryName; // in English, also the key of its translation
        L10NString L10NCountryName() const { return Loc::Str(countryName); }
    };

    static const GameConstants& Instance();
    const std::vector<Country>& Countries() const { return countries; }

    // The first country for a number that there is not.
    const Country& CountryForFlag(int flag) const;
    const Country& CountryForFlag(Flags flag) const { return CountryForFlag(static_cast<int>(flag)); }
    const Country* CountryForName(std::string_view name) const; // in any casing
    // The first match in list order wins, so "ind" gives India and not Indonesia; null when
    // nothing matches.
    const Country* FindCountry(std::string_view start) const;   // whose name begins like this

    // Shows the flag on a sprite of the interface; without sprite or country nothing happens.
    template<class Sprite> void SetFlag(Sprite* sprite, int flag) const {
        if (sprite) sprite->SetSpriteName(CountryForFlag(flag).spriteName);
    }
    template<class Sprite> void SetFlag(Sprite* sprite, Flags flag) const {
        SetFlag(sprite, static_cast<int>(flag));
    }
    // An unknown name leaves the sprite as it is, whereas an unknown number shows the first
    // country's flag.
    template<class Sprite> void SetFlag(Sprite* sprite, std::string_view countryName) const {
        if (const Country* country = CountryForName(countryName)) SetFlag(sprite, country->flag);
    }

private:
    GameConstants();

    // The position equals the flag's number; do not sort.
    std::vector<Country> countries;
};
