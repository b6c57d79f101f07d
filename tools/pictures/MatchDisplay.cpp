// The display of a match at moments that a running one takes long to reach.

#include "play/MatchDisplay.h"
#include "cues/PoolCueConfig.h"
#include "cues/PoolCueProperties.h"
#include "display/OlderMenus.h"
#include "display/intro/OpponentAnimation.h"
#include "display/pause/PauseMenuSimple.h"
#include "display/replay/ReplayScreen.h"
#include "engine/core/Routines.h"
#include "engine/core/Scene.h"
#include "match/recording/RecMatch.h"
#include "multiplayer/MultiplayerProfileData.h"
#include "multiplayer/RoomInfo.h"
#include "multiplayer/TurnMessages.h"
#include "people/LeaderboardRankProgressBar.h"
#include "pictures/MatchMoment.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "play/ActionManager.h"
#include "play/GameDoneParams.h"
#include "play/PlayerBreak.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/display/DisconnectContainer.h"
#include "rules/snooker/SnookerGameType.h"
#include "screens/menus/OlderGames.h"
#include "social/LeaderboardPositionInfoManager.h"
#include "social/LeaderboardsAdapter.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"
#include "ui/navigation/NavigationManager.h"

#include <array>

namespace {

// Works on the running match's own pool board. The long first name beside the short "Bo" tries the
// board's width at both ends.
void ShowGroups(PoolMatch& match) {
    auto& board = *match.ui->poolScoreBoard;
    board.Init("Alexandra Konstantinopoulou", "Bo", 0, 0, {}, {});
    board.SetCenterLabel("1  :  0");
    board.SetSeriesLabel("first to 3");
    PoolBalls left = match.balls;
    // The numbers are places in the list of balls. They are reported one at a time, each time with
    // the list as it stands, because nothing here takes the potted ones out of it.
    for (const size_t potted : {2, 5, 11, 12, 13}) {
        const Ref<PoolBall> ball = left[potted];
        board.UpdatePottedBallsDisplay(left, *ball, nullptr);
    }
    board.SetBallsType(0);
    match.ui->moments->Tell(match, {.kind = MatchDisplay::Moment::Kind::Foul,
                                    .seat = 0,
                                    .what = "Potted cue ball!",
                                    .isBallInHand = true});
    match.ui->snookeredLabel->Show("Ball In Hand");
}

void ShowBreak(PoolMatch& match) {
    // Reads the snooker board, so the picture starts game 2.
    auto& board = *match.ui->snookerScoreBoard;
    board.Init("Alexandra Konstantinopoulou", "Bo", 0, 0, {}, {}, false);
    // The scores are set by hand and do not follow from the visit below. By snooker's values its
    // six pots make 1 + 7 + 1 + 5 + 1 + 6 = 21, not 147.
    board.SetScore(0, 147);
    board.SetScore(1, 8);
    board.SetCenterLabel("1  :  0");
    board.SetSeriesLabel("first to 2");
    PlayerBreak visit;
    using enum PoolBallType;
    // The new visit gets its one turn before turns[0] is written, and that turn holds the whole
    // run of pots in order.
    visit.turns.resize(1);
    visit.turns[0].pottedBallType = {RedBall, BlackBall, RedBall, BlueBall, RedBall, PinkBall};
    board.SetPlayerBreak(0, visit);
}

// Fills both boards without asking which one is in use. So the same function serves a picture of
// game 1 and one of game 2, and ShowNeeds as well.
void ShowSeries(PoolMatch& match) {
    const auto show = [](MatchDisplay::ScoreBoard& board) {
        board.SetCenterLabel("1  :  0");
        board.SetSeriesLabel("first to 3");
    };
    show(*match.ui->poolScoreBoard);
    show(*match.ui->snookerScoreBoard);
}

// Near the end of a frame: the one at the table needs every kind of ball.
void ShowNeeds(PoolMatch& match) {
    ShowSeries(match);
    // The cast is to a reference and throws std::bad_cast if the match is not snooker. This moment
    // therefore belongs to game 2 only.
    auto& frame = dynamic_cast<SnookerGameType&>(*match.gameType);
    // The first two reds stay and the rest leave: from fifteen, thirteen go. The type is tested
    // before the count goes up, so balls of other colours do not use up the two places.
    for (size_t i = 0, reds = 0; i < match.balls.size(); i++)
        if (match.balls[i]->myType == PoolBallType::RedBall && ++reds > 2)
            match.balls[i]->MoveOutOfGame(match, false);
    // The scores are 30 apart. Two reds with blacks and then the six colours bring 2 x 8 + 27 =
    // 43, which is enough, while the colours' 27 alone are not. The frame takes the scores first,
    // because the display below reads them from it.
    frame.SyncWithRemote({.player1Score = 22, .player2Score = 52});
    match.ui->simplifiedScoreDisplay->SetScores(frame);
}

// Throws std::bad_cast if the interface holds another kind of pause menu. The pictures of the
// older and of the present menus both come through here.
void ShowPause(PoolMatch& match) { dynamic_cast<PauseMenuSimple&>(*match.ui->pauseMenuSimple).Show(); }

void ShowPlayGoesOn(PoolMatch& match) {
    // Only the type in the running game's parameters changes; no second player joins. It is set
    // before the menu opens, so that whatever the menu asks on opening finds a multiplayer match.
    match.starter->gameParams->matchType = PoolGameParams::MatchType::Multiplayer;
    ShowPause(match);
}

void ShowResult(PoolMatch& match) {
    GameDoneParams result;
    // The winner counts from 0, so 1 is the second name. The points, 29 to 113, and the games won,
    // 1 to 2, are chosen to agree with that.
    result.winnerIndex = 1;
    result.name1 = "Alexandra Konstantinopoulou";
    result.name2 = "Friend";
    result.score1 = 29, result.score2 = 113;
    result.wins1 = 1, result.wins2 = 2;
    // Both are set but do nothing, so a press on either button leaves the picture as it is.
    result.onRematch = result.onReplay = [] {};
    match.ui->gameDoneScreen->ShowAnim(result);
}

// Files one place on the leaderboard under a player's id. The manager must exist already, as
// ShowPrize sees to by making a new one first.
void Rank(const char* pid, int place) {
    const auto position = std::make_shared<LeaderboardPositionInfoManager::PlayerPosition>();
    position->playerId = pid;
    position->leadPositions.AddNew().leaderboardIndex = place;
    (*LeaderboardPositionInfoManager::instance)->AddPlayerPositionFromExternalSource(position);
}

// In a room, with all that a match can bring.
void ShowPrize(PoolMatch& match, bool counts) {
    *LeaderboardPositionInfoManager::instance = std::make_shared<LeaderboardPositionInfoManager>();
    match.starter->gameParams->matchType = PoolGameParams::MatchType::Multiplayer;
    // These ids tie the match to the places filed below. They have to be the same strings that
    // Rank is given, or the lookup by id would find nothing.
    match.starter->gameParams->multiplayerParams.player1Pid = "winner";
    match.starter->gameParams->multiplayerParams.player2Pid = "loser";
    Rank("winner", 1234);
    Rank("loser", 11);
    GameDoneParams result;
    result.winnerIndex = 0;
    result.name1 = "Wolfeschlegelsteinhausenberger";
    result.name2 = "Bo";
    result.elo1 = "1520", result.elo2 = "1480";
    result.winnings = 9999999;
    result.isBoxWon = true;
    result.game = "Eight-ball";
    result.reason = "Wolfeschlegelsteinhausenberger potted the eight";
    result.bonusWinnings = 30;
    // The one field that differs between the two prize pictures; the uncounted one also leaves out
    // the rise in rank further down.
    result.isOutOfLeaderboards = !counts;
    result.player1Profile = result.player2Profile = std::make_shared<MultiplayerProfileData>();
    result.roomInfo = std::make_shared<RoomInfo>();
    // Both sides share one copy of the properties of the cue in use, so a change to one would show
    // in the other.
    result.cue1Properties = result.cue2Properties =
        std::make_shared<PoolCueProperties>(PoolCueConfig::instance()->GetUsedCueProperties());
    result.roomInfo->fee = 2500;
    result.roomInfo->mt = 500, result.roomInfo->wt = 20, result.roomInfo->lt = -10;
    // Passes on the parameters with the type and the two ids written above.
    result.gameParams = match.starter->gameParams;
    result.onRematch = [] {};
    match.ui->gameDoneScreen->ShowAnim(result);
    if (!counts) return;
    // The winner rises from 1234 to 21 only after the result is on show, so the screen opens with
    // the old place and the new one arrives later.
    Rank("winner", 21);

    // Up from the middle of the last stage but one.
    const auto boards = [](int place) {
        ProtoModels::CombinationLeads leads;
        auto& board = leads.segmentedLeaderboards.AddNew();
        // Three ranges of ten places each: 0 to 9, 10 to 19 and 20 to 29.
        board.totalInLead = 30;
        for (int i = 0; i < 3; i++) {
            auto& range = board.rankRange.AddNew();
            range.name = std::array{"Gold", "Silver", "Bronze"}[static_cast<size_t>(i)];
            // Only the two ends of a range get a player. For Silver these are place 10 with a
            // score of 990 and place 19 with 981, so scores fall as places grow.
            for (const int end : {i * 10, i * 10 + 9}) {
                auto& player = range.players.AddNew();
                player.leaderboardIndex = end;
                player.score = std::to_string(1000 - end);
            }
        }
        // The player's own ranking stands apart from the ranges and carries the place that was
        // asked for.
        board.player = std::make_shared<LeaderboardsAdapter::Ranking>();
        board.player->playerId = "1";
        board.player->leaderboardIndex = place;
        return std::make_shared<LeaderboardsAdapter>(leads);
    };
    auto& way = *match.GetScene().Find<LeaderboardRankProgressBar>();
    // The bar first shows where the player was and then runs to where he is now. Place 24 lies in
    // Bronze and 13 in Silver, so the way passes a border between ranges. Each call of boards
    // builds its own leads, and the two states share no player.
    way.Show(boards(24));
    way.runProgressBar(boards(13));
}

void ShowLastWord(PoolMatch& match) {
    GameDoneParams result;
    result.winnerIndex = 0;
    result.name1 = "Alex";
    result.name2 = "Tarik";
    result.opponentAvatar = "portrait-tarik";
    // Seat 0 has won, so this is said by the one who lost, whose portrait goes with it.
    result.opponentSays = "I've discovered something. It's you.";
    result.winnings = 1000;
    match.ui->gameDoneScreen->ShowAnim(result);
}

// A recorded break, shown again, with the list of a whole frame.
void ShowReplay(PoolMatch& match) {
    // Nothing is played for this record. The recorder's own steps are called in the order a match
    // would call them: match start, then turn start and hit for every shot.
    auto recorded = std::make_shared<KoruMatchRec::RecMatch>();
    recorded->OnMatchStart(match);
    for (int shot = 0; shot < 12; shot++) {
        // Three shots make a visit: 0 to 2 belong to player 0, 3 to 5 to player 1, 6 to 8 to
        // player 0 again, and 9 to 11 to player 1.
        match.gameType->SetActivePlayerTag(shot / 3 % 2);
        recorded->OnPlayerStartTurn(*match.GetPlayer(0), match, {});
        recorded->OnPlayerHitBall(match, {.cueBallPosition = match.cueBall->body().currentTransform.position,
                                          .newVelocity = {8, 0, 0.1f},
                                          .angle = 270});
        // The turn that was just opened, held by reference so that what is written here lands in
        // the record.
        KoruMatchRec::RecPlayerTurn& turn = *recorded->GetLastTurn();
        turn.endTurnReason = static_cast<int32_t>(TurnFinishReason::ShotComplete);
        // A visit pots none, one and two balls in turn, so the four visits list twelve pots in
        // all.
        turn.ballCount = shot % 3;
        for (int pot = 0; pot < turn.ballCount; pot++)
            turn.potBallTypes.Add(static_cast<int32_t>(PoolBallType::PoolBall1) + shot);
    }
    auto& ranking = recorded->record->playerRanking;
    // Assigned through the reference above, which makes it part of the record.
    ranking = std::make_shared<ProtoModels::Lead::Leaderboard::Ranking>();
    ranking->name = "Marguerite";
    ranking->playerId = "somebody";
    ranking->score = "1250";
    ranking->score2 = "95.5";
    // Only the last of the twelve shots bears a name.
    recorded->GetLastTurn()->shotDifficulty = "Trickshot: Bank Shot";
    // Comes last, since the replay starts from the record as it has been filled up to here.
    match.starter->StartGame(KoruMatchRec::RecMatch::ReplayParams(recorded));
}

// The break, shown once more from above. It comes after some twelve seconds.
Routine BreakAndShowAgain(PoolMatch& match) {
    // Taken before the hit, while the cue ball still lies in its place. The push is almost
    // straight along x, with a little z to spoil the symmetry.
    const HitBallParams hit{.cueBallPosition = match.cueBall->body().currentTransform.position,
                            .newVelocity = {8, 0, 0.1f},
                            .angle = 270};
    match.PlayerHit(*match.GetPlayer(0), hit);
    // Waits frame by frame until the score has a shot on record. Before that, lastShot() below
    // would have none to give.
    while (match.gameType->gameScore.playerShots.empty())
        co_await NextFrame{};
    // The turn is stopped before the same hit is replayed, so that play and replay do not run
    // together.
    match.StopTurn();
    match.ReplayLastShot(*match.gameType->Get<ActionManager>(), match.gameType->gameScore.lastShot()->hitInfo,
                         {});
}

void ShowAgain(PoolMatch& match) {
    // Replaces the 4 seconds that ShowMatch has set. This runs about 2.3 seconds into the picture,
    // and the time may still be changed then.
    secondsToMoment = 14;
    // The handle ends with this function, so nothing here can stop the routine later on.
    RoutineHandle handle;
    Routines::Current().Start(handle, BreakAndShowAgain(match), nullptr);
}

// A long run, and a ball that came by way of a cushion.
void ShowRun(PoolMatch& match) {
    const TablePocket& corner = match.starter->selectedTableConfig->table->pockets[1];
    // Place and camera come first, then the label that is to stand there.
    match.ui->overPocketDisplay->Show(corner.definition->GetTransform().Position(),
                                      match.ui->perspectiveCamera.Get());
    match.ui->overPocketDisplay->ShowLabel("Bank!");
    match.ui->centreMessage->Show("[FFFF00]x4[-]", "[FFFF00]Nicely settled in.[-]", 60);
}

// By the official rules, as rooms play it.
void ShowOfficialSnooker(PoolMatch& match) {
    // These are the parameters of the game already running. They are changed in place and handed
    // back to the starter, which begins a new game with them.
    const auto params = match.starter->gameParams;
    // Snooker has a switch of its own beside the general one, and both are turned on; the pyramid
    // below sets only the general one.
    params->useSerializedStateGameType = params->useSnookerSerializedStateGameType = true;
    params->rulesName = RulesName::SnookerOfficialRules;
    match.starter->StartGame(params);
}

// Every ball is worth a point.
void ShowPyramid(PoolMatch& match) {
    const auto params = match.starter->gameParams;
    params->useSerializedStateGameType = true;
    params->rulesName = RulesName::FreePyramidRules;
    // No pocket has to be called, so the picture is not covered by a choice of pockets.
    params->pocketNominationType = PoolGameParams::PocketNominationType::NoNomination;
    match.starter->StartGame(params);
}

// From the seats of earlier versions.
const RegisteredPicture standing("seat-extended", [](Scene&) {
    ShowMatch(0, [](PoolMatch& match) {
        match.starter->Owner().Add<OlderGames>().SnookerMode3();
        // About 1.7 seconds remain from here to the picture, 4 less the 2.3 already gone. The
        // animation is cut short so that it does not fill them.
        NavigationManager::instance()->GetObject<OpponentAnimation>()->SkipAnimatons();
    });
});
const RegisteredPicture classic("seat-classic", [](Scene&) {
    ShowMatch(0,
              [](PoolMatch& match) { match.starter->Owner().Add<OlderGames>().Test_PlaySnookerNewTable(); });
});
void ShowFromAllSides(PoolMatch& match) {
    // Held before the replay starts another game, so the replay screen can still be reached
    // whatever becomes of match.ui.
    const Ref<PoolMatchUI> ui = match.ui;
    ShowReplay(match);
    dynamic_cast<ReplayScreen&>(*ui->replayScreen).ShowDetails();
}

// Registered when the program starts, but built only when asked for by name. The number is the
// game's place on the start screen; moments that need snooker's board or rules ask for 2.
const RegisteredPicture around("match-replay-around", [](Scene&) { ShowMatch(0, ShowFromAllSides); });
const RegisteredPicture again("match-again", [](Scene&) { ShowMatch(0, ShowAgain); });
const RegisteredPicture run("match-run", [](Scene&) { ShowMatch(0, ShowRun); });
const RegisteredPicture official("match-official", [](Scene&) { ShowMatch(2, ShowOfficialSnooker); });
const RegisteredPicture pyramid("match-pyramid", [](Scene&) { ShowMatch(0, ShowPyramid); });
const RegisteredPicture replay("match-replay", [](Scene&) { ShowMatch(0, ShowReplay); });
const RegisteredPicture groups("match-foul", [](Scene&) { ShowMatch(0, ShowGroups); });
const RegisteredPicture visit("match-break", [](Scene&) { ShowMatch(2, ShowBreak); });
const RegisteredPicture series("match-series", [](Scene&) { ShowMatch(1, ShowSeries); });
const RegisteredPicture snookerSeries("match-series-snooker", [](Scene&) { ShowMatch(2, ShowSeries); });
const RegisteredPicture needs("match-needs", [](Scene&) { ShowMatch(2, ShowNeeds); });
// The older menus are chosen before ShowMatch loads the scene, so that the choice already stands
// when the match is made.
const RegisteredPicture olderPause("match-pause-older", [](Scene&) {
    *OlderMenus::areChosen = true;
    ShowMatch(0, ShowPause);
});
const RegisteredPicture pause("match-pause", [](Scene&) { ShowMatch(0, ShowPause); });
const RegisteredPicture playGoesOn("match-pause-person", [](Scene&) { ShowMatch(0, ShowPlayGoesOn); });
const RegisteredPicture away("match-away", [](Scene&) {
    ShowMatch(0, [](PoolMatch& match) {
        // Opens with 30 and then moves at once to 12, which shows a wait already partly gone.
        match.ui->disconnectContainer->ShowForRemoteDisconnected(30);
        match.ui->disconnectContainer->SetTimeRemaining(12);
    });
});
const RegisteredPicture above("match-above", [](Scene&) {
    // Calls what the interface itself calls for a change of camera, so the view from above comes
    // about as in play.
    ShowMatch(0, [](PoolMatch& match) { match.ui->onChangeCamera(); });
});
const RegisteredPicture remark("match-remark", [](Scene&) {
    ShowMatch(0, [](PoolMatch& match) {
        match.ui->commentator->ShowForAWhile(60, "I could have poured a tea meanwhile.");
    });
});
// ShowMatch takes a plain function pointer, so the lambda may capture nothing. That is why the
// flag is written out in each of the two.
const RegisteredPicture prize("match-prize",
                              [](Scene&) { ShowMatch(0, [](PoolMatch& match) { ShowPrize(match, true); }); });
const RegisteredPicture secondPrize("match-prize-uncounted", [](Scene&) {
    ShowMatch(0, [](PoolMatch& match) { ShowPrize(match, false); });
});
const RegisteredPicture won("match-won", [](Scene&) {
    // Lets the match end by its own path, where ShowResult and ShowLastWord fill in the result by
    // hand.
    ShowMatch(0, [](PoolMatch& match) { match.OnContinueFromPoint(ContinueFromPointOption::Win); });
});
const RegisteredPicture lastWord("match-last-word", [](Scene&) { ShowMatch(0, ShowLastWord); });
const RegisteredPicture result("match-result", [](Scene&) { ShowMatch(0, ShowResult); });

} // namespace
