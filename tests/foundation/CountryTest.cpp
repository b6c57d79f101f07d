/*
 * Looks countries up by flag number, by name and by search text, and checks that every one has a
 * sprite in the interface atlas.
 */
#include "engine/TestGame.h"
#include "engine/widgets/Atlas.h"
#include "foundation/core/GameConstants.h"

#include <gtest/gtest.h>

TEST(Countries, AreFoundByFlagAndName) {
    const GameConstants& table = GameConstants::Instance();
    ASSERT_EQ(table.Countries().size(), 64u);
    EXPECT_EQ(table.CountryForFlag(45).countryName, "New Zealand");
    // Sprite names are keys into the atlas and keep its spelling; changing one here or in the
    // table alone would break the lookup.
    EXPECT_EQ(table.CountryForFlag(45).spriteName, "new-zeland-flag");
    EXPECT_EQ(table.CountryForFlag(63).spriteName, "sirilanka-flag");
    // Numbers outside the table, 64 being the first past its end, fall back to the Czech flag
    // instead of failing.
    for (const int unknown : {200, 64, -1})
        EXPECT_EQ(table.CountryForFlag(unknown).spriteName, "czech-flag");
    EXPECT_EQ(table.CountryForName("uk")->flag, GameConstants::Flags::UK);
    EXPECT_FALSE(table.CountryForName("United Kingdom"));
    // The search ignores surrounding spaces and is content with part of a name.
    EXPECT_EQ(table.FindCountry(" ger ")->flag, GameConstants::Flags::Germany);

    struct Sprite {
        std::string name;
        void SetSpriteName(const std::string& value) { name = value; }
    } sprite;
    table.SetFlag(&sprite, "japan");
    // An unknown name leaves the sprite as it was, so the Japanese flag stays.
    table.SetFlag(&sprite, "Atlantis");
    EXPECT_EQ(sprite.name, "japan-flag");
}

TEST(Countries, AllHaveTheirFlagInTheAtlas) {
    TestGame game;
    const Atlas* atlas = Assets::Find<Atlas>("InterfaceAtlas");
    ASSERT_TRUE(atlas);
    for (const GameConstants::Country& country : GameConstants::Instance().Countries())
        EXPECT_TRUE(atlas->Find(country.spriteName)) << country.spriteName;
}
