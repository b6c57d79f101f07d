/*
 * Checks the stack of screens in NavigationManager: what is shown, entered and announced as layers
 * are pushed, popped, replaced and closed with the back key. TestScreens supplies layers that
 * write each event into one text, so the tests compare the order of events and not just the
 * outcome. Told also empties that text, and is therefore called after the preparations whose
 * events do not matter. Further tests cover how screens are made from templates and how the
 * question before leaving is answered.
 */
#include "engine/widgets/Pointer.h"
#include "ui/TestScreens.h"
#include "ui/navigation/CurrencyShop.h"
#include "ui/navigation/NoticeDialog.h"

#include <gtest/gtest.h>

namespace {

TEST(ScreenStack, APushHidesAndAPopBringsBack) {
    TestScreens game;
    SceneObject *a = game.MakeLayer("A"), *b = game.MakeLayer("B");
    game.screens.Push(a, true);
    game.Told();
    game.screens.Push(b, true);
    // The old layer is out before the new one comes in, and the push is announced last, when the
    // stack is settled. A pop keeps to the same rule, though there the change is told before the
    // new layer becomes active.
    EXPECT_EQ(game.Told(), "A hidden, A left, B shown, B entered, active, changed, push(B), ");
    game.screens.Pop();
    EXPECT_EQ(game.Told(), "B left, B hidden, A shown, A entered, changed, active, pop(B), ");
    // The last layer stays unless the pop is forced with true, as it is below.
    game.screens.Pop();
    EXPECT_EQ(game.Told(), "");
    game.screens.Pop(true);
    EXPECT_EQ(game.Told(), "A left, A hidden, changed, pop(A), ");
}

TEST(ScreenStack, ModalLayersLeaveTheScreenInView) {
    TestScreens game;
    SceneObject *a = game.MakeLayer("A"), *b = game.MakeLayer("B"), *c = game.MakeLayer("C");
    game.screens.Push(a, true);
    game.screens.PushModal(b);
    game.screens.PushModal(c);
    game.Told();
    game.screens.Push(c, true); // already on top: all below it hide, and nothing is announced
    EXPECT_EQ(game.Told(), "A hidden, B hidden, C hidden, C shown, ");
    game.screens.ClearAllLayers();
    // Layers go from the top down. A and B were hidden before, so they only leave, and the change
    // is told once, just before the last pop is announced.
    EXPECT_EQ(game.Told(), "C left, C hidden, pop(C), B left, pop(B), A left, changed, pop(A), ");
}

TEST(ScreenStack, WhatWasPushedLaterLiesInFront) {
    TestScreens game;
    const auto make = [&](const char* name, int depth) {
        SceneObject* layer = game.MakeLayer(name);
        layer->Add<Panel>([&](Panel& panel) { panel.SetDepth(depth); });
        return layer;
    };
    SceneObject *question = make("Question", 100), *store = make("Store", 110);
    // Reads the depth from the panel, which the stack may have changed.
    const auto depth = [](const SceneObject* layer) { return layer->Get<Panel>()->Depth(); };
    for (int i = 0; i < 3; i++) { // and no deeper with every time
        game.screens.PushModal(question);
        EXPECT_EQ(depth(question), 100);
        // The store lies deeper in the numbers already, 110 over 100, so nothing has to move.
        game.screens.PushModal(store);
        EXPECT_EQ(depth(store), 110);
        game.screens.ClearAllLayers();
        game.screens.PushModal(store);
        game.screens.PushModal(question);
        // Pushed after the store, the question must rise over it, to 110 + 1. The next round
        // expects 100 again, so the raise must not outlast the layer's time on the stack;
        // otherwise the depths would climb with each opening.
        EXPECT_EQ(depth(question), 111);
        game.screens.ClearAllLayers();
    }
}

TEST(ScreenStack, GoingToALayerPopsWhatLiesAbove) {
    TestScreens game;
    SceneObject *a = game.MakeLayer("A"), *b = game.MakeLayer("B"), *c = game.MakeLayer("C");
    // Of several layers pushed at once only the last is shown and entered. A and B are announced
    // and left, but the player never sees them flash by.
    game.screens.PushLayers({a, b, c}, true);
    EXPECT_EQ(game.Told(),
              "changed, push(A), A left, changed, push(B), B left, C shown, C entered, active, changed, "
              "push(C), ");
    game.screens.GoToOrPush(a);
    // B was never shown, so it leaves without being hidden. Only A, where the way ends, is shown
    // and entered.
    EXPECT_EQ(game.Told(), "C left, C hidden, pop(C), B left, A shown, A entered, changed, active, pop(B), ");
    game.screens.ReplaceOnTop(b, true);
    // The layer is called B: this comparison does not mind upper and lower case, while GetObject
    // does.
    EXPECT_TRUE(game.screens.isCurrentTopLayer("b"));
    // B took the place of A and was not put on top of it.
    EXPECT_EQ(game.screens.HistorySize(), 1);
    game.screens.GoToOrPush(c);
    game.screens.PopTillLayer(a, true); // not there: down to the first, which stays hidden
    EXPECT_EQ(game.screens.TopLayer(), b);
    EXPECT_FALSE(b->IsActive());
}

TEST(ScreenStack, ScreensAreMadeOfTemplatesOnceAndFillTheRoot) {
    TestScreens game;
    SceneObject& shelf = game.GetScene().Make("Shelf");
    // The original lies under an inactive object, so it is never on the screen itself; GetObject
    // has to hand out a copy.
    shelf.SetActive(false);
    SceneObject& original = shelf.AddChild("Shop");
    original.Add<Panel>();
    original.AddChild("Inside").Add<Label>();
    game.screens.objects.emplace_back();
    game.screens.objects.back().sceneObject = &original;
    game.screens.objects.back().isTemplate = true;

    SceneObject* shop = game.screens.GetObject("Shop");
    ASSERT_TRUE(shop);
    EXPECT_NE(shop, &original);
    // A fresh copy stays switched off until it is pushed.
    EXPECT_FALSE(shop->IsActiveSelf());
    EXPECT_EQ(game.screens.GetObject("Shop"), shop);
    // The search by class must find the label of the copy, not the one in the original.
    EXPECT_TRUE(game.screens.GetObject<Label>()->Owner().IsBelow(*shop));
    EXPECT_EQ(game.screens.GetObject<ToldLayer>(), nullptr);
    EXPECT_EQ(game.screens.GetObject("shop"), nullptr);
    game.screens.Push(shop, true);
    game.Frame();
    // The original was given no size. The pushed copy spans the whole root, 1280 x 720 around the
    // middle.
    EXPECT_EQ(shop->Get<Panel>()->LocalRect(), (Rect{-640, -360, 1280, 720}));
}

TEST(ScreenStack, AScreenOfAFileIsMadeWhenItIsWanted) {
    TestScreens game;
    for (const char* name : {"ui/Loading", "ui/BrisaDialog", "ui/NoticeDialog"})
        game.screens.objects.emplace_back().templateName = name;
    // Counted so that each screen made under the root shows up as one more child.
    const size_t before = game.root.Children().size();
    const SceneObject* dialog = game.screens.GetObject("NoticeDialog");
    ASSERT_TRUE(dialog);
    // Searching by class finds the screen that exists and does not make a second.
    EXPECT_EQ(game.screens.GetObject<NoticeDialog>(), dialog->GetBelow<NoticeDialog>());
    EXPECT_EQ(game.root.Children().size(), before + 1) << "its neighbours are not even read";
    EXPECT_TRUE(game.screens.GetObject<BrisaDialog>());
    EXPECT_EQ(game.screens.GetObject<CurrencyShop>(), nullptr);
    // The two dialogs are all that was made. Looking for a class that none of the screens has
    // creates nothing, not even Loading.
    EXPECT_EQ(game.root.Children().size(), before + 2);
    EXPECT_TRUE(game.screens.GetObject<PointerListener>()) << "what a class is besides counts too";
}

// The question before leaving, as the game's content has it.
SceneObject& AddDialog(TestScreens& game) {
    SceneObject& object = game.root.AddChild("Dialog");
    // Switched off before the components are added, so that the dialog does not appear until it is
    // pushed.
    object.SetActive(false);
    BrisaDialog& dialog = object.Add<BrisaDialog>();
    dialog.dialogSceneObject = &object;
    dialog.okObject = &object.AddChild("Ok");
    // The back key reaches the dialog through this operation, which is called by its name.
    object.Add<DialogLayer>([](DialogLayer& layer) { layer.onBack.operation = "OnBack"; });
    for (Ref<Label>* label : {&dialog.headerLabel, &dialog.textLabel, &dialog.yesLabel, &dialog.noLabel})
        *label = &object.AddChild("Label").Add<Label>();
    return object;
}

TEST(ScreenStack, TheBackKeyClosesOneLayerAndThenAsks) {
    TestScreens game;
    SceneObject *menu = game.MakeLayer("Menu"), *modal = game.MakeLayer("Modal");
    SceneObject& dialog = AddDialog(game);
    // Lets the back key on the last layer ask about leaving; without it the key is swallowed.
    menu->Get<UILayer>()->canExitAppFromThisScreen = true;
    game.screens.Push(menu, true);
    game.screens.PushModal(modal);
    // The modal layer is closed first. Only the next press, with the menu on top, brings the
    // question.
    game.PressBack();
    EXPECT_EQ(game.screens.TopLayer(), menu);
    game.PressBack();
    ASSERT_EQ(game.screens.TopLayer(), &dialog);
    const BrisaDialog& question = *BrisaDialog::instance();
    EXPECT_EQ(question.headerLabel->Text(), "Exit App");
    EXPECT_EQ(question.textLabel->Text(), "Exit App?");
    EXPECT_FALSE(menu->Get<UILayer>()->isEntered());
    game.PressBack(); // going back is no
    EXPECT_EQ(game.screens.TopLayer(), menu);
    EXPECT_TRUE(menu->Get<UILayer>()->isEntered());
    EXPECT_FALSE(game.app.IsQuitting());

    game.PressBack();
    // The answer yes takes the dialog off at once, while the end of the game is looked for after
    // another frame.
    BrisaDialog::instance()->OnOk();
    EXPECT_EQ(game.screens.TopLayer(), menu);
    game.Frame();
    EXPECT_TRUE(game.app.HasEnded());
}

TEST(ScreenStack, ALastLayerSwallowsTheBackKeyAndACoveredOneIgnoresIt) {
    TestScreens game;
    SceneObject *a = game.MakeLayer("A"), *b = game.MakeLayer("B");
    game.screens.Push(a, true);
    game.PressBack();
    // The press is used up although nothing was closed, so it cannot act later on another layer.
    EXPECT_FALSE(game.screens.shouldGoBack());
    EXPECT_EQ(game.screens.TopLayer(), a);
    game.screens.Push(b, false); // neither shown nor entered
    game.PressBack();
    EXPECT_EQ(game.screens.TopLayer(), b);
    // With the key turned off, a press must not leave a request behind either.
    game.screens.enableEscape = false;
    game.PressBack();
    EXPECT_FALSE(game.screens.shouldGoBack());
}

} // namespace
