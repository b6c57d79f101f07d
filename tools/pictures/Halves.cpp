#include "engine/core/Application.h"
#include "engine/core/Routines.h"
#include "engine/core/Scene.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "screens/menus/StartScreen.h"
#include "ui/widgets/SpriteButton.h"

// Two people at one device, each with half of the screen: before their match, and in it.

namespace {

template<bool isPlayed> Routine ChooseHalves() {
    co_await Seconds{0.5f};
    auto* start = Application::Current().scene.Find<StartScreen>();
    start->ChooseOpponent(0);
    start->halfScreens->Set(true, true);
    if (isPlayed) start->Play();
}

template<bool isPlayed> void ShowHalves(Scene&) {
    Scenes::Load("Main");
    secondsToMoment = isPlayed ? 3 : 1.5f;
    RoutineHandle handle;
    Routines::Current().Start(handle, ChooseHalves<isPlayed>(), nullptr);
}

const RegisteredPicture halvesChosen("start-halves", ShowHalves<false>),
    halves("match-halves", ShowHalves<true>);

} // namespace
