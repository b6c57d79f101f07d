// What places widgets: rows, stacks, mirrored cards, pools of rows, scrolling to an element.

#include "engine/TestInterface.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"
#include "ui/layout/KoruUIHorizontalLayout.h"
#include "ui/layout/ScaleToFit.h"
#include "ui/layout/UIFlipHorizontalLayout.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UIElementPool.h"
#include "ui/widgets/UIEntrance.h"
#include "ui/widgets/UIStack.h"

#include <gtest/gtest.h>

namespace {

// Writes "left+width " for each widget, with the left edge in rounded world units and the width as
// the widget states it, unscaled. The trailing space belongs to the expected texts.
std::string Lefts(const std::vector<Widget*>& widgets) {
    std::string text;
    for (const Widget* widget : widgets)
        text += std::to_string(std::lround(widget->WorldCorners()[0].x)) + "+" +
                std::to_string(widget->Width()) + " ";
    return text;
}

TEST(Arrangement, ARowHasEqualPlaces) {
    TestInterface game;
    Plain& row = game.Make(300, 50, {150, 0, 0});
    std::vector<Widget*> cells;
    for (const char* name : {"B", "A", "C"}) {
        cells.push_back(&TestInterface::Make(row.Owner(), 10, 10));
        cells.back()->Owner().name = name;
    }
    auto& layout = row.Owner().Add<KoruUIHorizontalLayout>([&](auto& made) {
        made.container = &row;
        made.padding = 10;
    });
    // Sorted by name, so A comes first although B was added first. (300 - 2 * 10) / 3 is cut to
    // 93, and places follow every 93 + 10 = 103; the spare unit stays at the right.
    EXPECT_EQ(Lefts(cells), "103+93 0+93 206+93 ");
    layout.sorted = false;
    cells[2]->Owner().SetActive(false);
    layout.Layout();
    // Unsorted, the cells keep the order of the children, and the inactive one takes neither place
    // nor padding: (300 - 10) / 2 = 145.
    EXPECT_EQ(Lefts({cells[0], cells[1]}), "0+145 155+145 ");
    row.SetWidth(200);
    game.Frame();
    // The new width is noticed by the frame, with no call of Layout. The row shrinks around its
    // centre at 150, so it begins at 50, with cells of (200 - 10) / 2 = 95.
    EXPECT_EQ(Lefts({cells[0], cells[1]}), "50+95 155+95 ");
}

TEST(Arrangement, AStackGivesTextsTheRoomTheyNeed) {
    TestInterface game;
    UIStack& stack = game.Make<UIStack>(200, 40);
    stack.gap = 10;
    Plain& icon = TestInterface::Make(stack.Owner(), 30, 30);
    Label& text = stack.Owner().AddChild("Text").Add<Label>();
    text.SetText("Yes");
    game.Frame();
    const int needed = text.Width();
    EXPECT_LT(needed, 80);
    // Icon, gap and text are centred as one block, so the left edge lies half their sum from the
    // middle.
    EXPECT_NEAR(icon.WorldCorners()[0].x, -(30 + 10 + needed) / 2.0f, 1);
    text.SetText("A sentence that is too long for it");
    game.Frame();
    // A text that is too long gets what the others leave: 200 - 30 - 10 = 160.
    EXPECT_EQ(text.Width(), 160);
    EXPECT_EQ(Lefts({&icon, &text}), "-100+30 -60+160 ");
    stack.hugs = true;
    icon.Owner().SetActive(false);
    game.Frame();
    EXPECT_EQ(stack.Width(), text.Width());
    // When it hugs, the stack takes its width from the text, and the old 200 no longer limits
    // either. The hidden icon counts for nothing, nor does its gap.
    EXPECT_GT(stack.Width(), 300);
}

TEST(Arrangement, ACardIsMirroredInPlace) {
    TestInterface game;
    Plain& card = game.Make(400, 100);
    card.SetPivot(Widget::Pivot::Left);
    Plain& picture = TestInterface::Make(card.Owner(), 100, 50, {100, 0, 0}); // 50 from the left edge
    // The card spans -200 to 200 and its pivot is now at -200, so this name covers 80 to 160, 40
    // from the right edge.
    Plain& name = TestInterface::Make(card.Owner(), 80, 20, {320, 0, 0});
    name.SetPivot(Widget::Pivot::TopLeft);
    const std::string before = Lefts({&card, &picture, &name});
    auto& flip = card.Owner().Add<UIFlipHorizontalLayout>();
    flip.SetOrientation(UIFlipHorizontalLayout::Orientation::Right);
    // Distances swap sides: the picture is now 50 from the right edge and the name 40 from the
    // left. Pivots are mirrored too, but the card itself stays where it was.
    EXPECT_EQ(Lefts({&card, &picture, &name}), "-200+400 50+100 -160+80 ");
    EXPECT_EQ(card.GetPivot(), Widget::Pivot::Right);
    EXPECT_EQ(name.GetPivot(), Widget::Pivot::TopRight);
    flip.SetOrientation(UIFlipHorizontalLayout::Orientation::Left);
    EXPECT_EQ(Lefts({&card, &picture, &name}), before);
}

TEST(Arrangement, AGroupIsScaledToItsPanelAndThenRests) {
    TestInterface game;
    SceneObject& group = game.root.AddChild("Group");
    TestInterface::Make(group, 640, 100, {500, 0, 0});
    auto& fit = group.Add<ScaleToFitHorizontally>([](auto& made) { made.centerHorizontally = true; });
    game.Frames(6);
    // The component switches itself off once it has fitted the group, so later changes of the
    // content are not followed while it is off.
    EXPECT_FALSE(fit.IsOn());
    const Bounds bounds = Widget::BoundsBelow(group);
    // 640 grows to 1152, a factor of 1.8, and centring removes the offset of 500.
    EXPECT_NEAR(bounds.min.x, -576, 1);
    EXPECT_NEAR(bounds.max.x, 576, 1);
}

TEST(Arrangement, APoolHandsTheSameRowsOutAgain) {
    TestInterface game;
    SceneObject &list = game.root.AddChild("List"), &original = game.root.AddChild("Row");
    original.Add<Label>([](Label& label) { label.SetSize(200, 30); });
    original.transform.SetLocalScale({0.5f, 1, 1});
    UIElementPool pool;
    pool.indexed = true;
    pool.indexPrefix = "Row";
    pool.Init(&list, &original);
    // The width counts the template's own scale: 200 * 0.5.
    EXPECT_EQ(pool.templateWidthScaled(), 100);
    const Label *first = pool.NextElement<Label>(), *second = pool.NextElement<Label>();
    EXPECT_EQ(first->Owner().name, "Row00001");
    EXPECT_EQ(second->Owner().name, "Row00002");
    EXPECT_TRUE(first->IsActive());
    pool.ClearPool(true);
    EXPECT_FALSE(first->IsActive());
    // Clearing hides the rows but keeps them, and they are handed out again from the first.
    EXPECT_EQ(pool.NextElement<Label>(), first);
    list.Children()[1]->Destroy(); // by somebody else
    // The pool has to notice that its row was destroyed and supply another. The old pointer is
    // merely compared here, not followed.
    EXPECT_NE(pool.NextElement<Label>(), second);
    EXPECT_EQ(pool.usedCount(), 2);
    // The template was never handed out, so removing it must leave the count alone.
    pool.RemoveFromUsed(&original);
    EXPECT_EQ(pool.usedCount(), 2);
}

TEST(Arrangement, AListScrollsToAnElement) {
    TestInterface game;
    SceneObject& list = game.root.AddChild("List");
    list.Add<Panel>([](Panel& panel) {
        panel.clipping = Panel::Clipping::SoftClip;
        panel.SetWindow({}, {300, 200});
    });
    ScrollView& view = list.Add<ScrollView>();
    std::vector<Plain*> rows;
    // The window reaches from -100 to 100 in height. Row 0 fills 50 to 100, and each further row
    // lies 50 lower, so most start outside the window.
    for (int i = 0; i < 10; i++)
        rows.push_back(&TestInterface::Make(list, 300, 50, {0, 75.0f - 50 * static_cast<float>(i), 0}));
    UITools::AlignToLeftOnScroll(rows[4], &view, 10, true);
    // Row 4 spanned -150 to -100, below the window. Its bottom now stands 10 above the window's
    // lower edge, and its left edge is still at -150.
    EXPECT_EQ(rows[4]->WorldCorners()[0], (Vector3{-150, -90, 0}));
    UITools::AlignToTopOnScroll(rows[2], &view, 0, 8);
    // Unlike the calls that pass true at the end, this one eases into place and needs frames
    // before the result can be checked.
    game.Frames(120);
    EXPECT_NEAR(rows[2]->WorldCorners()[1].y, 100, 0.5f);
    UITools::CenterOnScroll(&rows[5]->Owner(), &view, 8, true);
    EXPECT_NEAR(rows[5]->WorldCenter().y, 0, 0.5f);
}

TEST(Arrangement, LinesReachFromPointToPointHoweverTheyWereTurned) {
    TestInterface game;
    UISprite& line = game.Make<UISprite>(4, 10);
    line.SetPivot(Widget::Pivot::Bottom);
    // One sprite is used for the three lines, so what the previous call left of angle and length
    // must be replaced, not added to.
    for (const Vector3 end : {Vector3{100, 0, 0}, Vector3{-30, 40, 0}, Vector3{0, -200, 0}}) {
        UITools::Line(&line, {10, 20, 0}, Vector3{10, 20, 0} + end);
        const Vector3 tip = line.GetTransform().PointToWorld({0, static_cast<float>(line.Height()), 0});
        EXPECT_LT(Distance(tip, Vector3{10, 20, 0} + end), 0.6f);
    }
    const Plain &tall = game.Make(10, 100), &wide = game.Make(100, 10), &same = game.Make(10, 100);
    EXPECT_TRUE(UITools::IsAnyOverlap(const_cast<Plain*>(&tall), const_cast<Plain*>(&same)));
    // These two cross in the middle, but neither has a corner inside the other, and the expected
    // answer for such a pair is false.
    EXPECT_FALSE(UITools::IsAnyOverlap(const_cast<Plain*>(&tall), const_cast<Plain*>(&wide)));
}

TEST(Arrangement, SmallTexts) {
    EXPECT_EQ(UITools::BreakCamelCaseToken("NineBall", " "), "Nine Ball");
    // Neighbouring capitals are parted one by one, and a blank that is already there is not
    // doubled.
    EXPECT_EQ(UITools::BreakCamelCaseToken("ABC Def", " "), "A B C Def");
    // Zero carries no sign, so the three parts are "+5", "0" and "-5".
    EXPECT_EQ(UITools::SignedToString(5) + UITools::SignedToString(0) + UITools::SignedToString(-5), "+50-5");
}

TEST(Arrangement, AScreenThatIsHiddenOnItsWayInStandsInItsPlaceNextTime) {
    TestInterface game;
    SceneObject& screen = game.root.AddChild("Screen");
    screen.Add<Panel>().AnchorTo(game.root);
    screen.Add<UIEntrance>();
    // Hidden before any frame, then after three, while it is still moving. If the entrance took
    // its current position for its place, each interruption would shift the screen further. The
    // last 60 frames let it arrive.
    for (int frames : {0, 3, 60}) {
        screen.SetActive(false);
        screen.SetActive(true);
        game.Frames(frames);
    }
    EXPECT_NEAR(screen.transform.LocalPosition().y, 0, 0.01f);
}

} // namespace
