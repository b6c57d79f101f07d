#include "engine/TestInterface.h"

#include "engine/render/Camera.h"
#include "engine/widgets/Layout.h"

#include <gtest/gtest.h>

namespace {

std::string Text(const Box::Corners& corners) {
    std::string text;
    for (const Vector3 c : corners)
        text += std::to_string(std::lround(c.x)) + "," + std::to_string(std::lround(c.y)) + " ";
    return text;
}

TEST(Widget, TheRootFollowsTheWindow) {
    TestInterface game(1920, 1080);
    InterfaceRoot& root = *InterfaceRoot::Current();
    EXPECT_EQ(root.ScreenToWorld({960, 660}), (Vector3{0, 80, 0}));
    EXPECT_FLOAT_EQ(InterfaceRoot::UnitsPerPixel(), 720.0f / 1080);
    const Ray ray = root.GetCamera().ScreenToRay({960, 660});
    EXPECT_EQ(ray.At(-ray.origin.z / ray.direction.z), (Vector3{0, 80, 0}));
    EXPECT_EQ(root.GetCamera().WorldToScreen({0, 80, 0}), (Vector3{960, 660, 0}));

    SceneObject& screen = game.root.AddChild("Screen");
    Panel& panel = screen.Add<Panel>([&](Panel& p) { p.AnchorTo(game.root); });
    Plain& corner = game.Make(100, 50);
    corner.rightAnchor = {&game.root, 1, -24};
    corner.topAnchor = {&game.root, 1, -24};
    game.Frame();
    EXPECT_EQ(Text(panel.WorldCorners()), "-640,-360 -640,360 640,360 640,-360 ");
    std::string told;
    const Subscription listening = InterfaceRoot::OnResize().Subscribe(
        [&] { told += Text(panel.WorldCorners()) + Text(corner.WorldCorners()); });
    game.screen.Resize(1024, 768);
    EXPECT_EQ(root.Width(), 960);
    EXPECT_EQ(told, "-480,-360 -480,360 480,360 480,-360 356,286 356,336 456,336 456,286 ");

    game.screen.Resize(480, 600); // half a desktop: the units get smaller
    EXPECT_EQ(root.Width(), 960);
    EXPECT_EQ(root.Height(), 1200);
    EXPECT_EQ(Text(corner.WorldCorners()), "356,526 356,576 456,576 456,526 ");
    EXPECT_EQ(root.GetCamera().WorldToScreen({480, 600, 0}), (Vector3{480, 600, 0}));
}

TEST(Widget, ANewPivotLeavesTheRectangleInPlace) {
    TestInterface game;
    Plain& widget = game.Make(100, 50, {10, 20, 0});
    const std::string before = Text(widget.WorldCorners());
    widget.SetPivot(Widget::Pivot::BottomLeft);
    EXPECT_EQ(widget.GetTransform().LocalPosition(), (Vector3{-40, -5, 0}));
    EXPECT_EQ(Text(widget.WorldCorners()), before);
    EXPECT_EQ(before, "-40,-5 -40,45 60,45 60,-5 ");
    for (int pivot = 0; pivot < 9; pivot++) {
        widget.SetPivot(static_cast<Widget::Pivot>(pivot));
        EXPECT_EQ(Text(widget.WorldCorners()), before) << pivot;
    }
}

TEST(Widget, AnchorsHoldAPartOfTheirTarget) {
    TestInterface game;
    Plain& parent = game.Make(400, 40);
    Plain& bar = TestInterface::Make(parent.Owner(), 10, 40);
    bar.leftAnchor = {&parent.Owner(), 0, 0};
    bar.rightAnchor = {&parent.Owner(), 0.25f, 0};
    game.Frame();
    EXPECT_EQ(bar.Width(), 100);
    parent.SetWidth(800);
    game.Frame();
    EXPECT_EQ(bar.Width(), 200);
    EXPECT_EQ(Text(bar.WorldCorners()), "-400,-20 -400,20 -200,20 -200,-20 ");
    bar.rightAnchor.relative = 0.5f;
    game.Frame();
    EXPECT_EQ(bar.Width(), 400);
    bar.rightAnchor.relative = 0.25f;
    game.Frame();
    bar.ClearAnchors();
    parent.SetWidth(400);
    game.Frame();
    EXPECT_EQ(bar.Width(), 200);
}

TEST(Widget, AnAnchoredWidgetCanBeAnimatedUntilItsTargetChanges) {
    TestInterface game;
    Plain& card = game.Make(100, 100);
    card.leftAnchor = {&game.root, 0, 24};
    game.Frame();
    const Vector3 home = card.GetTransform().LocalPosition();
    card.GetTransform().SetLocalPosition(home + Vector3{0, 0, 0} - Vector3{200, 0, 0});
    game.Frame();
    EXPECT_EQ(card.GetTransform().LocalPosition().x, home.x - 200);
    card.UpdateAnchors();
    EXPECT_EQ(card.GetTransform().LocalPosition(), home);
}

TEST(Widget, AlphaCountsForEverythingBelow) {
    TestInterface game;
    SceneObject& screen = game.root.AddChild("Screen");
    Panel& panel = screen.Add<Panel>();
    Plain& container = TestInterface::Make(screen, 100, 100);
    Plain& sprite = TestInterface::Make(container.Owner(), 10, 10);
    panel.SetAlpha(0.5f);
    container.SetAlpha(0.5f);
    sprite.SetAlpha(0.8f);
    game.Frame();
    EXPECT_EQ(sprite.GetGeometry().colors[0], (Color32{255, 255, 255, 51}));

    // Switched off it is not drawn, what is below it is.
    container.SetOn(false);
    game.Frame();
    ASSERT_EQ(panel.Batches().size(), 1u);
    EXPECT_EQ(panel.Batches()[0]->mesh.vertices.size(), 4u);
    container.SetAlpha(0);
    game.Frame();
    EXPECT_TRUE(panel.Batches().empty());
}

TEST(Widget, OrderIsByPanelThenDepthThenTree) {
    TestInterface game;
    Plain& a = game.Make(10, 10);
    Plain& b = game.Make(10, 10);
    Plain& c = game.Make(10, 10);
    Panel& panel = *game.root.Get<Panel>();
    game.Frame();
    EXPECT_EQ(panel.Widgets(), (std::vector<Widget*>{&a, &b, &c}));
    a.SetDepth(1);
    b.Owner().SetIndex(99);
    EXPECT_EQ(panel.Widgets(), (std::vector<Widget*>{&c, &b, &a}));

    Panel& front = game.root.AddChild("Front").Add<Panel>();
    a.Owner().SetParent(&front.Owner());
    c.Owner().SetActive(false);
    game.Frame();
    EXPECT_EQ(panel.Widgets(), (std::vector<Widget*>{&b}));
    EXPECT_EQ(front.Widgets(), (std::vector<Widget*>{&a}));
    EXPECT_EQ(Layout::Panels(), (std::vector<Panel*>{&panel, &front}));
    panel.SetDepth(1);
    EXPECT_EQ(Layout::Panels(), (std::vector<Panel*>{&front, &panel}));
    front.Destroy();
    game.Frame();
    EXPECT_EQ(panel.Widgets(), (std::vector<Widget*>{&b, &a}));
}

TEST(Widget, OneMaterialIsOneBatch) {
    TestInterface game;
    Plain& a = game.Make(10, 10);
    Plain& b = game.Make(10, 10, {50, 0, 0});
    Plain& c = game.Make(10, 10);
    Panel& panel = *game.root.Get<Panel>();
    game.Frame();
    ASSERT_EQ(panel.Batches().size(), 1u);
    EXPECT_EQ(panel.Batches()[0]->mesh.vertices[4], (Vector3{45, -5, 0}));
    b.material = std::make_shared<Material>(*a.material);
    b.MarkAsChanged();
    game.Frame();
    EXPECT_EQ(panel.Batches().size(), 3u);
    c.SetDepth(-1);
    game.Frame();
    EXPECT_EQ(panel.Batches().size(), 2u);
}

TEST(Widget, WhatDoesNotChangeIsNotMadeAgain) {
    TestInterface game;
    std::vector<Plain*> widgets;
    for (int i = 0; i < 20; i++)
        widgets.push_back(&game.Make(10, 10));
    Panel& panel = *game.root.Get<Panel>();
    game.Frame();
    const int fills = panel.Fills(), builds = panel.Builds();
    for (int i = 0; i < 10; i++) {
        for (Plain* widget : widgets) {
            widget->SetAlpha(1);
            widget->SetWidth(10);
            widget->GetTransform().SetLocalPosition({});
        }
        game.root.transform.SetLocalPosition({static_cast<float>(i), 0, 0}); // everything moves together
        game.Frame();
    }
    EXPECT_EQ(panel.Fills(), fills);
    widgets[3]->SetWidth(20);
    widgets[4]->GetTransform().SetLocalPosition({5, 0, 0});
    game.Frame();
    EXPECT_EQ(panel.Fills(), fills + 1);
    EXPECT_EQ(panel.Builds(), builds);
    EXPECT_EQ(panel.Batches()[0]->mesh.vertices[12], (Vector3{-10, -5, 0}));
    EXPECT_EQ(panel.Batches()[0]->mesh.vertices[16], (Vector3{0, -5, 0}));
}

TEST(Widget, AnUpdateMayShowAndHidePanels) {
    class Opener : public Plain {
    public:
        std::vector<SceneObject*> panels;
        void OnUpdate() override {
            for (SceneObject* panel : panels)
                panel->SetActive(!panel->IsActiveSelf());
        }
    };
    TestInterface game;
    Opener& opener = game.Make<Opener>(10, 10);
    for (int i = 0; i < 100; i++) {
        SceneObject& panel = game.root.AddChild("Panel");
        panel.SetActive(i % 3 == 0);
        panel.Add<Panel>();
        opener.panels.push_back(&panel);
    }
    game.Frames(3);
    EXPECT_GE(Layout::Panels().size(), 34u);
}

TEST(Atlas, IsReadFromATextAndReplacedByAnother) {
    TestInterface game;
    Atlas atlas, other;
    const auto picture = std::make_shared<Texture>(Image(100, 50));
    ASSERT_TRUE(atlas.Read(R"({"pixelSize": 0.5, "sprites": [
        {"name": "b", "x": 10, "y": 5, "width": 40, "height": 20, "border": [1, 2, 3, 4]}, {"name": "a"}]})",
                           picture));
    const AtlasSprite* sprite = atlas.Find("b");
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->border.top, 3);
    EXPECT_TRUE(sprite->HasBorder());
    EXPECT_EQ(atlas.ToCoordinates(10, 5, 40, 20), (Rect{0.1f, 0.5f, 0.4f, 0.4f}));
    EXPECT_FALSE(atlas.Find("B"));
    const int version = atlas.Version();
    atlas.SetReplacement(&other);
    EXPECT_FALSE(atlas.Find("b"));
    EXPECT_GT(atlas.Version(), version);
    Log::Capture log;
    EXPECT_FALSE(other.Read("{", picture));
    EXPECT_TRUE(log.Contains("does not read"));
}

} // namespace
