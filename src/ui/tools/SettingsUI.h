#pragma once

#include "base/Color.h"
#include "foundation/core/AssetSingleton.h"
#include "foundation/localisation/L10NString.h"

#include <string>
#include <vector>

// Texts and colours that several screens share.
class SettingsUI : public AssetSingleton<SettingsUI> {
public:
    struct Setting {
        std::string key, value;
        FIELDS(Setting, NoBase, key, value)
        std::string GetText() const; // "[name]" becomes the player's name
    };
    struct LayeredSpriteColor {
        Color colorBck, colorFront;
        FIELDS(LayeredSpriteColor, NoBase, colorBck, colorFront)
    };
    std::vector<Setting> settings;
    std::vector<LayeredSpriteColor> colorsForPrizes; // by rank; the last serves all after it
    FIELDS(SettingsUI, DataAsset, settings, colorsForPrizes)

    std::string GetString(std::string_view key) const; // empty: there is none
    L10NString GetL10NString(std::string_view key) const;
    LayeredSpriteColor GetColorForPrize(int index) const;
};
