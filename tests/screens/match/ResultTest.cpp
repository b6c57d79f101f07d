// How a match ends: who has won and what, or an offer to play on.

#include "display/result/MultiplayerGameDone.h"
#include "display/result/NoMoreMovesDialog.h"
#include "engine/core/GameClock.h"
#include "multiplayer/MultiplayerProfileData.h"
#include "multiplayer/RoomInfo.h"
#include "play/PoolGameParams.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/match/TestPieces.h"
#include "ui/TestScreens.h"
#include "ui/navigation/CurrencyShop.h"
#include "ui/style/UIStyledItem.h"
#include "ui/widgets/UISprite.h"

namespace {

class MatchResult : public TestPieces<TestScreens> {};

// Both ways out are tried while the sequences run, when they must do nothing, and again when all
// is shown. One result serves all four cases, so ShowAnim also has to clear what the case before
// has left.
TEST_F(MatchResult, TheResultIsLeftOnceAndNotBeforeItIsShown) {
    auto& result = Make<MultiplayerGameDone>("screens/match/result/Result");
    struct Case {
        int winnings;
        const char* text;
        int frames; // that the sequences take at least
    };
    // 1500 is written out, while the round 2000 and 3000000 are shortened to "2k" and "3M". With
    // no winnings the number still reads "0", but the prize around it is hidden.
    for (const Case& c : {Case{0, "0", 25}, {1500, "1,500", 50}, {2000, "2k", 50}, {3000000, "3M", 50}}) {
        story.clear();
        GameDoneParams params;
        params.winnerIndex = 0;
        params.winnings = c.winnings;
        params.onDone = Note("done");
        // Only the case without winnings gets a handler for a rematch, and the button for it is
        // expected in that case alone.
        if (c.winnings == 0) params.onRematch = Note("again ");
        result.ShowAnim(params);
        EXPECT_EQ(Text(result, "Coins/Prize/Number"), c.text);
        EXPECT_EQ(IsShown(result, "Coins/Prize"), c.winnings > 0);
        game.Frames(c.frames);
        result.OnContinue();
        result.OnRematch();
        EXPECT_EQ(story, "");
        game.Frames(120);
        EXPECT_TRUE(IsShown(result, "Frame/Ways/Menu"));
        EXPECT_EQ(IsShown(result, "Frame/Ways/Rematch"), c.winnings == 0);
        // Asking for a rematch does not close the result, so "done" can follow "again". Without a
        // handler the call does nothing, and the second OnContinue must not report a second time.
        result.OnRematch();
        result.OnContinue();
        result.OnContinue();
        EXPECT_EQ(story, c.winnings == 0 ? "again done" : "done");
        EXPECT_FALSE(result.Owner().IsActive());
    }
}

TEST_F(MatchResult, ALongReasonGoesOnInASecondLine) {
    auto& result = Make<MultiplayerGameDone>("screens/match/result/Result");
    GameDoneParams params;
    params.winnerIndex = 0;
    params.reason = "Mara could not catch up any more · Your highest break: 60";
    params.bonusWinnings = 30;
    params.areBoxesFull = true;
    result.ShowAnim(params);
    const Label& reason = *result.reasonLabel;
    // A height above twice the least size means that the text has gone on in a further line and
    // was not just made smaller to fit one.
    EXPECT_GT(reason.PrintedSize().y, 2 * reason.leastSize);
}

// The other player may be quicker to answer than the result is to tell.
TEST_F(MatchResult, TheOpponentsAnswerStaysOnTheButton) {
    auto& result = Make<MultiplayerGameDone>("screens/match/result/Result");
    for (const bool canPlayAgain : {true, false}) {
        story.clear();
        GameDoneParams params;
        params.winnerIndex = 0;
        params.onRematch = Note("again");
        result.ShowAnim(params);
        // The answer comes right after ShowAnim, long before the buttons are there, and has to
        // last through the 120 frames of the sequences. After a refusal OnRematch must stay
        // silent, although its handler is still set.
        if (!canPlayAgain) result.DisableRematchOnly();
        result.UpdateButtons(canPlayAgain ? RematchStatus::Accepted : RematchStatus::Declined);
        game.Frames(120);
        EXPECT_EQ(Text(result, "Frame/Ways/Rematch/Content/Caption"),
                  canPlayAgain ? "Accept Rematch" : "Rematch Declined");
        result.OnRematch();
        EXPECT_EQ(story, canPlayAgain ? "again" : "");
    }
}

// The label's style has to change together with the button's look. The second round starts from
// the look that the first one left, so ShowAnim has to bring back both the style and the fee.
TEST_F(MatchResult, TheButtonForARematchCanBeReadInEachOfItsLooks) {
    auto& result = Make<MultiplayerGameDone>("screens/match/result/Result");
    const auto style = [&] { return result.rematchButtonLabel->Get<UIStyledItem>()->styleId.styleName; };
    for (int match = 0; match < 2; match++) {
        GameDoneParams params;
        params.winnerIndex = 0;
        // It does nothing, but it is a handler all the same, and without one no rematch would be
        // offered.
        params.onRematch = [] {};
        params.gameParams = std::make_shared<PoolGameParams>();
        params.roomInfo = std::make_shared<RoomInfo>();
        params.roomInfo->fee = 50;
        result.ShowAnim(params);
        game.Frames(120);
        EXPECT_EQ(style(), "Text.OnMain");
        EXPECT_TRUE(result.rematchFee->IsActive());
        result.RematchSent();
        result.UpdateButtons(RematchStatus::Declined);
        EXPECT_EQ(style(), "Text");
        EXPECT_FALSE(result.rematchFee->IsActive()) << "a price for leaving";
        // Leaves the button in the state of a rematch already sent, which the next ShowAnim has to
        // undo.
        result.RematchSent();
    }
}

// Whoever the room gives cups sees them count up; a level and a mission show how far they have come.
TEST_F(MatchResult, TheResultShowsWhatTheMatchHasBrought) {
    auto& result = Make<MultiplayerGameDone>("screens/match/result/Result");
    GameDoneParams params;
    params.winnerIndex = 0;
    params.player1Profile = params.player2Profile = std::make_shared<MultiplayerProfileData>();
    params.gameParams = std::make_shared<PoolGameParams>();
    params.gameParams->playerTrophiesAtStart = 100;
    params.gameParams->trophiesWhenWon = 20;
    params.roomInfo = std::make_shared<RoomInfo>();
    params.roomInfo->mt = 500, params.roomInfo->wt = 20, params.roomInfo->lt = -10;
    params.missionName = "Win three frames";
    params.prevMissionProgress = 0.5f, params.curMissionProgress = 1;
    params.isBoxWon = true;
    result.ShowAnim(params);
    // Read before a frame has run: the gain stands beside the old count of 100. Once the sequences
    // are over, the two have become 100 + 20 = 120 and the gain is hidden.
    EXPECT_EQ(Text(result, "Player 1/Known/Cups/New"), "+20");
    EXPECT_EQ(Text(result, "Player 1/Known/Cups/Count"), "100(Cup)");
    EXPECT_EQ(Text(result, "Player 1/Rank/Number"), "1");
    game.Frames(60 * 4);
    EXPECT_EQ(Text(result, "Player 1/Known/Cups/Count"), "120(Cup)");
    // The loser's change in this room is -10, yet the count shown is 0 and not a negative number.
    EXPECT_EQ(Text(result, "Player 2/Known/Cups/Count"), "0(Cup)");
    EXPECT_FALSE(IsShown(result, "Player 1/Known/Cups/New"));
    EXPECT_EQ(result.missionFill->FillAmount(), 1);
    EXPECT_TRUE(IsShown(result, "Box"));

    result.ShowDrawAnim(params);
    EXPECT_EQ(Text(result, "Draw"), "Draw");
    EXPECT_TRUE(IsShown(result, "Frame/Ways/Menu"));
}

// A tap hurries what is being shown, and nothing after it.
TEST_F(MatchResult, ATapHurriesTheCoins) {
    auto& result = Make<MultiplayerGameDone>("screens/match/result/Result");
    // Returns how many frames the coins take, with or without a tap at their start. Both loops
    // give up after 600 frames, so a sequence that does not start or end fails the test instead of
    // hanging it.
    const auto framesToEnd = [&](bool isHurried) {
        GameDoneParams params;
        params.winnerIndex = 0;
        params.winnings = 100;
        result.ShowAnim(params);
        for (int i = 0; i < 600 && !result.addCoins->IsPlaying(); i++)
            game.Frame();
        if (isHurried) result.ClickToGoFaster();
        int frames = 0;
        for (; result.addCoins->IsPlaying() && frames < 600; frames++)
            game.Frame();
        // The hurry ends with the coins, so the clock is back at its usual pace as soon as they
        // stop.
        EXPECT_EQ(GameClock::Current().Scale(), 1);
        result.ClickToGoFaster(); // all is shown
        EXPECT_EQ(GameClock::Current().Scale(), 1);
        return frames;
    };
    const int usual = framesToEnd(false);
    // At double speed the coins take half the frames. Whole frames are counted, so doubling the
    // smaller number can miss by a few: 61 frames may become 31, and twice that is 62.
    EXPECT_NEAR(framesToEnd(true) * 2, usual, 3);

    result.ShowAnim({});
    game.Frame();
    result.ClickToGoFaster();
    EXPECT_EQ(GameClock::Current().Scale(), 2);
    // Hiding in the middle of a hurried sequence has to set the clock back, or the rest of the
    // game would go on at double speed.
    result.Hide();
    EXPECT_EQ(GameClock::Current().Scale(), 1);
}

// Sells nothing. It keeps the heading and the callback, and the test fills the wallet itself and
// then reports as the shop would. The callback is kept after use, so it can be called twice or too
// late.
class Shop : public Component, public CurrencyShop {
public:
    void Show(CurrencyType, const L10NString& heading, std::function<void()> whenDone) override {
        title = heading.ToString();
        onComplete = std::move(whenDone);
    }
    std::string title;
    std::function<void()> onComplete;
};

// The shop reports every purchase, and once more when it is left.
TEST_F(MatchResult, MoreMovesArePaidOnce) {
    Shop& shop = game.root.AddChild("Shop").Add<Shop>();
    // The shop has to be among the objects of the screens before the dialog looks for one.
    game.screens.objects.emplace_back().sceneObject = &shop.Owner();
    auto& dialog = Make<NoMoreMovesDialog>("screens/match/result/NoMoreMoves");
    WalletManager& wallet = *KoruPlayerSettings::instance()->walletManager;
    const auto ask = [&](int cost) {
        dialog.Show(
            {5, {cost, CurrencyType::coins}, {[&](bool playsOn) { story += playsOn ? "on " : "up "; }}});
    };

    wallet.SetCurrency(CurrencyType::coins, 0);
    ask(0);
    EXPECT_EQ(dialog.buttonLabel->Text(), "Play On! (Free)");
    EXPECT_TRUE(dialog.arrowContainer->Owner().IsActive());
    dialog.Callback_OnPlayOn();
    EXPECT_EQ(story, "on ");
    // A free offer is granted with an empty wallet and does not open the shop, so no callback was
    // handed over.
    EXPECT_FALSE(shop.onComplete);

    ask(25);
    EXPECT_EQ(dialog.buttonLabel->Text(), "Play On 25 (coins)");
    EXPECT_EQ(dialog.numMovesToBuyLabel->Text(), "+5 MOVES");
    EXPECT_FALSE(dialog.arrowContainer->Owner().IsActive());
    dialog.Callback_OnPlayOn();
    EXPECT_EQ(shop.title, "More moves costs 25 (coins)");
    // The wallet is still empty. The dialog has to go by what is in it and not by the report
    // alone, so the offer stays open.
    shop.onComplete(); // left without buying
    EXPECT_TRUE(dialog.Owner().IsActive());
    EXPECT_EQ(story, "on ");

    dialog.Callback_OnPlayOn();
    wallet.SetCurrency(CurrencyType::coins, 100);
    shop.onComplete();
    // The first report pays 25 of the 100 coins and closes the offer. The second one finds it
    // settled and must neither pay nor answer again.
    shop.onComplete();
    EXPECT_EQ(story, "on on ");
    EXPECT_EQ(wallet.CurrencyCount(CurrencyType::coins), 75);
    EXPECT_FALSE(dialog.Owner().IsActive());

    ask(25);
    // This callback belongs to the settled offer. The 75 coins would be enough for the new one,
    // but a late report must not accept it for the player.
    shop.onComplete(); // of the offer before
    dialog.Callback_OnClose();
    // Closing has already answered "up ", so a press that comes afterwards changes neither the
    // story nor the wallet.
    dialog.Callback_OnPlayOn();
    EXPECT_EQ(story, "on on up ");
    EXPECT_EQ(wallet.CurrencyCount(CurrencyType::coins), 75);
}

} // namespace
