#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <string>

// Opens the main scene after the first picture has been on the screen.
class SplashSceneLoader : public Component {
public:
    std::string sceneName;
    int waitForFramesBeforeLoad = 2; // at least 1
    FIELDS(SplashSceneLoader, Component, sceneName, waitForFramesBeforeLoad)

    void StartLoading();
    void ListOperations(OperationList& list) override;

private:
    void OnStarted() override { StartLoading(); }
    Routine Load();
};

// Ends the game at once when the back key goes down: for scenes with nothing to save.
class QuitOnEscapeOrBack : public Component {
public:
    FIELDS(QuitOnEscapeOrBack, Component)

private:
    void OnFrame(float seconds) override;
};
