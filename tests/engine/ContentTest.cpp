/*
 * Checks how JSON becomes templates, scenes, shared assets and copies of objects. The small
 * classes at the top stand for those of a game: their FIELDS are what content can set, and
 * references among them show whether names are found and copies point to the right objects. Tests
 * write files into a temporary folder, load them by name and compare the objects that come out.
 * The log is captured, since sound content must cause no messages and faulty content must cause
 * exact ones.
 */
#include "base/Color.h"
#include "engine/TestGame.h"
#include "engine/data/Copy.h"
#include "engine/data/DataAsset.h"
#include "engine/data/SceneTemplate.h"
#include "engine/widgets/Widget.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

class Caption : public Component {
public:
    std::string text;
    Color color;
    int size = 10;
    FIELDS(Caption, Component, text, color, size)
};
DESCRIBED(Caption)

class BigCaption : public Caption {
public:
    // Adds nothing to Caption; it shows that a reference to a Caption also accepts a class derived
    // from it.
    FIELDS(BigCaption, Caption)
};
DESCRIBED(BigCaption)

class Prices : public DataAsset {
public:
    int chalk = 1;
    Ref<Prices> other;
    FIELDS(Prices, DataAsset, chalk, other)
};
DESCRIBED(Prices)

class Prize : public Object {
public:
    virtual int Worth() const = 0;
    void ListFields(FieldList&) {}
};
class Coins : public Prize {
public:
    int count = 0;
    Ref<SceneObject> shownBy;
    int Worth() const override { return count; }
    FIELDS(Coins, Prize, count, shownBy)
};
DESCRIBED(Coins)
class Winner : public Component {
public:
    // The list owns objects of an abstract class, so content has to name the class of each entry,
    // as in {"Coins": {"count": 5}}.
    std::vector<std::unique_ptr<Prize>> prizes;
    FIELDS(Winner, Component, prizes)
};
DESCRIBED(Winner)

class Page : public Component {
public:
    Ref<Caption> title;
    std::vector<Ref<SceneObject>> rows;
    Ref<SceneObject> rowTemplate, outside;
    Ref<Prices> prices;
    // A listed field, so a copy starts with the value of its original, and OnCreated then adds one
    // to it.
    int count = 0;
    FIELDS(Page, Component, title, rows, rowTemplate, outside, prices, count)

    std::string parentName;
    // Reads the parent, and so shows whether a copy already hangs in its place when this is
    // called.
    void OnCreated() override {
        if (Owner().Parent()) parentName = Owner().Parent()->name;
        count++;
    }
};
DESCRIBED(Page)

struct ContentTest : testing::Test {
    TestFolder assets;
    TestGame game{assets.path};
    Log::Capture log;

    void Write(const std::string& file, const std::string& text) {
        Files::WriteTextAtomically(assets.path / (file + ".json"), text);
    }
    Scene& scene = game.GetScene();
};

TEST_F(ContentTest, ATemplateIsMadeOfObjectsAndOtherTemplates) {
    // A parameter is a short name for a field, found by a path from the root: shade stands for the
    // color of the Caption on Back. Whoever uses the template can then set it like a field of its
    // own.
    Write("scenes/Button", R"({
        "parameters": {"text": "Caption.text", "shade": "Back/Caption.color", "marked": "Back/active"},
        "Caption": {"text": "?", "size": 20},
        "children": [{"name": "Back", "active": false, "Caption": {}}]
    })");
    // Play sets parameters of Button, while change on Quit reaches a field that has none. The
    // comma after the last child is allowed, as the empty log confirms.
    Write("scenes/Menu", R"({
        "Page": {"title": "Title", "rows": ["Play", "Quit/Back"], "rowTemplate": "scenes/Button", "prices": "Shop"},
        "layer": "ui",
        "children": [
            {"name": "Head", "position": [1, 2], "scale": 3, "children": [{"name": "Title", "BigCaption": {"text": "Menu"}}]},
            {"name": "Play", "template": "Button", "text": "Play", "shade": "#ff0000", "marked": true},
            {"name": "Quit", "template": "Button", "text": "Quit", "change": {"Back": {"Caption": {"size": 5}}}},
        ]
    })");
    Write("data/Shop", R"({"class": "Prices", "chalk": 7})");
    ASSERT_TRUE(Scenes::Load("Menu"));
    EXPECT_EQ(log.lines, "");
    const Page& page = *scene.Find<Page>();
    EXPECT_EQ(page.Owner().name, "Menu");
    EXPECT_EQ(page.title->text, "Menu");
    // The layer was given to the root alone; Title, two levels below, has it too.
    EXPECT_EQ(page.title->Owner().layer, 5);
    EXPECT_EQ(page.title->Owner().Parent()->transform.LocalPosition(), (Vector3{1, 2, 0}));
    ASSERT_EQ(page.rows.size(), 2u);
    EXPECT_EQ(page.rows[0]->Get<Caption>()->text, "Play");
    // Play set only the text, so the size of 20 comes from Button.
    EXPECT_EQ(page.rows[0]->Get<Caption>()->size, 20);
    EXPECT_TRUE(page.rows[0]->Find("Back")->IsActive());
    EXPECT_EQ(page.rows[0]->Find("Back")->Get<Caption>()->color, (Color{1, 0, 0, 1}));
    EXPECT_EQ(page.rows[1]->Parent()->name, "Quit");
    EXPECT_EQ(page.rows[1]->Get<Caption>()->size, 5);
    // Quit did not set marked, so Back stays switched off as in the template.
    EXPECT_FALSE(page.rows[1]->IsActiveSelf());
    EXPECT_EQ(page.prices, Assets::Find<Prices>("Shop"));
    EXPECT_EQ(page.prices->chalk, 7);

    // The template itself must be untouched by what Play and Quit have set on their own copies.
    EXPECT_EQ(Copy(*page.rowTemplate).Get<Caption>()->text, "?");
    Write("scenes/Empty", "{}");
    ASSERT_TRUE(Scenes::Load("Empty"));
    // Loading a scene takes away the objects of the one before. A load that fails leaves the
    // current scene and its name as they are.
    EXPECT_EQ(scene.Find<Page>(), nullptr);
    EXPECT_FALSE(Scenes::Load("Nowhere"));
    EXPECT_EQ(Scenes::CurrentName(), "Empty");
}

TEST_F(ContentTest, CreatedRunsOnceInsideTheCopy) {
    SceneObject& row = scene.Make("Row");
    SceneObject& original = scene.Make("Original");
    original.SetActive(false);
    // A copy takes over the count, so it is set to 0 here; whatever the copy shows above that
    // comes from its own OnCreated.
    original.Add<Page>().count = 0;
    SceneObject& copy = Copy(original, &row);
    EXPECT_EQ(copy.Get<Page>()->parentName, "Row");
    // Already 1 before the copy is switched on, and switching it on and off must not add to it.
    EXPECT_EQ(copy.Get<Page>()->count, 1);
    copy.SetActive(true);
    copy.SetActive(false);
    copy.SetActive(true);
    EXPECT_EQ(copy.Get<Page>()->count, 1);
}

TEST_F(ContentTest, ReferencesInsideACopyPointIntoTheCopy) {
    SceneObject &parent = scene.Make("P"), &a = parent.AddChild("A"), &b = a.AddChild("B"),
                &c = scene.Make("C");
    parent.transform.SetLocalPosition({5, 0, 0});
    a.transform.SetLocalScale({2, 2, 2});
    Page& page = a.Add<Page>();
    page.title = &b.Add<BigCaption>();
    // One reference to a child, one to the copied object itself and one to an object outside: in
    // the copy the first two must lead to its own objects, the third still to C.
    page.rows = {&b, &a, &c};
    page.outside = &c;
    // The copy has no parent, yet stays where A was: A stands at 0 below a parent at 5, so the
    // copy stands at 5 in the world.
    Page& copy = Copy(page, nullptr, Placing::AsOriginal);
    EXPECT_EQ(copy.Owner().name, "A(Clone)");
    SceneObject* ownB = copy.Owner().Find("B");
    EXPECT_NE(ownB, &b);
    EXPECT_EQ(copy.title, ownB->Get<Caption>());
    EXPECT_THAT(copy.rows, testing::ElementsAre(Ref(ownB), Ref(&copy.Owner()), Ref(&c)));
    EXPECT_EQ(copy.outside, &c);
    EXPECT_EQ(copy.Owner().transform.Position(), (Vector3{5, 0, 0}));
    EXPECT_EQ(copy.Owner().transform.LocalScale(), (Vector3{2, 2, 2}));
    // Placed at the parent, the copy does not keep the scale of 2 that A has.
    EXPECT_EQ(Copy(a, &parent, Placing::AtParent).transform.LocalScale(), (Vector3{1, 1, 1}));
}

TEST_F(ContentTest, AnchorsHoldOnToTheParentUnlessTold) {
    // A bare number is a distance inwards from the parent's edge: 20 at the left becomes 0 and
    // +20, 30 at the right becomes 1 and -30. A pair gives the relative and the absolute part.
    // Only an object with a target leaves the parent, here for the widget itself.
    Write("scenes/Bar", R"({"children": [{"name": "Fill", "Widget":
        {"leftAnchor": 20, "rightAnchor": 30, "topAnchor": [0.5, 4], "bottomAnchor": {"target": "Fill", "absolute": 1}}}]})");
    SceneObject& bar = Copy(*SceneTemplates::Find("Bar"));
    const Widget& fill = *bar.GetBelow<Widget>();
    EXPECT_EQ(log.lines, "");
    const auto is = [](const Box::Anchor& anchor, SceneObject& target, float relative, float absolute) {
        return anchor.target == &target && anchor.relative == relative && anchor.absolute == absolute;
    };
    EXPECT_TRUE(is(fill.leftAnchor, bar, 0, 20));
    EXPECT_TRUE(is(fill.rightAnchor, bar, 1, -30));
    EXPECT_TRUE(is(fill.topAnchor, bar, 0.5f, 4));
    EXPECT_TRUE(is(fill.bottomAnchor, fill.Owner(), 0, 1));
}

TEST_F(ContentTest, ContentChoosesTheClassOfWhatAListOwns) {
    Write("scenes/Winner",
          R"({"Winner": {"prizes": [{"Coins": {"count": 5, "shownBy": "Purse"}}, {"Coins": {}}]},
                               "children": [{"name": "Purse"}]})");
    SceneObject& copy = Copy(*SceneTemplates::Find("Winner"));
    const auto& prizes = copy.Get<Winner>()->prizes;
    EXPECT_EQ(log.lines, "");
    ASSERT_EQ(prizes.size(), 2u);
    EXPECT_EQ(prizes[0]->Worth(), 5);
    // The name is looked up among the objects of the copy, even from within an object that a list
    // owns.
    EXPECT_EQ(dynamic_cast<Coins&>(*prizes[0]).shownBy, copy.Find("Purse"));
    // Prices is a known class but no Prize, so within this list it counts as not existing.
    Write("scenes/Loser", R"({"Winner": {"prizes": [{"Prices": {}}]}})");
    SceneTemplates::Find("Loser");
    EXPECT_TRUE(log.Contains("Loser.json:1: there is no class \"Prices\"")) << log.lines;
}

TEST_F(ContentTest, OneNameGivesOneSharedAsset) {
    // The two assets refer to each other, so reading one asks for the other before it is finished.
    // The same object must be handed out then, or the circle would not close. The one in deep is
    // told apart by its folder.
    Write("data/Prices", R"({"chalk": 3, "other": "deep/Prices"})");
    Write("data/deep/Prices", R"({"other": "Prices"})");
    Prices* prices = Assets::Find<Prices>();
    ASSERT_TRUE(prices);
    EXPECT_EQ(prices->other->other, prices);
    prices->chalk = 9;
    EXPECT_EQ(Assets::Find<Prices>("Prices")->chalk, 9);
    // Asking for a missing asset from code gives null without a message, unlike a reference in
    // content, which is reported.
    EXPECT_EQ(Assets::Find<Prices>("Missing"), nullptr);
    EXPECT_EQ(log.lines, "");
}

TEST_F(ContentTest, EveryMistakeNamesItsFileAndLineAndTheRestIsRead) {
    // Holds two children of the same name, which the case with Twin needs.
    Write("scenes/Good", R"({"Caption": {}, "children": [{"name": "Twin"}, {"name": "Twin"}]})");
    struct Case {
        const char* text;
        const char* report;
    };
    // The number in each report is the line of the mistake: Captoin follows two line breaks and is
    // reported at 3. Near misses come with a suggestion. The template that names itself has to end
    // in a report too, not in endless reading.
    for (const auto& [text, report] : std::initializer_list<Case>{
             {"{\n\"Caption\": {\"txet\": 1}}", ":2: unknown field \"txet\"; did you mean \"text\"?"},
             {"{\n\n\"Captoin\": {}}", ":3: there is no component \"Captoin\"; did you mean \"Caption\"?"},
             {"{\"Caption\": {\"size\": 1.5}}", ":1: expected a whole number"},
             {"{\"Caption\": {\"color\": \"reddish\"}}", ":1: \"reddish\" is no colour"},
             {"{\"activ\": true}", ":1: unknown field \"activ\"; did you mean \"active\"?"},
             {"{\"layer\": \"top\"}", ":1: \"top\" is no LayerName; there are standard, ui"},
             {"{\"Page\": {\"title\": \"Title\"}}", ":1: there is no object \"Title\""},
             {"{\"Page\": {\"title\": \".\"}}", ":1: Broken has no Caption"},
             {"{\"Page\": {\"prices\": \"Missing\"}}", ":1: there is no Prices \"Missing\""},
             {"{\"Page\": {\"outside\": \"scenes/Missing\"}}", ":1: there is no object \"scenes/Missing\""},
             {"{\"Page\": {\"outside\": \"Twin\"}, \"children\": [{\"children\": [{\"name\": \"Twin\"}]}, "
              "{\"template\": "
              "\"Good\"}]}",
              ":1: \"Twin\" is in several places"},
             {"{\"template\": \"Missing\"}", ":1: there is no template \"Missing\""},
             {"{\"template\": \"Broken\"}", ":1: there is no template \"Broken\""},
             {"{\"parameters\": {\"text\": \"Caption.txt\"}, \"Caption\": {}}",
              ":1: there is no field \"Caption.txt\""},
             {"{\"parameters\": {\"text\": \"Sub/activ\"}, \"children\": [{\"name\": \"Sub\"}]}",
              ":1: there is no field \"Sub/activ\""},
             {"{\"parameters\": {\"text\": \"Subs/active\"}}", ":1: \"Subs/active\" leads to no object"},
             {"{\"change\": {\"Sub\": {}}}", ":1: there is no object \"Sub\""},
             {"{\"children\": {}}", ":1: expected a list"},
             {"[]", ":1: expected an object in { }"},
             {"{\n\"Caption\": {,}}", ":2: expected a key in quotes before ','"},
         }) {
        // Each case writes the same Broken.json, so a new game is made for it; one that had
        // already read the file could answer with the template of the case before.
        TestGame fresh{assets.path};
        Log::Capture errors;
        Write("scenes/Broken", text);
        SceneTemplates::Find("Broken");
        EXPECT_TRUE(errors.Contains(std::string("scenes/Broken.json") + report)) << text << "\n"
                                                                                 << errors.lines;
    }
    // The wrong field comes first, so the text is kept only if reading goes on after the mistake.
    Write("scenes/Half", R"({"Caption": {"txet": 1, "text": "kept"}})");
    EXPECT_EQ(SceneTemplates::Find("Half")->Get<Caption>()->text, "kept");
}

} // namespace
