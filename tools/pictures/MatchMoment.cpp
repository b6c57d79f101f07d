/*
 * Starts a game through the start screen and then hands the match to a callback. ShowMatch loads
 * the main scene and sets the picture's time, while a routine makes the choice, waits and calls
 * the moment.
 */
#include "pictures/MatchMoment.h"

#include "pictures/Moment.h"

#include "engine/core/Routines.h"
#include "engine/core/Scene.h"
#include "engine/data/SceneTemplate.h"
#include "play/PoolMatch.h"
#include "screens/menus/StartScreen.h"
#include "ui/navigation/NavigationManager.h"

static Routine PlayUntil(int game, void (*moment)(PoolMatch&)) {
    co_await Seconds{0.3f};
    auto& start = *NavigationManager::instance()->GetObject<StartScreen>();
    start.ChooseGame(game);
    start.Play();
    // The moment comes 2.3 seconds in, which leaves 1.7 of the 4 that ShowMatch allows.
    co_await Seconds{2};
    if (moment) moment(*start.GetScene().Find<PoolMatch>());
}

void ShowMatch(int game, void (*moment)(PoolMatch& match)) {
    Scenes::Load("Main");
    secondsToMoment = 4;
    RoutineHandle handle;
    Routines::Current().Start(handle, PlayUntil(game, moment), nullptr);
}
