#include "engine/core/Application.h"
#include "engine/core/Routines.h"
#include "engine/core/Scene.h"
#include "engine/data/SceneTemplate.h"
#include "modes/TutorialGameType.h"
#include "pictures/Pictures.h"
#include "screens/menus/FirstLesson.h"
#include "ui/navigation/NavigationManager.h"

// The first lesson at some of its steps.

namespace {

Routine PlayFrom(int step) {
    co_await Seconds{0.3f};
    NavigationManager::instance()->GetObject<FirstLesson>()->Begin();
    co_await Seconds{1};
    if (step > 0) Application::Current().scene.Find<TutorialGameType>()->BeginStep(step);
}

template<int step> void Show(Scene&) {
    Scenes::Load("Main");
    RoutineHandle handle;
    Routines::Current().Start(handle, PlayFrom(step), nullptr);
}

const RegisteredPicture hello("lesson", Show<0>), aim("lesson-aim", Show<1>), pull("lesson-pull", Show<2>),
    spin("lesson-spin", Show<3>), pocket("lesson-pot", Show<5>), two("lesson-two", Show<6>);

} // namespace
