#include "screens/menus/FirstLesson.h"

#include "boxes/LootBoxesBackend.h"
#include "play/PoolGameParams.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/match/PoolGameScreen.h"

DESCRIBED(FirstLesson)

void FirstLesson::StartInitialFlow() {
    if (KoruPlayerSettings::instance()->Model().shownTutorial) return;
    SetKnown();
    Begin();
}

void FirstLesson::Begin() {
    const auto params = PoolGameParams::PoolTutorialParams();
    params->myType = PoolGameParams::Opponent::HumanPlayerExtendPos;
    params->rulesName = RulesName::SevenBallRules; // any ball, in any order
    params->canCountPlayer1Time = false;
    params->canUseTopView = false; // enough to learn for one evening
    params->disableLookSpin = true;
    params->matchEventsDelegate = this;
    PoolGameScreen::Open(params);
}

FirstLesson::MatchContinueOption FirstLesson::PoolMatchEnd(const PoolMatchEndParameters& end) {
    LootBoxSpace* space = end.isWon ? LootBoxesBackend::instance()->FirstFreeSpace() : nullptr;
    if (space) space->PlaceBoxInSpace(LootBoxType::Box1, LootBoxSubtype::CantGetNewCue, 0, false, false);
    return MatchContinueOption::Continue;
}

void FirstLesson::SetKnown() {
    KoruPlayerSettings::instance()->model.Change([](auto& player) { player.shownTutorial = true; });
}
