/*
 * Plays out the typing of a text frame by frame, and looks up named widgets while they are shown
 * and hidden. ReadText writes its progress into visibleCharacters of the Label it is given, where
 * a negative number stands for the whole text. The lookup goes through the one HighlightDB
 * instance, whose answer changes as HighlightableItem objects are switched on and off.
 */
#include "engine/TestInterface.h"
#include "engine/widgets/Label.h"
#include "ui/guidance/HighlightDB.h"
#include "ui/guidance/ReadText.h"

#include <gtest/gtest.h>

namespace {

TEST(Guidance, ATextIsTypedWithThePausesOfASpeaker) {
    TestInterface game;
    Label& label = game.Make(10, 10).Owner().Add<Label>();
    ReadText& text = label.Owner().Add<ReadText>([&](ReadText& made) {
        made.label = &label;
        made.charactersPerSecond = 10;
        made.commaDelay = 0.2f;
        made.sentenceEndDelay = 0.5f;
    });
    int ends = 0;
    text.Read("[FFC45C]Hi,[-] you!", 0, [&] { ends++; });
    struct Moment {
        double step;
        float letters;
    };
    // The colour marks in brackets do not count, which leaves 8 letters. The comma is out at 0.3
    // seconds and holds until 0.5, so a total of 0.4 gives 3 and 0.55 gives 3.5. The last letter
    // is out at 1.0, but the text is read only after the pause that ends at 1.5.
    for (const Moment& now : {Moment{0.15, 1.5f}, Moment{0.25, 3}, Moment{0.15, 3.5f}, Moment{0.9, 8}}) {
        game.Frame(now.step);
        EXPECT_NEAR(label.visibleCharacters, now.letters, 0.01f);
        EXPECT_FALSE(text.isRead());
    }
    game.Frame(0.1);
    EXPECT_TRUE(text.isRead());
    EXPECT_LT(label.visibleCharacters, 0) << "all of it";
    EXPECT_EQ(ends, 1);

    text.Read("Once more.", 1, [&] { ends++; });
    game.Frame(0.5);
    EXPECT_EQ(label.visibleCharacters, 0);
    text.FinishRead();
    game.Frame(3);
    EXPECT_LT(label.visibleCharacters, 0);
    EXPECT_EQ(ends, 1) << "whoever cut it short knows";
    text.Read("");
    game.Frame(0.1);
    EXPECT_TRUE(text.isRead());
}

TEST(Guidance, AWidgetIsFoundByItsNameWhileItIsShown) {
    TestInterface game;
    const auto make = [&]() -> HighlightableItem& {
        return game.Make(10, 10).Owner().Add<HighlightableItem>(
            [](HighlightableItem& item) { item.name = "Box"; });
    };
    const HighlightDB& all = *HighlightDB::instance();
    EXPECT_FALSE(all.GetItem("Box"));
    HighlightableItem& first = make();
    HighlightableItem& second = make();
    EXPECT_EQ(all.GetItem("Box"), &first);
    first.Owner().SetActive(false);
    EXPECT_EQ(all.GetItem("Box"), &second);
    // Being shown again puts an item behind the others of its name.
    first.Owner().SetActive(true);
    EXPECT_EQ(all.GetItem("Box"), &second) << "it came later";
    EXPECT_EQ(all.GetItemsList("Box")->items.size(), 2u);
}

} // namespace
