// The boards of a match, with short and long names, small and large numbers.

#include "cues/PoolCueConfig.h"
#include "cues/PoolCueProperties.h"
#include "display/boards/PlayerBallsBreakDisplay.h"
#include "display/boards/PoolScoreBoard.h"
#include "display/boards/PoolVSScoreBoard.h"
#include "display/boards/SimplifiedScoreDisplay.h"
#include "display/boards/SnookerScoreBoard.h"
#include "display/intro/OpponentDetailsScreen.h"
#include "engine/core/Scene.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "multiplayer/MultiplayerProfileData.h"
#include "pictures/MatchMoment.h"
#include "pictures/Pictures.h"
#include "play/PlayerBreak.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/display/PoolScoreBoard.h"
#include "play/display/PoolVSScoreBoard.h"
#include "table/PoolBall.h"

namespace {

using enum PoolBallType;

// A player whose long name and large numbers test how much room a board has. What is not
// overridden here stays as the base class has it.
class Rich : public MultiplayerProfileData {
public:
    int64_t totalCoinsOwned() const override { return 9999999; }
    std::string playerName() const override { return "Alexandra Konstantinopoulou"; }
    std::string avatarSpriteName() const override { return "portrait-mara"; }
    double rankLevel() const override { return 28.6; }
};

// The opposite of Rich: a name of two letters, with coins and rank left to the base class.
class New : public MultiplayerProfileData {
public:
    std::string playerName() const override { return "Bo"; }
    std::string avatarSpriteName() const override { return "portrait-theo"; }
};

// Fills one board for both seats. The player is the seat whose turn it is, and the same number
// chooses the type of balls: seat 0 gets a bar at 0.7, seat 1 one that is nearly empty at 0.12.
void ShowPool(PoolScoreBoard& board, const std::string& name1, const std::string& name2, int player,
              const std::string& seconds) {
    board.Init(name1, name2, 0, 0, std::make_shared<Rich>(), {});
    board.Set8BallPottedBallsDisplayActive(true);
    PoolBalls left;
    for (const PoolBallType type : {PoolBall1, PoolBall3, PoolBall4, PoolBall8, PoolBall9, PoolBall10}) {
        // The balls are made in the board's scene, not in this function, so they are still there
        // once it returns. They need no table, only a type.
        left.push_back(&board.GetScene().Make("Ball").Add<PoolBall>());
        left.back()->myType = type;
    }
    board.UpdatePottedBallsDisplay(left, *left.back(), nullptr);
    board.SetBallsType(player);
    board.SetAvatar(0, {});
    board.SetAvatar(1, {});
    board.SetActivePlayer(player);
    board.SetFill(player, player == 0 ? 0.7f : 0.12f, seconds);
}

// Puts a score of three digits beside one of two, and gives the second player a portrait by name.
void ShowSnooker(SnookerScoreBoard& board) {
    board.Init("Maximiliana", "Oskar", 0, 0, {}, {}, false);
    board.SetAvatar(1, {"", "portrait-oskar"});
    board.SetActivePlayer(0);
    board.SetFill(0, 0.8f, "31");
    board.SetScore(0, 147);
    board.SetScore(1, 13);
    // Two reds, each followed by a black, make 16 by the values of snooker. The visit is set apart
    // from the score of 147 above; nothing here adds one to the other.
    PlayerBreak visit;
    visit.turns.resize(1);
    visit.turns[0].pottedBallType = {RedBall, BlackBall, RedBall, BlackBall};
    board.SetPlayerBreak(0, visit);
    // Pairs of a ball's type and how many of it are needed. They go to the second display, that of
    // player 1, so the board must have at least two.
    NeededBalls::BallSettings needed{{RedBall, 6}, {BlackBall, 5}, {YellowBall, 1}, {GreenBall, 1}};
    board.GetBelow<SimplifiedScoreDisplay>()->displays[1].ballContainer->Show(needed);
}

// Sets the last cue of the list against the first, so the list must not be empty. The rich and the
// new profile stand side by side, to show the widest difference on one board.
void ShowVersus(PoolVSScoreBoard& board) {
    board.Show(2);
    const std::vector<PoolCueDefinition>& cues = PoolCueConfig::instance()->cueDefinitions;
    const PoolCueProperties strong(&cues.back(), 11, false), plain(&cues.front(), 0, false);
    board.SetPlayer(0, "", &strong);
    board.SetPlayer(1, "", &plain);
    board.SetPlayerProfile(0, std::make_shared<Rich>(), true, "", false, true);
    board.SetPlayerProfile(1, std::make_shared<New>(), true, "", false, true);
    board.SetActivePlayer(0);
    board.SetTimeRemaining(0, 22, 23, 0.6f, true);
    board.ReceiveMultiplayerMessage("Nice shot!");
}

// The versus board in a match, with the run of the player at the table.
void ShowVersusMatch(PoolMatch& match) {
    PoolMatchUI& ui = *match.ui;
    // The match has its usual board up, which makes way for the versus board.
    ui.poolScoreBoard->SetActive(false);
    ui.poolVSScoreBoard->Show(2);
    ui.poolVSScoreBoard->SetPlayer(0, "Alex", match.GetPlayer(0)->GetUsedCueProperties());
    ui.poolVSScoreBoard->SetPlayer(1, "Mara", match.GetPlayer(1)->GetUsedCueProperties());
    for (const int seat : {0, 1})
        ui.poolVSScoreBoard->SetPlayerProfile(seat, {}, false, "", false, false);
    ui.poolVSScoreBoard->SetActivePlayer(0);
    ui.poolVSScoreBoard->SetTimeRemaining(0, 22, 23, 0.6f, true);

    // Seat 0 is given the stripes before the shots are added: 9 and 12 are both striped balls, so
    // they belong to his run.
    match.gameType->currentHit->playerIndexThatHasStripes = 0;
    for (const PoolBallType type : {PoolBall9, PoolBall12}) {
        // One shot for each ball, as if he had potted them one after the other.
        auto shot = std::make_shared<GameScore::PlayerShot>();
        shot->potted.push_back({type, {}});
        match.gameType->gameScore.AddShot(std::move(shot));
    }
    auto& run =
        *Copy(*SceneTemplates::Find("screens/match/boards/BallsBreak")).Get<PlayerBallsBreakDisplay>();
    match.GetScene().Find<PoolVSScoreBoard>()->SetPlayerBallDisplayToPlayer(run, 0);
    run.SetActive(true);
    // Comes last, because it takes the run from the game type, which must hold the stripes and
    // both shots by then.
    run.SetFromEightBall(*match.gameType, 0);
}

// Adds the totals of a long career to Rich, whose long name and coins it keeps, so that a profile
// is as full as it can get here.
class Known : public Rich {
public:
    bool isLocalPlayer() const override { return true; } // of whom all is known
    int64_t totalCoinsWon() const override { return 88888888; }
    int64_t totalPrizeRoom() const override { return 7777777; }
    int totalPlaysRoom() const override { return 1234; }
    int numPlayedGames() const override { return 23456; }
};

// The profile opens from within a running match, which is why it goes through ShowMatch.
const RegisteredPicture player("match-player", [](Scene&) {
    ShowMatch(0, [](PoolMatch&) { OpponentDetailsScreen::Show(std::make_shared<Known>()); });
});
const RegisteredPicture versus("match-versus", [](Scene&) { ShowMatch(0, ShowVersusMatch); });
const RegisteredPicture boards("match-boards", [](Scene& scene) {
    // Brings in the template with the boards, so it has to come before the searches below. The
    // template must hold at least two pool boards, one snooker board and one versus board.
    ShowPicture("pictures/Boards");
    const auto pool = scene.FindAll<PoolScoreBoard>();
    ShowPool(*pool[0], "Alex", "Mara", 0, "22");
    // The second board takes the long names and a clock with little left, the first one the short
    // names and plenty of time.
    ShowPool(*pool[1], "Alexandra Konstantinopoulou", "Maximiliana-Josephine", 1, "4");
    pool[0]->SetCenterLabel("1  :  0");
    pool[1]->SetCenterLabel("25000 (coins)");
    ShowSnooker(*scene.Find<SnookerScoreBoard>());
    ShowVersus(*scene.Find<PoolVSScoreBoard>());
});

} // namespace
