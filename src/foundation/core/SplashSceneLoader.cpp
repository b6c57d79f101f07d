/*
 * Waits a few frames in a routine, then loads the named scene, and quits the game if that fails.
 */
#include "foundation/core/SplashSceneLoader.h"

#include "engine/core/Application.h"
#include "engine/core/Operations.h"
#include "engine/data/SceneTemplate.h"
#include "engine/input/Input.h"

#include <algorithm>

DESCRIBED(SplashSceneLoader)
DESCRIBED(QuitOnEscapeOrBack)

void SplashSceneLoader::ListOperations(OperationList& list) {
    // Both names start the same routine, so scene data may use either.
    list.Add("LoadScene", &SplashSceneLoader::StartLoading);
    list.Add("StartLoading", &SplashSceneLoader::StartLoading);
}

void SplashSceneLoader::StartLoading() { Start(Load()); }

Routine SplashSceneLoader::Load() {
    // Zero or a negative setting still waits one frame.
    for (int frame = 0; frame < std::max(waitForFramesBeforeLoad, 1); frame++)
        co_await NextFrame{};
    if (!Scenes::Load(sceneName)) Application::Current().Quit(); // the log says what is missing
}

void QuitOnEscapeOrBack::OnFrame(float) {
    if (Input::Current().WasKeyPressed(Key::Escape)) Application::Current().Quit();
}
