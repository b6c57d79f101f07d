#pragma once

#include "ui/navigation/NavigationManager.h"

// The game's own screens: chooses which the player sees first, and what a new player begins with.
class PoolNavigationManager : public NavigationManager {
public:
    static PoolNavigationManager* instance() {
        return dynamic_cast<PoolNavigationManager*>(NavigationManager::instance());
    }

    // For the first start: the intro, the guided beginning, or the career over the first screen. Without any
    // of them the first stage comes into view.
    bool showIntroScene = false, startAtStartup = false, startAtCareer = false;
    bool enforceStartupLayer = false; // later starts never begin in the career
    FIELDS(PoolNavigationManager, NavigationManager, showIntroScene, startAtStartup, startAtCareer,
           enforceStartupLayer)

    // "internal://...", with which the program was started. It opens once the first screens are there, and
    // not over a new player's lesson.
    static inline PerGame<std::string> startLink;

protected:
    void Init() override;
    void OnLoadingOver() override;
    void OnEnabled() override;
    void OnStarted() override;

private:
    using Layers = std::vector<SceneObject*>;
    bool BeginFirstRun(Layers& layers); // true: it has taken over
    void ShowFirst(const Layers& layers);
    void TellOfNewPolicy();
    Routine GoOnFromStart();
    void ShowIntro(const Layers& layers, bool shouldEnableLast);

    Subscription syncing;
};
