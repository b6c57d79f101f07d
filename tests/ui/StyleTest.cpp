/*
 * Checks how widgets take their looks from style sheets and how groups of widgets are shown by
 * conditions. Sheets writes the style files into a test folder, TestGame reads them from there,
 * and each UIStyledItem applies the style it names to the widget on its own object. A change of
 * sheet through UIStyle reaches the active items at once. MultipleStyleManager is tested apart
 * from this: its parameters decide which groups hold, and ApplyStyles then switches their widgets.
 */
#include "engine/TestInterface.h"
#include "engine/widgets/Label.h"
#include "ui/style/MultipleStyleManager.h"
#include "ui/style/UIStyledItem.h"

#include <gtest/gtest.h>

#include <fstream>

namespace {

// Sheets that name each other in a circle.
struct Sheets {
    // UIStyle falls back on Night and Day, and Night falls back on UIStyle, so a search for a
    // missing name has to notice where it has been. Name stands twice in the first sheet with
    // different colours, to show which one counts.
    Sheets() {
        std::filesystem::create_directories(folder.path / "data");
        Write("UIStyle", R"({"otherStyles": [{"name": "Night"}, {"name": "Day"}], "styles": [
            {"styleName": "Name", "properties": [{"type": "Color", "colorValue": "#ff0000"}]},
            {"styleName": "Name", "properties": [{"type": "Color", "colorValue": "#00ff00"}]},
            {"styleName": "Large", "properties": [{"type": "Size", "vector2Value": [120.9, 40.2]},
                                                  {"type": "Active", "boolValue": false}]}]})");
        Write("Night", R"({"class": "UIStyle", "otherStyles": [{"name": "UIStyle"}], "styles": [
            {"styleName": "Name", "properties": [{"type": "Color", "colorValue": "#0000ff"}]}]})");
        Write("Day", R"({"class": "UIStyle", "styles": [{"styleName": "Title", "properties": [
            {"type": "LabelEffect", "effectTypeValue": "Shadow", "vector2Value": [0, 2], "colorValue": "#112233"}]}]})");
    }
    void Write(const std::string& name, const char* text) const {
        std::ofstream(folder.path / "data" / (name + ".json")) << text;
    }
    TestFolder folder;
};

TEST(Style, ItemsFollowTheSheetAndItsFallbacks) {
    // Declared before the game, so the folder outlives everything that reads from it.
    const Sheets sheets;
    TestGame game(sheets.folder.path);
    const auto add = [&](const char* style) -> Label& {
        SceneObject& object = game.GetScene().Make("Label");
        Label& label = object.Add<Label>();
        // The style name is set while the item is being made, so that it is there when the item
        // first applies its style.
        object.Add<UIStyledItem>([&](UIStyledItem& item) { item.styleId.styleName = style; });
        return label;
    };
    Label &name = add("Name"), &title = add("Title"), &none = add("Nothing");
    EXPECT_EQ(name.GetColor(), (Color{1, 0, 0, 1})); // the first of its name
    // Title is only in Day, so this effect comes through a fallback.
    EXPECT_EQ(title.effect, TextStyle::Effect::Shadow);
    EXPECT_EQ(title.effectColor, *Color::FromHex("112233"));
    // A name that no sheet has leaves the label as it was.
    EXPECT_EQ(none.GetColor(), Color{});
    EXPECT_EQ(UIStyle::instance()->GetStyle("Title")->parentStyle->Name(), "Day");

    none.Owner().SetActive(false);
    UIStyle::ChangeStyle("Night");
    EXPECT_EQ(name.GetColor(), (Color{0, 0, 1, 1}));
    // An inactive item takes up neither the new sheet nor the new name. Both arrive when it is
    // switched on again.
    none.Get<UIStyledItem>()->styleId.styleName = "Name";
    EXPECT_EQ(none.GetColor(), Color{});
    none.Owner().SetActive(true);
    EXPECT_EQ(none.GetColor(), (Color{0, 0, 1, 1}));

    name.SetColor({});
    name.Get<UIStyledItem>()->SetStyle("Name"); // the one it has: a change by hand stays
    EXPECT_EQ(name.GetColor(), Color{});
    UIStyle::ChangeStyle("Missing");
    // A sheet that cannot be found puts the default one in use instead of keeping Night.
    EXPECT_EQ(UIStyle::styleName(), "UIStyle");
    name.Get<UIStyledItem>()->SetStyle("Large");
    // Sizes are cut to whole pixels: 120.9 gives 120.
    EXPECT_EQ(name.Width(), 120);
    EXPECT_FALSE(name.Owner().IsActiveSelf());
}

TEST(Style, TheLastGroupThatHoldsDecides) {
    TestInterface game;
    Plain &buy = game.Make(10, 10), &both = game.Make(10, 10);
    MultipleStyleManager manager;
    using Condition = MultipleStyleManager::Condition;
    manager.visualStyles = {{"Buy", {{"Owned", Condition::KeyState::False}}, true, {&buy, &both}},
                            {"Own", {{"Owned", Condition::KeyState::True}}, true, {&both}}};
    manager.Add("Owned", false);
    // A second Add must not overwrite the first value. Were Owned true now, the first group would
    // not hold and its widget would be hidden.
    manager.Add("Owned", true);
    manager.ApplyStyles();
    // The second group does not hold, and so it must not hide the widget it shares with the first.
    EXPECT_TRUE(buy.Owner().IsActiveSelf() && both.Owner().IsActiveSelf());
    manager.SetParam("Owned", true);
    // The second group's condition holds now, but the group is switched off, so the shared widget
    // goes too.
    manager.SetActive("Own", false);
    manager.ApplyStyles();
    EXPECT_FALSE(buy.Owner().IsActiveSelf() || both.Owner().IsActiveSelf());
    // Forgets the parameters but keeps the groups, whose conditions then ask for a name that is
    // gone.
    manager.Clear();
    const Log::Capture log;
    manager.ApplyStyles();
    EXPECT_TRUE(log.Contains("MultipleStylManager:Could not find string Owned in bitmap"));
}

} // namespace
