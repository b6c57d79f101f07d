#include "engine/TestInterface.h"
#include "engine/widgets/ButtonColors.h"
#include "engine/widgets/CenterOnChild.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/SafeFrame.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/SpringMover.h"
#include "engine/widgets/TableLayout.h"
#include "engine/widgets/TextField.h"
#include "engine/widgets/Tween.h"
#include "engine/widgets/UISlider.h"
#include "engine/widgets/WidgetCollider.h"

#include <gtest/gtest.h>

namespace {

using Kind = InputEvent::Kind;

class ControlsTest : public testing::Test {
protected:
    TestInterface game;

    void Finger(Kind kind, Vector2 units = {}) {
        game.input.Feed({.kind = kind, .position = units + Vector2{640, 360}});
        game.Frame();
    }
};

TEST_F(ControlsTest, ASpringIsEquallyFastAtAnyFrameRate) {
    for (const int rate : {10, 100}) {
        game.app.clock.SetScale(0);
        SceneObject& object = game.root.AddChild("Moved");
        SpringMover::Begin(object, {1000, 0, 0}, 8);
        game.Frames(rate / 10, 1.0 / rate);
        EXPECT_NEAR(1000 - object.transform.LocalPosition().x, 447.9, 0.1) << rate;
        game.Frames(3 * rate, 1.0 / rate);
        EXPECT_EQ(object.transform.LocalPosition().x, 1000);
        EXPECT_FALSE(object.Get<SpringMover>()->IsOn());
    }
}

TEST_F(ControlsTest, ATweenRunsFromThePresentValueOnRealTime) {
    Plain& widget = game.Make(10, 10);
    widget.SetAlpha(0.5f);
    game.app.clock.SetScale(0);
    AlphaTween& tween = BeginTween<AlphaTween>(widget.Owner(), 0.2f, 1.0f);
    tween.easing = Easing::Linear;
    game.Frame(0.1);
    EXPECT_NEAR(widget.Alpha(), 0.75f, 1e-4);
    game.Frame(0.2);
    EXPECT_EQ(widget.Alpha(), 1);
    EXPECT_FALSE(tween.IsOn());
    tween.Restart();
    EXPECT_EQ(widget.Alpha(), 0.5f);
    BeginTween<AlphaTween>(widget.Owner(), 0, 0.25f);
    game.Frame();
    EXPECT_EQ(widget.Alpha(), 0.25f);
}

TEST_F(ControlsTest, TablesAndGridsLeaveHiddenChildrenOut) {
    SceneObject& rows = game.root.AddChild("Rows");
    const int widths[] = {40, 999, 60, 20};
    const char* names[] = {"C", "hidden", "A", "B"};
    for (int i = 0; i < 4; i++) {
        SceneObject& child = TestInterface::Make(rows, widths[i], 30).Owner();
        child.name = names[i];
        child.SetActive(i != 1);
    }
    const auto lefts = [&] {
        std::string text;
        for (const auto& child : rows.Children())
            if (child->IsActiveSelf())
                text += std::to_string(std::lround(child->Get<Widget>()->WorldCorners()[1].x)) + " ";
        return text;
    };
    TableLayout& table = rows.Add<TableLayout>([](TableLayout& t) { t.padding = {5, 0}; });
    game.Frame();
    EXPECT_EQ(lefts(), "5 55 125 ");
    table.order = ChildOrder::ByName;
    table.Reposition();
    EXPECT_EQ(lefts(), "105 5 75 ");
    table.columns = 2;
    table.Reposition();
    EXPECT_EQ(lefts(), "5 5 75 ");
    EXPECT_EQ(rows.Children()[0]->Get<Widget>()->WorldCorners()[1].y, -30);
    table.SetOn(false);
    GridLayout& grid = rows.Add<GridLayout>([](GridLayout& g) { g.cell = {100, 50}, g.columns = 2; });
    grid.RepositionLater();
    game.Frame();
    EXPECT_EQ(rows.Children()[3]->transform.LocalPosition(), (Vector3{0, -50, 0}));
}

TEST_F(ControlsTest, AListFollowsTheFingerRunsOnAndComesBack) {
    SceneObject& list = game.root.AddChild("List");
    list.Add<Panel>([](Panel& p) { p.clipping = Panel::Clipping::AlphaClip, p.SetWindow({}, {400, 300}); });
    ScrollView& view = list.Add<ScrollView>();
    for (int i = 0; i < 20; i++) {
        SceneObject& row =
            TestInterface::Make(list, 300, 100, {0, 100 - 100.0f * static_cast<float>(i), 0}).Owner();
        row.Add<WidgetCollider>();
        row.Add<DragScrollView>();
    }
    game.Frame();
    const auto y = [&] { return list.transform.LocalPosition().y; };
    Finger(Kind::FingerDown);
    Finger(Kind::FingerMove, {0, 8});
    EXPECT_EQ(y(), 0); // still a tap
    for (int i = 1; i <= 10; i++)
        Finger(Kind::FingerMove, {30, 8 + 12 * static_cast<float>(i)});
    EXPECT_NEAR(y(), 108, 1);
    Finger(Kind::FingerUp);
    game.Frames(90);
    EXPECT_GT(y(), 200); // it ran on
    EXPECT_EQ(list.transform.LocalPosition().x, 0);
    list.transform.SetLocalPosition({0, -500, 0});
    view.ReturnInside(false);
    game.Frames(90);
    EXPECT_EQ(y(), 0);

    CenterOnChild& centering = list.Add<CenterOnChild>();
    SceneObject& sixth = *list.Children()[5];
    centering.CenterOn(sixth);
    game.Frames(90);
    EXPECT_EQ(centering.CenteredObject(), &sixth);
    EXPECT_NEAR(sixth.transform.Position().y, 0, 0.01);
    list.transform.SetLocalPosition(list.transform.LocalPosition() + Vector3{0, 70, 0});
    centering.Recenter();
    EXPECT_EQ(centering.CenteredObject(), list.Children()[6].get());
}

TEST_F(ControlsTest, AListIsNeverLeftBesideItsWindow) {
    SceneObject& screen = game.root.AddChild("Screen");
    SceneObject& list = screen.AddChild("List");
    list.Add<Panel>([](Panel& p) { p.clipping = Panel::Clipping::AlphaClip, p.SetWindow({}, {400, 300}); });
    ScrollView& view = list.Add<ScrollView>();
    view.ReturnInside(true);
    EXPECT_EQ(list.transform.LocalPosition(), Vector3{}) << "its rows are still to come";
    const auto addRows = [&] {
        for (int i = 0; i < 5; i++) {
            SceneObject& row =
                TestInterface::Make(list, 300, 100, {0, 100 - 100.0f * static_cast<float>(i), 0}).Owner();
            row.Add<WidgetCollider>();
            row.Add<DragScrollView>();
        }
    };
    addRows();
    const std::pair<const char*, std::function<void()>> endings[] = {
        {"let go after a rest", [&] { Finger(Kind::FingerUp); }},
        {"hidden under the finger", [&] { screen.SetActive(false), game.Frame(), screen.SetActive(true); }},
        {"given new rows under the finger",
         [&] {
             for (SceneObject* row : list.ChildrenNow())
                 row->Destroy();
             addRows();
         }},
    };
    for (const auto& [name, end] : endings) {
        game.Frame();
        Finger(Kind::FingerDown, {0, -50});
        for (int i = 1; i <= 10; i++)
            Finger(Kind::FingerMove, {0, -50 - 20 * static_cast<float>(i)});
        game.Frames(90);
        EXPECT_LT(list.transform.LocalPosition().y, -50) << name;
        end();
        game.Frames(90);
        EXPECT_EQ(list.transform.LocalPosition(), Vector3{}) << name;
        Finger(Kind::FingerUp);
    }
}

TEST_F(ControlsTest, AListBeginsAtTheEdgeOfANewWindow) {
    SceneObject& list = game.root.AddChild("List");
    Panel& panel = list.Add<Panel>([](Panel& p) { p.clipping = Panel::Clipping::AlphaClip; });
    list.Add<ScrollView>().movement = ScrollView::Movement::Horizontal;
    Plain& first = TestInterface::Make(list, 300, 100, {-490, 0, 0});
    TestInterface::Make(list, 1500, 100, {410, 0, 0});
    SceneObject& safe = game.root.AddChild("Safe"); // after the list that follows it
    safe.Add<Panel>().AnchorTo(game.root);
    panel.AnchorTo(safe);
    game.Frames(2);
    for (const int width : {960, 1280}) {
        game.screen.Resize(width, 720);
        EXPECT_FLOAT_EQ(first.WorldCorners()[0].x, static_cast<float>(-width) / 2) << width;
    }
}

TEST_F(ControlsTest, AButtonShowsItsState) {
    Plain& face = game.Make(200, 80);
    face.Owner().Add<WidgetCollider>();
    Button& button = face.Owner().Add<Button>();
    const Color dark{0.1f, 0.05f, 0, 0.7f};
    face.SetColor(dark);
    int clicks = 0;
    const Subscription listening = button.clicked.Subscribe([&] { clicks++; });
    game.Frame();
    button.OnHover(true);
    game.Frames(20);
    EXPECT_EQ(face.GetColor(), dark);
    Finger(Kind::FingerDown);
    game.Frames(20);
    EXPECT_EQ(face.GetColor(), dark * button.pressedColor);
    Finger(Kind::FingerUp);
    game.Frames(20);
    EXPECT_EQ(face.GetColor(), dark);
    EXPECT_EQ(clicks, 1);
    button.SetEnabled(false);
    Finger(Kind::FingerDown);
    Finger(Kind::FingerUp);
    game.Frames(20);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(face.GetColor(), dark * button.disabledColor);
    button.SetEnabled(true);
    Finger(Kind::FingerDown);
    face.Owner().SetActive(false);
    face.Owner().SetActive(true);
    EXPECT_EQ(button.GetState(), ButtonColors::State::Normal);
    EXPECT_EQ(face.GetColor(), dark);
    Finger(Kind::FingerUp);
    Finger(Kind::FingerDown);
    game.Frames(20);
    Finger(Kind::FingerUp);
    face.Owner().SetActive(false); // by its own click
    face.Owner().SetActive(true);
    game.Frame();
    EXPECT_EQ(face.GetColor(), dark);
}

TEST_F(ControlsTest, ASliderTellsOfEveryChange) {
    Plain& track = game.Make(440, 20);
    track.Owner().Add<WidgetCollider>();
    Plain& thumb = TestInterface::Make(track.Owner(), 40, 40);
    UISlider& slider = track.Owner().Add<UISlider>([&](UISlider& s) { s.thumb = &thumb; });
    std::string heard;
    const Subscription change =
        slider.changed.Subscribe([&](float v) { heard += std::to_string(std::lround(v * 100)) + " "; });
    const Subscription end = slider.dragFinished.Subscribe([&] { heard += "end "; });
    slider.SetValue(0.25f);
    slider.SetValue(0.25f);
    EXPECT_EQ(thumb.GetTransform().LocalPosition().x, -100);
    Finger(Kind::FingerDown);
    Finger(Kind::FingerMove, {100, 300});
    Finger(Kind::FingerMove, {900, 0});
    Finger(Kind::FingerUp);
    EXPECT_EQ(heard, "25 50 75 100 end ");
}

TEST_F(ControlsTest, ATextFieldTakesWhatIsTyped) {
    Label& label = game.Make<Label>(300, 30);
    label.Owner().Add<WidgetCollider>();
    TextField& field =
        label.Owner().Add<TextField>([](TextField& f) { f.limit = 5, f.placeholder = "Name"; });
    int changes = 0, submissions = 0;
    const Subscription change = field.changed.Subscribe([&] { changes++; });
    const Subscription submit = field.submitted.Subscribe([&] { submissions++; });
    label.SetAlpha(1); // as a style does
    game.Frame();
    EXPECT_EQ(label.Text(), "Name");
    EXPECT_LT(label.GetColor().a, 1) << "nobody has typed it";
    const auto type = [&](const char* text) {
        game.input.Feed({.kind = Kind::Text, .text = text});
        game.Frame();
    };
    type("ignored");
    Finger(Kind::FingerDown);
    Finger(Kind::FingerUp);
    type("Zo");
    type("ë球[x");
    EXPECT_EQ(field.Value(), "Zoë球[");
    game.input.Feed({.kind = Kind::KeyDown, .code = Key::Left});
    game.Frame();
    game.input.Feed({.kind = Kind::KeyDown, .code = Key::Backspace});
    game.Frame();
    EXPECT_EQ(field.Value(), "Zoë[");
    EXPECT_EQ(label.Text(), "Zoë[");
    EXPECT_EQ(changes, 3);
    game.input.Feed({.kind = Kind::KeyDown, .code = Key::Return});
    game.Frame();
    EXPECT_EQ(submissions, 1);
    EXPECT_FALSE(field.IsSelected());
    type("x");
    EXPECT_EQ(field.Value(), "Zoë[");
}

TEST_F(ControlsTest, TheSafeFrameStandsClearOfEdgesAndNotches) {
    Plain& frame = game.Make(10, 10);
    frame.Owner().Add<SafeFrame>();
    Plain& power = game.Make(88, 408);
    power.rightAnchor = {&frame.Owner(), 1, 0};
    power.bottomAnchor = {&frame.Owner(), 0, 0};
    game.Frame();
    EXPECT_EQ(power.WorldCorners()[3], (Vector3{616, -336, 0}));
    game.screen.Resize(2340, 1080);
    game.screen.SetSafeArea({88, 88, 0, 38});
    game.Frame();
    EXPECT_EQ(power.WorldCorners()[3], (Vector3{780 - 96, -360 + 46, 0}));
}

} // namespace
