#pragma once

#include "engine/audio/Audio.h"
#include "engine/core/Application.h"
#include "engine/input/Input.h"
#include "screens/menus/SaveWarning.h"

#include <memory>

class Interface;
class Renderer;
class RenderTexture;

// The whole game but its window. The program, the tools and the tests that play through screens all run this
// one.
class Game {
public:
    Game(Application::Folders folders, Audio::Output sound, TimeSource& time = MachineTime());
    ~Game();

    // Opens the first screen, with "Splash" after a first picture. False, with a line in the log, when the
    // content is not there.
    bool Start(const std::string& scene = "Main");

    RenderTexture& Picture(); // of the latest frame

    Input input;
    Audio audio;
    Application application;

private:
    SaveWarning saveWarning;
    std::unique_ptr<Interface> interface;
    std::unique_ptr<Renderer> renderer;
};
