/*
 * Shows one of two story screens over the main scene: a city's introduction or a line of talk. The
 * template flag goes from the registered function to the routine, which opens the screen after a
 * short wait for the scene to settle.
 */
#include "career/CityDefinition.h"
#include "engine/core/Application.h"
#include "engine/core/Routines.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "screens/talk/IntroScreen.h"
#include "screens/talk/TalkScreen.h"

// What somebody tells, and a city that comes into view.

namespace {

template<bool isCity> Routine TellStory() {
    co_await Seconds{0.3f};
    // Fetched in both cases, so the list of cities must not be empty even for the talk.
    CityDefinition& city = *BossCities::instance()->cityList.front();
    if (isCity)
        IntroScreen::Open(city, {});
    else
        TalkScreen::Tell({{{{.text = "You beat my crew. Now try to beat my break.", .speaker = "vera"}}}},
                         {});
}

template<bool isCity> void ShowStory(Scene&) {
    Scenes::Load("Main");
    secondsToMoment = isCity ? 5 : 3; // once all is said
    RoutineHandle handle;
    Routines::Current().Start(handle, TellStory<isCity>(), nullptr);
}

const RegisteredPicture talk("talk", ShowStory<false>), cityIntro("city-intro", ShowStory<true>);

} // namespace
