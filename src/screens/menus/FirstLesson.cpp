#include "screens/menus/FirstLesson.h"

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
    PoolGameScreen::Open(params);
}

void FirstLesson::SetKnown() {
    KoruPlayerSettings::instance()->model.Change([](auto& player) { player.shownTutorial = true; });
}
