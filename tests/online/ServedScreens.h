#pragma once

#include "engine/data/SceneTemplate.h"
#include "engine/render/Screen.h"
#include "engine/widgets/Interface.h"
#include "online/ServedGame.h"
#include "screens/menus/FirstLesson.h"

// The whole game with its screens, of a player who knows the lesson.
struct ServedScreens : ServedGame {
    explicit ServedScreens(const TestBackend& server, const std::filesystem::path& files = {})
        : ServedGame(server, files) {
        FirstLesson::SetKnown();
        Scenes::Load("Main");
        Frames(10);
    }
    Screen screen{1280, 720};
    Interface interface { app, input };
};
