// The interface as it ships, played with a finger.

#include "engine/TestGame.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "engine/render/Screen.h"
#include "engine/widgets/Interface.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Label.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/HeaderTypeController.h"
#include "ui/navigation/NavigationButton.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/NoticeDialog.h"
#include "ui/navigation/UITabButton.h"
#include "ui/widgets/SpriteButton.h"
#include "ui/widgets/TouchSound.h"

#include <gtest/gtest.h>

namespace {

class ContentTest : public testing::Test {
protected:
    // The members below are built before this body runs, so the game, the screen and the interface
    // stand when the scene is loaded.
    ContentTest() {
        Scenes::Load("ui/Dialogs");
        game.Frames(20); // the cover of the start has gone
    }
    NavigationManager& Screens() { return *NavigationManager::instance(); }
    SceneObject& Root() { return InterfaceRoot::Current()->Owner(); }
    // The screen is inactive before it gets its layer, and it appears when a test pushes it.
    SceneObject& MakeScreen(const char* name) {
        SceneObject& made = Root().AddChild(name);
        made.SetActive(false);
        made.Add<UILayer>();
        return made;
    }
    // Copies a template below the parent and returns the copy, or its component T. The piece must
    // exist and carry T, since neither result is checked.
    template<class T = SceneObject> T& Add(SceneObject& parent, const char* piece) {
        SceneObject& made = Copy(*SceneTemplates::Find(piece), &parent);
        if constexpr (std::is_same_v<T, SceneObject>)
            return made;
        else
            return *made.Get<T>();
    }
    void Tap(const Component& what) {
        game.Frames(31); // everything finds its place, and no touch counts for the one before
        const Vector3 center = what.Get<Widget>()->WorldCenter();
        // World coordinates have their origin in the middle of the screen and touches do not,
        // hence half of 1280 and of 720. After a resize these offsets would no longer fit.
        game.Tap({center.x + 640, center.y + 360});
        game.Frames(12);
    }
    void Tap(SceneObject& screen, const char* name) { Tap(*screen.Find(name)->Get<Widget>()); }

    // The order matters: the interface takes parts of the game, so it has to be built after it and
    // destroyed before it.
    TestGame game;
    Screen screen{1280, 720};
    Interface interface { game.app, game.input };
};

TEST_F(ContentTest, QuestionsAreAnsweredOnce) {
    SceneObject& menu = MakeScreen("Menu");
    Screens().Push(&menu, true);
    std::string answers;
    const auto answer = [&](bool isYes) { answers += isYes ? "yes " : "no "; };
    BrisaDialog& dialog = *BrisaDialog::instance();
    dialog.ShowYesNo(L10N("leave?"), L10N("Your match is saved."), L10N("yes"), L10N("no"), answer);
    EXPECT_EQ(Screens().TopLayer(), &dialog.Owner());
    // The dialog lies on top of the menu without hiding it.
    EXPECT_TRUE(menu.IsActive());
    EXPECT_FALSE(dialog.Owner().Find("Ok")->IsActive());
    Tap(dialog.Owner(), "No");
    EXPECT_EQ(answers, "no ");
    EXPECT_EQ(Screens().TopLayer(), &dialog.Owner()); // who asked closes it
    Tap(dialog.Owner(), "Yes");                       // nobody waits any more
    // The first answer used up the callback, so a second button must not call it again; this tap
    // closes the dialog instead.
    EXPECT_EQ(answers, "no ");
    EXPECT_EQ(Screens().TopLayer(), &menu);

    NoticeDialog& notice = *NoticeDialog::findInNavigationManager();
    notice.ShowGDPRUpdateNotice(answer);
    EXPECT_EQ(notice.headerLabel->Text(), "We updated our privacy policy");
    game.input.Feed({.kind = InputEvent::Kind::KeyDown, .code = Key::Escape});
    game.Frame();
    // Escape counts as a no, and the callback gets it just once.
    EXPECT_EQ(answers, "no no ");
}

TEST_F(ContentTest, ButtonsLeadToScreensAndShowTheirState) {
    SceneObject &menu = MakeScreen("Menu"), &shop = MakeScreen("Shop");
    // Entered among the manager's objects so that the button can reach the screen by its name,
    // "Shop".
    Screens().objects.emplace_back().sceneObject = &shop;
    Screens().Push(&menu, true);
    SpriteButton& button = Add<SpriteButton>(menu, "ui/Button");
    auto& way = button.Owner().Add<NavigationButton>([](NavigationButton& made) {
        made.navigationType = NavigationButton::NavigationType::PushLayerModal;
        made.pushLayerName = "Shop";
    });
    // Disabling the navigation also changes the face of the button beside it, and a tap then leads
    // nowhere.
    way.SetEnabled(false);
    EXPECT_EQ(button.face->SpriteName(), "button-off-80");
    Tap(button);
    EXPECT_EQ(Screens().TopLayer(), &menu);
    way.SetEnabled(true);
    game.Frames(31); // a touch at once would be the same one
    // The button was added without an offset, so it lies in the middle of the screen, at 640, 360.
    game.Press({640, 360});
    EXPECT_EQ(button.face->SpriteName(), "button-pressed-80");
    game.Release();
    EXPECT_EQ(button.face->SpriteName(), "button-80");
    // The way is taken on release, at once and without waiting for a frame.
    EXPECT_EQ(Screens().TopLayer(), &shop);
    // Stops the test here if nothing sounded, because back() on an empty list is undefined.
    ASSERT_FALSE(game.heard.empty());
    EXPECT_TRUE(game.heard.back().clip.starts_with("tick-"));

    UIToggle& toggle = Add<UIToggle>(shop, "ui/Toggle");
    bool isOn = false;
    const Subscription listening = toggle.changed.Subscribe([&](bool value) { isOn = value; });
    Tap(toggle);
    EXPECT_TRUE(isOn);
    EXPECT_EQ(toggle.track->SpriteName(), "switch-on");
}

TEST_F(ContentTest, WhatIsClosedOnlyKnocks) {
    SceneObject& menu = MakeScreen("Menu");
    Screens().Push(&menu, true);
    auto& touch = Add<TouchSound>(menu, "ui/Row");
    SceneObject& lock = touch.Owner().AddChild("Lock");
    touch.lock = &lock;
    Tap(touch);
    EXPECT_TRUE(game.heard.back().clip.starts_with("locked-"));
    // Whether the lock object is active decides between knocking and ticking; the row itself is
    // not touched.
    lock.SetActive(false);
    Tap(touch);
    EXPECT_TRUE(game.heard.back().clip.starts_with("tick-"));
}

TEST_F(ContentTest, TabsShowOnePage) {
    SceneObject& menu = MakeScreen("Menu");
    auto& tabs = menu.Add<UITabController>();
    for (const char* name : {"Career", "Cues"}) {
        SceneObject& tab = Add(menu, "ui/Tab");
        // The list is empty just for the first tab, so Career goes to the left and Cues to the
        // right, where taps can tell them apart.
        tab.transform.SetLocalPosition({tabs.tabs.empty() ? -200.0f : 200.0f, 0, 0});
        tabs.tabs.push_back({tab.Get<UITabButton>(), &menu.AddChild(name)});
    }
    UITabButton &career = *tabs.tabs[0].button, &cues = *tabs.tabs[1].button;
    tabs.SelectTab(&cues); // before anything is shown
    // The choice is remembered but the pages do not change until the menu is shown. IsActive would
    // be false here in any case, because the menu itself is inactive.
    EXPECT_TRUE(menu.Find("Career")->IsActiveSelf());
    Screens().Push(&menu, true);
    EXPECT_FALSE(menu.Find("Career")->IsActiveSelf());
    EXPECT_TRUE(cues.Owner().Find("Back")->IsActive());
    Tap(career);
    EXPECT_TRUE(menu.Find("Career")->IsActiveSelf());
    EXPECT_FALSE(menu.Find("Cues")->IsActiveSelf() || cues.isActive());
    // The page belonging to a tab can be asked for even when another tab is selected.
    EXPECT_EQ(tabs.GetLayerForTab(&cues), menu.Find("Cues"));
}

TEST_F(ContentTest, WhatIsOwnedNeverRunsIntoTheName) {
    SceneObject& header = Add(Root(), "ui/Header");
    // Shows the header at a given size and returns the names of the visible counters. On the way
    // it checks that every visible one begins to the right of its predecessor, starting from the
    // right edge of the name.
    const auto show = [&](int width, int height, const char* coins) {
        screen.Resize(width, height);
        header.Find("Coins")->GetBelow<Label>()->SetText(coins);
        game.Frames(3);
        std::string shown;
        float left = header.Find("Who")->Get<Widget>()->WorldCorners()[3].x;
        for (const auto& counter : header.Find("Owned")->Children()) {
            // A counter that was dropped may keep any position, so it must not move the edge that
            // the next one is compared with.
            if (!counter->IsActive()) continue;
            const Box::Corners corners = counter->Get<Widget>()->WorldCorners();
            EXPECT_GT(corners[0].x, left) << counter->name << " at " << width;
            left = corners[3].x;
            shown += counter->name + " ";
        }
        return shown;
    };
    const std::string all = "Coins Cash Tokens Chips Settings ";
    EXPECT_EQ(show(1280, 720, "9,999,999"), all);
    EXPECT_EQ(show(1024, 768, "0"), all);
    // The same coins fit at 1280 by 720, but the narrower shape leaves less room and Tokens goes
    // first. With fifteen digits Cash goes too, while Coins, Chips and Settings stay.
    EXPECT_EQ(show(1024, 768, "9,999,999"), "Coins Cash Chips Settings ");
    EXPECT_EQ(show(1024, 768, "999,999,999,999,999"), "Coins Chips Settings ");
    EXPECT_EQ(show(2340, 1080, "999,999,999"), all);
}

TEST_F(ContentTest, TheHeaderIsOfTheKindThatAScreenWants) {
    using Type = HeaderTypeController::HeaderType;
    SceneObject& header = Root().AddChild("Header");
    auto& control = header.Add<HeaderTypeController>();
    control.coinsAndCash = &header.AddChild("CoinsAndCash");
    control.economy = &header.AddChild("Economy");
    // An entry names its own type, the further types it stands in for, and the object to show.
    control.headers = {
        {Type::CardBasedSinglePlayer, {Type::CoinsBasedMultiplayer}, &header.AddChild("Cards")}};
    control.ShowHeader(Type::CoinsBasedMultiplayer);
    // What is reported is the type of the entry that was found, not the type that was asked for.
    EXPECT_EQ(control.GetActiveHeaderType(), Type::CardBasedSinglePlayer);
    control.ShowHeader(Type::Economy);
    // Economy has no entry in the list; it is shown through its own object, and the active type is
    // then None.
    EXPECT_EQ(control.GetActiveHeaderType(), Type::None);
    EXPECT_TRUE(header.Find("Economy")->IsActive());
}

} // namespace
