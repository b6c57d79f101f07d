/*
 * Checks two ways of showing texts in another language. Loc builds strings in code, which stay
 * English unless authoring is on; labels keep the text that code wrote and print a translation
 * only while translations are shown. Both take the language from the player and the texts from the
 * localisation database, which has to be refreshed after its lists change. The tests also cover
 * plurals, casing and labels with authored texts.
 */
#include "engine/TestGame.h"
#include "engine/widgets/Label.h"
#include "foundation/FakePlayer.h"
#include "foundation/localisation/KoruLocalisationDB.h"
#include "foundation/localisation/KoruLocaliseStaticLabel.h"

#include <gtest/gtest.h>

namespace {

TEST(Loc, ShowsEnglishWhateverTheLanguage) {
    TestGame game;
    FakePlayer player;
    player.language = "Russian";
    EXPECT_EQ(Loc::Str("mute").ToString(), "mute");
    EXPECT_FALSE(Loc::Str("mute").isTranslated());
    // Outside English an ordinal is the number with a full stop.
    EXPECT_EQ(Loc::GetOrdinalNumber(21), "21.");

    player.language = "English";
    // 11, 13 and 111 take "th" despite their last digit, while 101 follows it. Zero and negative
    // numbers get no ending.
    const std::pair<int, const char*> ordinals[] = {
        {1, "1st"},   {2, "2nd"},     {3, "3rd"},     {4, "4th"}, {11, "11th"}, {13, "13th"},
        {21, "21st"}, {101, "101st"}, {111, "111th"}, {0, "0"},   {-3, "-3"}};
    for (const auto& [number, text] : ordinals)
        EXPECT_EQ(Loc::GetOrdinalNumber(number), text);
}

TEST(Loc, ChoosesByAmount) {
    EXPECT_EQ(Loc::StrPlural("star", 1, "stars").ToString(), "star");
    EXPECT_EQ(Loc::StrPlural("star", 0, "stars").ToString(), "stars");
    // The fourth argument is used for zero alone; without it zero takes the plural.
    EXPECT_EQ(Loc::StrPlural("star", 0, "stars", "no star").ToString(), "no star");
    EXPECT_EQ(Loc::StrPlural("star", 3, "stars").amount(), 3);
    EXPECT_EQ(Loc::StrPlural("star", 5, {}).ToString(), "");
    // The plural is empty here, so "star" proves that a negative amount takes the singular.
    EXPECT_EQ(Loc::StrPlural("star", -2, {}).ToString(), "star");
}

TEST(Loc, CasingBelongsToTheSharedValue) {
    // The copy shares its value with the original, so a casing set through one shows in the other,
    // even though both are const.
    const L10NString text = L10N("great shot"), same = text;
    EXPECT_EQ(text.ToTitle().ToString(), "Great Shot");
    EXPECT_EQ(same.ToString(), "Great Shot");
    EXPECT_EQ((text + " " + L10N("again").ToUpper()).ToString(), "great shot again"); // joining loses casing
    // Unlike joining, formatting keeps the casing of its arguments. The word after the colon in a
    // placeholder does not reach the result.
    EXPECT_EQ(Loc::Format("{0:player_name}: {1}!", text, 7).ToString(), "Great Shot: 7!");
    EXPECT_EQ(Loc::Format(L10N("level {0:game_level}").ToSentence(), 3).ToString(), "Level 3");

    // A default string is null and tests false; Loc::Empty is a real value without text. The
    // difference matters when a label is changed, as the next test shows.
    EXPECT_FALSE(L10NString());
    EXPECT_TRUE(Loc::Empty() && Loc::IsNullOrEmpty(Loc::Empty()));
    EXPECT_EQ((L10NString() + "x").ToString(), "x");
    EXPECT_EQ(L10NString().ToUpper().ToString(), "");
}

TEST(Loc, CodeReplacesAuthoredTexts) {
    TestGame game;
    SceneObject& object = game.GetScene().Make("Title");
    Label& label = object.Add<Label>([](Label& made) { made.SetText("new game"); });
    KoruLocaliseStaticLabel& authored =
        object.Add<KoruLocaliseStaticLabel>([](auto& made) { made.casingForm = Loc::CasingForm::Title; });
    EXPECT_EQ(label.Text(), "New Game");
    // Switching off and on applies the authored text again. The key must remain "new game",
    // because taking the cased text from the label would lose the entry.
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(label.Text(), "New Game");
    EXPECT_EQ(authored.key(), "new game");

    // A null string leaves the label alone, whereas Loc::Empty further down clears it.
    Loc::ChangeText(&label, L10NString());
    EXPECT_EQ(label.Text(), "New Game");
    Loc::ChangeText(&label, L10N("again").ToUpper());
    Loc::AddText(&label, Loc::StrNotLoc("!"));
    // Once code has changed the text, reactivating must not bring the authored one back.
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(label.Text(), "AGAIN!");
    Loc::ChangeText(&label, Loc::Empty());
    EXPECT_EQ(label.Text(), "");
    Loc::ChangeText(nullptr, L10N("x"));
}

TEST(Localisation, LabelsSpeakTheChosenLanguageWhileTranslationsAreShown) {
    TestGame game;
    FakePlayer player;
    player.language = "German"; // one that the code does not know
    KoruLocalisationDB& db = *KoruLocalisationDB::instance();
    // The second entry has an empty translation, which counts as none, so the label falls back to
    // the English text.
    db.languageLocalisations = {{"German", {}, {{"Play", "Spielen"}, {"Cues", ""}}}};
    db.Refresh();
    SceneObject& object = game.GetScene().Make("Button");
    Label& label = object.Add<Label>([](Label& made) { made.SetText("Play"); });
    EXPECT_EQ(label.PrintedText(), "Play");
    KoruLocalise::ShowTranslations(true);
    EXPECT_EQ(label.PrintedText(), "Spielen");
    EXPECT_EQ(label.Text(), "Play") << "code reads what it wrote";
    label.SetText("Cues");
    EXPECT_EQ(label.PrintedText(), "Cues") << "not translated yet";
    label.SetText("Play");
    // A literal text is printed as written even though the list has an entry for it.
    label.isLiteral = true;
    EXPECT_EQ(label.PrintedText(), "Play") << "somebody's name";
    label.isLiteral = false;
    KoruLocalise::ShowTranslations(false);
    EXPECT_EQ(label.PrintedText(), "Play");
}

TEST(Localisation, TranslatorsSeeTheirTexts) {
    TestGame game;
    FakePlayer player;
    player.language = "Russian";
    KoruLocalisationDB& db = *KoruLocalisationDB::instance();
    db.languageLocalisations = {
        {Language::Russian,
         {},
         {{"ball\\n", "мяч\\u0021"}, {"ball\\n", "later"}, {"star", "", {{"a"}, {"b"}, {"c"}}}}},
        {Language::Russian}};
    const Log::Capture log;
    db.Refresh();
    EXPECT_TRUE(log.Contains("lists Russian twice"));
    EXPECT_EQ(Loc::Str("ball\n").ToString(), "ball\n"); // players never do

    // From here on Loc looks texts up; before this the same call returned English.
    KoruLocalise::authoring->isOn = true;
    EXPECT_EQ(Loc::Str("ball\n").ToString(), "мяч!");
    EXPECT_FALSE(Loc::Str("cue").isTranslated());
    // Amounts ending in 1 take the first form and those ending in 2 to 4 the second, except 11 to
    // 14, which take the third like the rest. So 101 gives a, 104 gives b and 111 gives c;
    // negative amounts also take c.
    for (const auto& [amount, form] : {std::pair{1, "a"},
                                       {101, "a"},
                                       {2, "b"},
                                       {104, "b"},
                                       {0, "c"},
                                       {5, "c"},
                                       {11, "c"},
                                       {12, "c"},
                                       {111, "c"},
                                       {-1, "c"}})
        EXPECT_EQ(Loc::StrPlural("star", amount, "stars").ToString(), form) << amount;

    // A language without a list falls back to English, even with authoring still on.
    player.language = "Klingon";
    EXPECT_EQ(db.currentLanguage(), Language::English);
    EXPECT_EQ(Loc::Str("star").ToString(), "star");
}

} // namespace
