/*
 * Presents a city with its name, colour, table and crew sign, then tells its story if it has one,
 * and calls back at the end. Open sets the city and the callback before the push, since OnEnabled
 * does nothing without a city. The story's end, a tap and going back all meet in Finish.
 */
#include "screens/talk/IntroScreen.h"

#include "career/CityDefinition.h"
#include "career/StageDefinition.h"
#include "display/intro/PlayerLogoAnimation.h"
#include "engine/core/Operations.h"
#include "screens/talk/TalkScreen.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/HeaderTypeController.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

#include <utility>

DESCRIBED(IntroScreen)

void IntroScreen::ListOperations(OperationList& list) {
    list.Add("OnLetsPlayClicked", &IntroScreen::OnLetsPlayClicked);
}

void IntroScreen::Open(CityDefinition& city, std::function<void()> onComplete) {
    NavigationManager* screens = NavigationManager::instance();
    auto* screen = screens ? screens->GetObject<IntroScreen>() : nullptr;
    if (!screen) {
        // Without a screen to show, the caller's flow still goes on.
        if (onComplete) onComplete();
        return;
    }
    screen->city = &city;
    screen->whenComplete = std::move(onComplete);
    screens->Push(screen, true);
}

void IntroScreen::OnEnabled() {
    if (!city) return;
    HeaderTypeController::Show(HeaderTypeController::HeaderType::None);
    UITools::ChangeText(cityName, city->displayName);
    UITools::SetColor(colorWidget, city->mainColor);
    ShowTable();
    ShowSign();
    UISounds::Play("found");
    Start(DoIntro());
}

void IntroScreen::ShowSign() {
    const BossDefinition* boss = city->selectedPlayer();
    for (const auto& sign : signs) {
        // Without a selected player no sign is shown at all; otherwise those whose animation name
        // matches the city's are.
        const bool isOwn = boss && sign->animationName == city->introForCharactersName;
        UITools::SetActive(sign, isOwn);
        if (!isOwn) continue;
        sign->Init(*boss, true);
        Start(sign->ShowInAnimation());
    }
}

// As the next match there will find it.
void IntroScreen::ShowTable() const {
    MenuSceneController* menu = MenuSceneController::instance();
    if (!menu) return;
    BossDefinition* next = city->selectedPlayer();
    const auto* task = next ? next->currentChallenge() : nullptr;
    const StageDefinition* stage = task ? task->stageDefinition() : nullptr;
    // Each step may yield nothing: no player, no current challenge, no stage. Then the city's own
    // table is set up under eight-ball rules instead.
    if (const auto challenge = stage ? stage->GetChallenge() : nullptr)
        menu->SetUpChallenge(*challenge, city->arenaIndex);
    else
        menu->SetUpStage(RulesName::EightBallPoolRules, city->tableIndex, city->arenaIndex);
    menu->ShowPerspectiveCamera(MenuCameraPosition::CareerMenu, true);
    menu->ShowPerspectiveCamera(MenuCameraPosition::StageMenu, false);
}

Routine IntroScreen::DoIntro() {
    co_await Seconds{animationDuration};
    if (!city->useIntroStory) {
        Finish();
        co_return;
    }
    TalkScreen::Tell(
        {city->introStory},
        [self = Ref(this)] {
            if (self) self->Finish();
        },
        0, true);
}

void IntroScreen::OnLetsPlayClicked() { Finish(); }

void IntroScreen::Finish() {
    NavigationManager::instance()->Pop(true, false);
    // The callback is taken out before it is called, so a second Finish can't run it again, and it
    // may itself open this screen anew.
    if (const auto done = std::exchange(whenComplete, nullptr)) done();
}
