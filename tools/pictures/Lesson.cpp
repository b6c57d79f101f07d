#include "engine/core/Application.h"
#include "engine/core/Routines.h"
#include "engine/core/Scene.h"
#include "engine/data/SceneTemplate.h"
#include "modes/TutorialGameType.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "play/PoolMatch.h"
#include "screens/menus/FirstLesson.h"
#include "screens/menus/InitialGameFlow.h"
#include "ui/navigation/NavigationManager.h"

// The first lesson at some of its steps, the frame that ends it, and the way to the first box.

namespace {

constexpr int frame = 100, box = 101;

Routine PlayFrom(int step) {
    co_await Seconds{0.3f};
    Scene& scene = Application::Current().scene;
    scene.Find<InitialGameFlow>()->Restart();
    co_await Seconds{1};
    if (step >= frame)
        scene.Find<FirstLesson>()->BeginFrame();
    else if (step > 0)
        scene.Find<TutorialGameType>()->BeginStep(step);
    if (step == box) scene.Find<PoolMatch>()->OnLeaveButtonPressed();
}

template<int step> void Show(Scene&) {
    Scenes::Load("Main");
    secondsToMoment = 4;
    RoutineHandle handle;
    Routines::Current().Start(handle, PlayFrom(step), nullptr);
}

const RegisteredPicture hello("lesson", Show<0>), aim("lesson-aim", Show<1>), pull("lesson-pull", Show<2>),
    spin("lesson-spin", Show<3>), pocket("lesson-pot", Show<5>), shortFrame("lesson-frame", Show<frame>),
    toBox("first-box", Show<box>);

} // namespace
