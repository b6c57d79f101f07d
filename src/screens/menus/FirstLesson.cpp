/*
 * Runs a new player's practice match and decides what comes after it. Begin keeps the callback and
 * opens the game screen; when a match ends, PoolMatchEnd either starts the next frame through
 * BeginFrame or hands control to the callback. Both starts build their parameters afresh with
 * LessonParams, which names this object as the match's delegate, so the end of either match comes
 * back here.
 */
#include "screens/menus/FirstLesson.h"

#include "career/PlayerCareerStages.h"
#include "display/PoolGameScreen.h"
#include "engine/core/Scene.h"
#include "foundation/switches/KoruTest.h"
#include "modes/TutorialFrameGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "profile/KoruPlayerSettings.h"
#include "social/FriendProfilesManager.h"

#include <utility>

DESCRIBED(FirstLesson)

namespace {

std::shared_ptr<PoolGameParams> LessonParams(FirstLesson& lesson) {
    auto params = PoolGameParams::PoolTutorialParams();
    params->myType = PoolGameParams::Opponent::HumanPlayerExtendPos;
    params->rulesName = RulesName::SevenBallRules; // any ball, in any order
    params->player1Name = FriendProfilesManager::instance()->PlayerName();
    const auto& stages = PlayerCareerStages::instance()->stages;
    if (!stages.empty()) { // the evening begins as the career will
        params->arenaIndex = stages.front()->realArenaIndex();
        params->player1CueOverride = stages.front()->CueGiven(true);
    }
    if (KoruTest::useBaseAimingForTutorial())
        params->aimLengthMult = 0.8f;
    else
        params->aimingLineType = PoolGameParams::AimingType::CueControlled;
    params->canCountPlayer1Time = params->canCountPlayer2Time = false;
    params->canUseTopView = false; // enough to learn for one evening
    params->disableLookSpin = true;
    params->matchEventsDelegate = &lesson;
    return params;
}

} // namespace

void FirstLesson::Begin(std::function<void()> whenOver) {
    onEnd = std::move(whenOver);
    PoolGameScreen::Open(LessonParams(*this));
}

// FillParams works on top of the lesson's parameters, so whatever it sets replaces theirs. The
// starter must already be in the scene.
void FirstLesson::BeginFrame() {
    const auto params = LessonParams(*this);
    TutorialFrameGameType::FillParams(*params);
    GetScene().Find<PoolStarter>()->StartGame(params);
}

// A win with useActionEightBall off leads on to the frame. Any other end, a loss included, goes to
// the callback.
FirstLesson::MatchContinueOption FirstLesson::PoolMatchEnd(const PoolMatchEndParameters& end) {
    if (end.isWon && !end.match->starter->gameParams->useActionEightBall) {
        BeginFrame();
        return MatchContinueOption::StopExecution;
    }
    // Emptied before the call, so the callback may itself call Begin and store a new one. A second
    // end finds nothing here and lets the match continue.
    const auto over = std::exchange(onEnd, nullptr);
    if (!over) return MatchContinueOption::Continue;
    over();
    return MatchContinueOption::StopExecution;
}

bool FirstLesson::HasPlayed() {
    PlayerCareer& career = *PlayerCareer::instance();
    return KoruPlayerSettings::instance()->MultiplayerGamesPlayed() > 0 || career.PassedStages() > 0 ||
           career.variantStages().maxStageReached > 0;
}

bool FirstLesson::IsOpen() {
    return !KoruPlayerSettings::instance()->Model().shownTutorial && !HasPlayed();
}

// LeadToBox in the initial flow waits for multiplayerTutorialShown, so setting it here also lets
// that guidance go ahead.
void FirstLesson::SetKnown() {
    KoruPlayerSettings::instance()->model.Change(
        [](auto& player) { player.shownTutorial = player.multiplayerTutorialShown = true; });
}
