// The pause menus: one that the rules fill, and one that is always the same.

#include "display/OlderMenus.h"
#include "display/chat/MessageMenu.h"
#include "display/chat/MultiplayerMessagesList.h"
#include "display/pause/PauseMenu.h"
#include "display/pause/PauseMenuSimple.h"
#include "engine/widgets/TableLayout.h"
#include "play/PoolMatchEvents.h"
#include "play/TestMatch.h"
#include "profile/ChatPhrases.h"
#include "screens/match/TestPieces.h"
#include "ui/TestScreens.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/widgets/UISprite.h"

namespace {

// The pieces under test ask the screens for an interface root and for the question dialog, so the
// constructor enters both before a menu is made. The dialog is listed as a template rather than as
// an object of the scene, and the tests reach it through BrisaDialog::instance().
class MatchPause : public TestPieces<TestScreens> {
protected:
    MatchPause() {
        game.screens.uiRoot = game.root.Get<InterfaceRoot>();
        NavigationManager::ScreenSceneObject& dialog = game.screens.objects.emplace_back();
        dialog.sceneObject = SceneTemplates::Find("ui/BrisaDialog");
        dialog.isTemplate = true;
    }
};

// One menu is opened twice, so the second round also shows that closing left it fit for use. After
// that the slide is turned round halfway, and at last the panel is measured with other widgets.
TEST_F(MatchPause, TheMenuIsAsLargeAsItsButtonsAndClosesBeforeTheyAct) {
    auto& menu = Make<PauseMenuSimple>("screens/match/pause/PauseMenu");
    menu.initPosWidget = &game.Make<Widget>(2, 2, {-900, 100});
    menu.finalPosWidget = &game.Make<Widget>(2, 2, {-600, 100});
    menu.SetOnOpen(Note("open "));
    // Only "leave" has an action. An entry with an empty action still closes the menu when it is
    // pressed.
    menu.SetButtons({{"close menu", {}}, {"restart", {}}, {"leave", Note("left")}});
    for (int i = 0; i < 2; i++) {
        menu.Show();
        game.Frames(30);
        EXPECT_EQ(menu.buttonsPool.usedCount(), 3);
        EXPECT_EQ(menu.backSprite->Height(), 3 * 96 + 44);
        EXPECT_FLOAT_EQ(menu.anim->GetTransform().Position().x, -600);
        // The first round presses button 0, which has no action, and the second presses button 2.
        // That is why "left" stands in the story once, behind two openings.
        menu.buttonsPool.UsedObjects()[i == 0 ? 0 : 2]->Get<PauseMenuButton>()->OnClick();
        // The cover goes in the same call as the click, while the panel itself stays active until
        // its slide is over, within the next 30 frames.
        EXPECT_FALSE(IsShown(menu, "Cover"));
        EXPECT_TRUE(menu.Owner().IsActive()); // slides out
        game.Frames(30);
        EXPECT_FALSE(menu.Owner().IsActive());
    }
    EXPECT_EQ(story, "open open left");

    // A quick player turns the panel back on its way, where it is.
    const auto place = [&menu] { return menu.anim->GetTransform().Position().x; };
    menu.Show();
    // Three frames are too few to arrive, so the panel is somewhere between -900 and -600. Hide
    // has to start from that place: a slide from the far end at -600 would put the panel beyond it
    // and fail the comparison. In the same way, a Show that began again at -900 would land below
    // the last place.
    game.Frames(3);
    const float half = place();
    menu.Hide();
    game.Frame();
    const float less = place();
    EXPECT_LT(less, half);
    menu.Show();
    game.Frame();
    EXPECT_GT(place(), less);

    // Two lines and a picture of these sizes.
    menu.buttonWidget = &game.Make<Widget>(300, 80);
    menu.buttonWidget->leftAnchor.absolute = 20;
    menu.specialButtonWidget = &game.Make<Widget>(120, 120);
    // The pool copies its template object, so the button component has to be on the template
    // before SetSpecialButtons and Show ask for copies.
    menu.specialButtonsPool.Init(&game.root, &game.root.AddChild("Special"));
    menu.specialButtonsPool.templateObject->Add<PauseMenuButtonSpecial>();
    menu.table->Get<Widget>()->topAnchor.absolute = -30;
    menu.table->padding.y = 5;
    menu.SetButtons({{"close menu", {}}, {"leave", {}}});
    menu.SetSpecialButtons({{"3", "cup", {}}});
    menu.Show();
    // A button 300 wide with 20 at either side gives 340. No frame runs between Show and these
    // lines, so Show itself has to finish the layout.
    EXPECT_EQ(menu.backSprite->Width(), 340);
    EXPECT_EQ(menu.backSprite->Height(), 450);
}

// The menu may close the dialog only while its own question is in it. The three rounds hide the
// menu under an open question, hide it after the question has given way to another message, and
// answer the question.
TEST_F(MatchPause, AQuestionGoesWithTheMatchThatItIsAbout) {
    auto& menu = Make<PauseMenuSimple>("screens/match/pause/PauseMenu");
    menu.initPosWidget = menu.finalPosWidget = &game.Make<Widget>(2, 2, {-900, 100});
    // The last field is a question. With it set, the click opens the dialog and the action waits
    // for OnOk.
    menu.SetButtons({{"close menu", {}}, {"leave", Note("left "), L10N("You lose."), 0, {}, L10N("leave?")}});
    const auto leave = [&] {
        menu.Show();
        menu.buttonsPool.UsedObjects()[1]->Get<PauseMenuButton>()->OnClick();
        return BrisaDialog::instance()->Owner().IsActive();
    };
    EXPECT_TRUE(leave());
    menu.HideWithoutAnimation();
    EXPECT_FALSE(BrisaDialog::instance()->Owner().IsActive());

    EXPECT_TRUE(leave());
    BrisaDialog::instance()->OnBack();
    // There is one dialog for everybody. OnBack has ended the menu's question, so the menu must
    // not take the dialog that is open now for its own.
    BrisaDialog::instance()->Tell(L10N("a prize"), L10N("has come meanwhile"));
    menu.HideWithoutAnimation();
    EXPECT_TRUE(BrisaDialog::instance()->Owner().IsActive()) << "that is something else";
    // Closes the message, so that the last round finds the dialog free for its question.
    BrisaDialog::instance()->OnOk();

    EXPECT_TRUE(leave());
    BrisaDialog::instance()->OnOk();
    // Three clicks, but one confirmed question: the rounds that were hidden or declined must not
    // have run the action.
    EXPECT_EQ(story, "left ");
}

// Takes the end of the match into its own hands. It counts the calls and answers StopExecution,
// which keeps the match from starting anew by itself.
struct Stage : PoolMatchEventsDelegate {
    void PoolMatchStart(PoolMatch&) override {}
    MatchContinueOption PoolMatchEnd(const PoolMatchEndParameters& end) override {
        ends++;
        EXPECT_FALSE(end.isWon);
        return MatchContinueOption::StopExecution;
    }
    int ends = 0;
};

TEST_F(MatchPause, ARestartIsRefusedOverTheNetworkAndLeftToTheStage) {
    PoolStarter& starter = game.root.AddChild("Starter").Add<PoolStarter>();
    TestMatch& match = game.root.AddChild("Match").Add<TestMatch>();
    match.starter = &starter;
    starter.match = &match;
    Stage stage;
    starter.gameParams->matchEventsDelegate = &stage;

    auto& menu = Make<PauseMenu>("screens/match/pause/FixedPauseMenu");
    menu.ActivatePauseMenu();
    game.Frames(30);
    // The type changes while the menu stays open, and changes again before the second try, so
    // OnRestart has to read it at each click.
    starter.gameParams->matchType = PoolGameParams::MatchType::Multiplayer;
    menu.OnRestart();
    game.Frames(30);
    EXPECT_TRUE(BrisaDialog::instance()->Owner().IsActive());
    EXPECT_TRUE(menu.Owner().IsActive());
    EXPECT_EQ(match.gameState, PoolMatch::GameState::Playing);

    starter.gameParams->matchType = PoolGameParams::MatchType::SinglePlayer;
    menu.OnRestart();
    // The state is set within the call, before a frame has run. The single end counted here covers
    // both tries, so the refused one did not reach the stage.
    EXPECT_EQ(match.gameState, PoolMatch::GameState::Restart);
    EXPECT_EQ(stage.ends, 1);
    EXPECT_EQ(starter.gameParams->retryCount, 0); // nobody started anew
    game.Frames(30);
    EXPECT_FALSE(menu.Owner().IsActive());
}

TEST_F(MatchPause, TheOlderChatBeginsWithWhatThePlayerLikes) {
    *OlderMenus::areChosen = true;
    auto& chat = Make<MultiplayerMessagesList>("screens/match/chat/Chat");
    std::string said;
    chat.Init([&](const std::string& text) { said = text; });
    // Looks the button up anew at each call, because opening the menu again puts the phrases in
    // another order. at() throws if there are fewer buttons than expected.
    const auto phrase = [&](size_t index) {
        return chat.olderMenu->buttons.UsedObjects().at(index)->Get<MessageButton>();
    };
    chat.Show();
    game.Frames(2);
    ASSERT_TRUE(IsShown(chat, "Older/Window"));
    // Index 9 is the last of ten phrases. The text is kept as a copy, since the button may carry
    // another phrase after the menu opens again.
    const std::string last = phrase(9)->message->Text();
    phrase(9)->OnFavourite();
    EXPECT_EQ(phrase(9)->message->Text(), last) << "it moves when the menu opens again";
    chat.Hide();
    chat.Show();
    EXPECT_EQ(phrase(0)->message->Text(), last);
    // Still ten: the favourite has moved from the end to the front and is not listed twice.
    EXPECT_EQ(chat.olderMenu->buttons.usedCount(), 10);
    phrase(0)->OnClick();
    EXPECT_EQ(said, last);
    EXPECT_FALSE(IsShown(chat, "Older/Window"));
    // The same call that made the phrase a favourite takes it back, which leaves the list empty.
    phrase(0)->OnFavourite();
    EXPECT_TRUE(ChatPhrases::Favourites().empty());
}

} // namespace
