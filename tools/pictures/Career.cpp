// The career in the middle of its first group.

#include "boxes/LootBoxesBackend.h"
#include "career/CareerLeaderboard.h"
#include "career/CityDefinition.h"
#include "career/PlayerCareerStages.h"
#include "career/SideQuestDB.h"
#include "career/SinglePlayerStagesDefinition.h"
#include "career/StageParams.h"
#include "career/TrainingChallenges.h"
#include "cues/PoolCueConfig.h"
#include "display/PoolGameScreen.h"
#include "engine/data/SceneTemplate.h"
#include "foundation/switches/KoruAB.h"
#include "pictures/MatchMoment.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/display/InGameAchievementsMenu.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/career/BossScreen.h"
#include "screens/career/CareerPathDisplay.h"
#include "screens/career/CareerTools.h"
#include "screens/career/CrewScreen.h"
#include "screens/career/LevelDialog.h"
#include "screens/career/MoreScreen.h"
#include "screens/career/OpponentPanels.h"
#include "screens/career/PlayGameScreen.h"
#include "screens/career/PoolPlayerCareerLayer.h"
#include "screens/career/PoolWinScreenAnim.h"
#include "screens/career/PracticePlayerLayer.h"
#include "screens/career/SideQuestScreens.h"
#include "screens/career/TrainingDetailsScreen.h"
#include "screens/career/VariantCareerMainScreen.h"
#include "screens/social/PassedFriends.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/UITabButton.h"
#include "ui/tools/UITools.h"

#include <algorithm>

namespace {

// Four stages passed, the fifth once played.
void PlayOnForAWhile() {
    // Writes through the career's own store, so the screens opened afterwards find these stages as
    // if they had been played. Pictures call it before they open the career.
    PlayerCareer& career = *PlayerCareer::instance();
    // One entry for each stage from the first on, so at least five stages must exist.
    constexpr int stars[] = {3, 3, 2, 3, 2};
    const auto& stages = PlayerCareerStages::instance()->stages;
    for (size_t i = 0; i < std::size(stars); i++) {
        career.scoreDAO.Change(career.GetStageScore(stages[i]->stageId), [&](auto& score) {
            score.stars = stars[i];
            score.boxesWon = 1;
            // One less than the best possible score, so that even a stage with three stars can
            // still be improved.
            score.points = stages[i]->GetChallenge()->maxScore().score - 1;
            score.secondsPlayed = 84;
        });
    }
    // Counted from 0: this is the fifth stage, the last one given a score above. Other pictures
    // use stages[4] for the same one.
    career.SetMaxStageReached(4);
}

// The scene Main is loaded first and the progress made next, so that the map already opens with
// it.
const RegisteredPicture map("career", [](Scene&) {
    Scenes::Load("Main");
    PlayOnForAWhile();
    PoolPlayerCareerLayer::GoToCareer();
});
// Without any progress made here: the career as a new player finds it.
const RegisteredPicture begin("career-begin", [](Scene&) {
    Scenes::Load("Main");
    PoolPlayerCareerLayer::GoToCareer();
});
// Deep in the land: so many stages are passed.
void ShowFarAlong(int stages) {
    // The number must not be greater than that of the stages. With 11, stages 0 to 10 get 2, 3, 2
    // and so on, ending with 2 stars, and the furthest one reached is 11, which has no score yet.
    // PlayOnForAWhile differs in this: there the furthest stage has been played.
    Scenes::Load("Main");
    PlayerCareer& career = *PlayerCareer::instance();
    for (int i = 0; i < stages; i++)
        career.scoreDAO.Change(
            career.GetStageScore(PlayerCareerStages::instance()->stages[static_cast<size_t>(i)]->stageId),
            [=](auto& score) { score.stars = 2 + i % 2, score.boxesWon = 1; });
    career.SetMaxStageReached(stages);
    PoolPlayerCareerLayer::GoToCareer();
}
const RegisteredPicture second("career-second", [](Scene&) { ShowFarAlong(11); });
const RegisteredPicture third("career-third", [](Scene&) { ShowFarAlong(19); });
const RegisteredPicture fourth("career-fourth", [](Scene&) { ShowFarAlong(27); });
const RegisteredPicture last("career-last", [](Scene&) { ShowFarAlong(38); });
const RegisteredPicture flat("career-flat", [](Scene&) {
    Scenes::Load("Main");
    PlayOnForAWhile();
    // Set before the career opens, so that the map comes up flat at once.
    PlayerCareer::instance()->progressDAO.Change([](auto& progress) { progress.isMapFlat = true; });
    PoolPlayerCareerLayer::GoToCareer();
});
const RegisteredPicture more("career-more", [](Scene&) {
    Scenes::Load("Main");
    PlayOnForAWhile();
    MoreScreen::Open();
});

using Open = void (*)();
// Opens any screen over the same progress. Open is a plain function pointer, so a lambda given
// here must capture nothing. Pictures that need more change the career before they call this,
// which works because PlayerCareer can be reached before Main is loaded.
void ShowFromCareer(Open open) {
    Scenes::Load("Main");
    PlayOnForAWhile();
    open();
}
const RegisteredPicture bosses("bosses", [](Scene&) {
    PlayerCareer::instance()->progressDAO.Change(
        [](auto& progress) { progress.citiesTold = 1; }); // its story
    ShowFromCareer(&BossScreen::Open);
});
// After a loss: one of those ahead can be gone back to.
const RegisteredPicture bossesAgain("bosses-again", [](Scene&) {
    // With the first city's story counted as told, the screen can go on to its players.
    PlayerCareer::instance()->progressDAO.Change([](auto& progress) { progress.citiesTold = 1; });
    const BossDefinition& first = BossCities::instance()->currentCity()->players.front();
    // A win from before is remembered, but no run is set with SetWonInARow as bosses-last does.
    // Together that is how things stand after a loss.
    KoruPlayerSettings::instance()->model.Change(first.model(), [](auto& beaten) { beaten.timesWon = 1; });
    KoruPlayerSettings::instance()->walletManager->AddCurrency(CurrencyType::korudollars, 12);
    ShowFromCareer(&BossScreen::Open);
});
// His crew is beaten: he has his own story.
const RegisteredPicture lastBoss("bosses-last", [](Scene&) {
    // Gives this picture 5 seconds before it is drawn. The tool reads the value after this
    // function has run, and --after overrides it.
    secondsToMoment = 5;
    PlayerCareer::instance()->progressDAO.Change([](auto& progress) { progress.citiesTold = 1; });
    // Four wins in a row leave only the last player of the city.
    BossCities::instance()->currentCity()->SetWonInARow(4);
    ShowFromCareer(&BossScreen::Open);
});
const RegisteredPicture crew("crew", [](Scene&) { ShowFromCareer(&CrewScreen::Open); });
const RegisteredPicture practice("practice", [](Scene&) {
    Scenes::Load("Main");
    // The seventh of the optional stages, so the list must have at least that many.
    PracticePlayerLayer::Show(PlayerCareerStages::instance()->optionalStages[6]);
});
// With the harder ways to play; the first of them is open.
const RegisteredPicture elite("career-elite", [](Scene&) {
    Scenes::Load("Main");
    KoruOptimize::ExperimentsDefinition switches;
    // The switch goes in among the default properties and is given to KoruAB before the career
    // opens, so that the map is built with it on.
    switches.defaultProperties.properties.push_back({.name = "elite_enabled", .boolVal = true});
    KoruAB::instance()->optimize.Init(switches);
    PlayOnForAWhile();
    const auto& stages = PlayerCareerStages::instance()->stages;
    PlayerCareer& career = *PlayerCareer::instance();
    // A sixth stage is passed on top of the five from PlayOnForAWhile, so the furthest one moves
    // on to 6.
    career.scoreDAO.Change(career.GetStageScore(stages[5]->stageId), [](auto& score) { score.stars = 3; });
    career.SetMaxStageReached(6);
    PoolPlayerCareerLayer::GoToCareer();
    // Presses the sixth stage as a player would. The layer has to be open by then, so this comes
    // after GoToCareer.
    NavigationManager::instance()->GetObject<PoolPlayerCareerLayer>()->OnStagePressed(stages[5]);
});
const RegisteredPicture cueBox("career-cue-box", [](Scene&) {
    Scenes::Load("Main");
    PlayOnForAWhile();
    // The box is placed before the career opens. A new player has a free space for it, which this
    // line relies on.
    LootBoxesBackend::instance()->FirstFreeSpace()->PlaceBoxInSpace(
        LootBoxType::Box1, LootBoxSubtype::GuaranteeNewCue, 0, false, false);
    PoolPlayerCareerLayer::GoToCareer();
});
// Three stages on which whoever stands above the player has just come past him.
const RegisteredPicture passed("career-passed", [](Scene&) {
    Scenes::Load("Main");
    PoolPlayerCareerLayer::GoToCareer();
    auto* screen = NavigationManager::instance()->GetObject<PassedMessagesLayer>();
    NavigationManager::instance()->PushModal(&screen->Owner());
    // The first, fifth and tenth stage, each with a message of its own taken from that stage's
    // leaderboard.
    for (const int stage : {0, 4, 9}) {
        const CareerLeaderboard now(*PlayerCareerStages::instance()->stages[static_cast<size_t>(stage)]);
        const auto& player = now.activePlayerEntry();
        // The position counts from 0: a player at 3 has entry 2 right above him. He must not be
        // first, as there would be no entry to take.
        const auto& above = now.playerEntries[static_cast<size_t>(player.leadPosition() - 1)];
        screen->items.NextElement<PassedMessageItem>()->Init(stage, above, player);
    }
    // Only now is there a first message to scroll to, so the start follows the loop.
    screen->Start(UITools::DoShowTop(screen->items.UsedObjects().front(), screen->scrollView));
});
const RegisteredPicture cups("cups", [](Scene&) {
    Scenes::Load("Main");
    TournamentCareerLayer::Open();
});

const RegisteredPicture shortFrames("short-frames", [](Scene&) {
    Scenes::Load("Main");
    PlayGameScreen::Open();
});
const RegisteredPicture tools("career-tools", [](Scene&) {
    Scenes::Load("Main");
    // The tools are a modal, so the screen that lies behind them is opened first.
    MoreScreen::Open();
    NavigationManager::OpenModal<CareerTools>();
});
const RegisteredPicture leaders("career-leaders", [](Scene&) {
    Scenes::Load("Main");
    PlayOnForAWhile();
    PlayerCareer::instance()->progressDAO.Change([](auto& progress) { progress.isMapFlat = true; });
    PoolPlayerCareerLayer::GoToCareer();
    auto* map = NavigationManager::instance()->GetObject<PoolPlayerCareerLayer>();
    // The tabs are looked for below the career layer, so it must be open. Tab 1 is the second one,
    // and it is chosen through its button.
    auto* tabs = map->Owner().GetBelow<UITabController>();
    tabs->SelectTab(tabs->tabs[1].button.Get());
});

// Stars that improve the cue they were won with.
void CollectWithStars(bool starsFlyOnMap = true) {
    // Puts both switches into a fresh definition and hands that to KoruAB. Callers do this before
    // they open the screen that depends on them. With false only the collecting is on, and no
    // stars fly on the map.
    KoruOptimize::ExperimentsDefinition switches;
    switches.defaultProperties.properties = {{.name = "collecting_with_stars", .boolVal = true},
                                             {.name = "star_anim_on_career", .boolVal = starsFlyOnMap}};
    KoruAB::instance()->optimize.Init(switches);
}
const RegisteredPicture byCue("career-stars", [](Scene&) {
    Scenes::Load("Main");
    CollectWithStars();
    PlayOnForAWhile();
    PoolPlayerCareerLayer::GoToCareer();
});
const RegisteredPicture otherCue("career-cues", [](Scene&) {
    Scenes::Load("Main");
    CollectWithStars();
    PlayOnForAWhile();
    // Five cards for each of two cues, so that the collection opened below has more than the cue
    // in use. Both names must be known to the config.
    for (const char* name : {"Fernway", "Tideline"})
        PoolCueConfig::instance()->GetCueForName(name)->AddCardsToCollection(5, false);
    PoolPlayerCareerLayer::GoToCareer();
    NavigationManager::instance()->GetObject<PoolPlayerCareerLayer>()->OnOpenCards();
});
const RegisteredPicture dialog("stage-dialog", [](Scene&) {
    Scenes::Load("Main");
    PlayOnForAWhile();
    PoolPlayerCareerLayer::GoToCareer();
    // The fifth stage, which PlayOnForAWhile left with 2 stars, so the dialog has a result to tell
    // of.
    LevelDialog::Show(PlayerCareerStages::instance()->stages[4]);
});
const RegisteredPicture quests("side-quests", [](Scene&) { ShowFromCareer(&SideQuestsListScreen::Open); });
const RegisteredPicture quest("side-quest", [](Scene&) {
    // Show needs the quest as an argument, so a lambda without captures wraps it to fit Open.
    ShowFromCareer([] {
        NavigationManager::instance()->GetObject<SideQuestScreen>()->Show(
            SideQuestDB::instance()->sideQuestsList.front());
    });
});
const RegisteredPicture levels("levels", [](Scene&) { ShowFromCareer(&VariantCareerMainScreen::Open); });
const RegisteredPicture cup("tournament", [](Scene&) { ShowFromCareer(&TournamentLayer::Open); });
const RegisteredPicture training("training", [](Scene&) { ShowFromCareer(&TrainingDetailsScreen::Open); });
const RegisteredPicture hustle("hustle", [](Scene&) {
    // Tells the first opponent of the first room that he has lost, so that the list shows one who
    // is beaten. No match is played for it.
    SinglePlayerStagesDefinition::instance()->rooms.front().opponents.front()->PoolMatchEnd({.isWon = true});
    ShowFromCareer(&HustleScreen::Open);
});

// Moves the player up by one place in a copy of the leaderboard. It needs leadBefore and the score
// to be set already, and the entries must contain the active player.
void PassTheNext(WinScreenParams& result) {
    result.isHighscore = true;
    // A copy, so that leadBefore keeps the old order and the screen can show the change from one
    // to the other.
    result.currentLead = std::make_shared<CareerLeaderboard>(*result.leadBefore);
    auto& entries = result.currentLead->playerEntries;
    const auto player = std::ranges::find(entries, true, &StageLeadPlayerEntryAdapter::isActivePlayer);
    // Whoever is already first has nobody to pass and stays there.
    if (player == entries.begin()) return;
    // The entries change places, and then their positions are changed back, so that each position
    // stays with its place in the list. A player at index 2 with position 3 moves to index 1 and
    // takes position 2, and the one he passed gets 3.
    std::iter_swap(player, player - 1);
    std::swap(player->myPosition, (player - 1)->myPosition);
    (player - 1)->challengeScore = result.score;
}

// Fills in by hand what a finished stage would hand to the result screen. A duel adds the naming
// of a winner, cueOfCards adds won cards, and improvesCue adds the cue that grows with the stars.
// The last two do not depend on isWin.
void ShowResult(bool isWin, PoolMatch* duel = nullptr, const char* cueOfCards = nullptr,
                bool improvesCue = false) {
    PlayOnForAWhile();
    const auto stage = PlayerCareerStages::instance()->stages[4];
    auto result = std::make_shared<WinScreenParams>();
    result->isWin = isWin;
    result->stage = stage;
    result->stageInterface = stage;
    // The score and the seconds: 5 for a win, 3 for a loss, both after 84 seconds.
    result->score = {isWin ? 5 : 3, 84};
    result->stars = isWin ? 3 : 0;
    if (duel) {
        result->pronounceWinner = true;
        result->challengeGameType = duel->gameType;
    }
    // Both are the same leaderboard at first, and a loss leaves it so: no place changes. On a win
    // PassTheNext replaces currentLead, so this line must come before it.
    result->leadBefore = result->currentLead = stage->GetLeaderboard();
    if (isWin) {
        result->pasedChallenges = stage->stageChallenges();
        PassTheNext(*result);
        result->lootBoxTypeWon = static_cast<int>(LootBoxType::Box2);
        result->lootSpace = 2;
    }
    // The cue in use really gets 3 cards, to match the 3 stars that the screen counts for it.
    if (improvesCue) {
        result->showCueImprovement = true;
        result->cue = PoolCueConfig::instance()->GetUsedCue();
        result->cue->AddCardsToCollection(3, false);
        result->curStarsForCue = 3;
    }
    if (cueOfCards) {
        const PoolCueDefinition* cue = PoolCueConfig::instance()->GetCueForName(cueOfCards);
        // The cards are put into the collection as well as into the result, 2 in both, so that the
        // screen and the collection agree.
        cue->AddCardsToCollection(2, false);
        result->cueCardsWon = {{cue, 2}};
    }
    StageResults::Show(StageResults::Screen::PoolWinScreenAnim, result);
}
// A match as it begins: against a boss, and against a neighbour.
void PlayFirstOf(size_t city) {
    // Takes the next opponent of the city, which for a new player is its first one. The city is an
    // index into the list.
    Scenes::Load("Main");
    PoolGameScreen::Open(BossCities::instance()->cityList[city]->currentPlayerPoolGameParams());
}
// How a match against the second one of the crew ends.
Routine PlayBossTo(ContinueFromPointOption end) {
    // Runs as a routine beside the frames of the application, as it has to wait between its steps.
    // One win in a row makes the second player of the crew the next opponent.
    CityDefinition& city = *BossCities::instance()->cityList.front();
    city.SetWonInARow(1);
    const auto params = city.currentPlayerPoolGameParams();
    // Without the intro, so that the match is under way when the wait below is over.
    params->showIntro = false;
    // Lets the frame end in which the routine was started, before the match screen opens.
    co_await NextFrame{};
    PoolGameScreen::Open(params);
    // Gives the match time to be set up: the next line reaches for it through the starter and
    // needs it to exist.
    co_await Seconds{2};
    MenuSceneController::instance()->starter->match->OnContinueFromPoint(end);
}
void ShowBossResult(ContinueFromPointOption end) {
    Scenes::Load("Main");
    // Long enough for the routine: about 2 seconds go by until the match is ended, which leaves
    // some 5 for the result to come up.
    secondsToMoment = 7;
    RoutineHandle handle;
    Routines::Current().Start(handle, PlayBossTo(end), nullptr);
}
const RegisteredPicture bossWon("boss-won", [](Scene&) { ShowBossResult(ContinueFromPointOption::Win); });
const RegisteredPicture bossLost("boss-lost", [](Scene&) { ShowBossResult(ContinueFromPointOption::Lose); });
const RegisteredPicture boss("intro-boss", [](Scene&) { PlayFirstOf(0); });
const RegisteredPicture bossOfBells("intro-bells", [](Scene&) { PlayFirstOf(1); });
const RegisteredPicture bossOfFarlamp("intro-farlamp", [](Scene&) { PlayFirstOf(2); });
const RegisteredPicture snookerBoss("intro-snooker", [](Scene&) {
    Scenes::Load("Main");
    const auto params = BossCities::instance()->currentCity()->currentPlayerPoolGameParams();
    // Turns the parameters of a boss's match into a snooker match against a computer player. The
    // rules are changed before SetFrame and before the match opens.
    params->rulesName = RulesName::SnookerRules;
    params->useActionEightBall = false;
    params->opponentType = PoolGameParams::Opponent::AIPlayer;
    StageParams::SetFrame(*params);
    PoolGameScreen::Open(params);
});
// The same kind of opening as for a boss, but with the first opponent of the first room.
const RegisteredPicture neighbour("intro-neighbour", [](Scene&) {
    Scenes::Load("Main");
    PoolGameScreen::Open(
        SinglePlayerStagesDefinition::instance()->rooms.front().opponents.front()->GetPoolGameParams());
});

// One star, for all balls.
const RegisteredPicture exercise("match-training", [](Scene&) {
    Scenes::Load("Main");
    PoolGameScreen::Open(TrainingChallenges::instance()->CurrentTrainingChallenge()->GetPoolGameParams());
});

const RegisteredPicture goals("match-goals", [](Scene&) {
    ShowMatch(0, [](PoolMatch& match) {
        auto& menu = *match.ui->achievementsMenu;
        // Takes the goals of the fifth stage, which need not belong to the match behind them.
        menu.Init(PlayerCareerStages::instance()->stages[4]->GetPoolGameParams()->stageChallenges);
        menu.ShowAll();
    });
});
// The result screens below open over a running match, whose own score plays no part: ShowResult
// makes up the numbers.
const RegisteredPicture won("stage-result",
                            [](Scene&) { ShowMatch(0, [](PoolMatch&) { ShowResult(true); }); });
const RegisteredPicture cardsWon("cue-cards-won", [](Scene&) {
    ShowMatch(0, [](PoolMatch&) { ShowResult(true, nullptr, "Nightfall"); });
});
const RegisteredPicture cueImproved("stage-result-cue", [](Scene&) {
    ShowMatch(0, [](PoolMatch&) {
        // Called before ShowResult, so that the screen finds collecting with stars switched on.
        // The stars on the map stay off.
        CollectWithStars(false);
        ShowResult(true, nullptr, nullptr, true);
    });
});
// Passing the match makes this a duel: the winner is named and the rules come from the match's
// game type.
const RegisteredPicture duelWon("duel-won", [](Scene&) {
    ShowMatch(0, [](PoolMatch& match) { ShowResult(true, &match); });
});
// A lost duel names the winner too, but has no passed goals, no new place and no box.
const RegisteredPicture duelLost("duel-lost", [](Scene&) {
    ShowMatch(0, [](PoolMatch& match) { ShowResult(false, &match); });
});
const RegisteredPicture lost("stage-lost",
                             [](Scene&) { ShowMatch(0, [](PoolMatch&) { ShowResult(false); }); });

} // namespace
