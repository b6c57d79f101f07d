#pragma once

#include "ui/navigation/UILayer.h"

// What the player sees while his saves are fetched at the start: one of four panels.
class StartupPanelController : public UILayer {
public:
    static StartupPanelController* instance(); // none without an interface that has one

    Ref<SceneObject> syncing, loggingIn, cantReachServer, versionOutOfDate;
    Ref<SceneObject> updateButton; // where there is a store

    void Init() { Show(syncing); }
    void LogIn() { Show(loggingIn); }
    void DisplayCantReachServer() { Show(cantReachServer); }
    void DisplayVersionOutOfDate();
    void FinishStartup();

    // Its buttons.
    void OnQuit();
    void OnContinue() { FinishStartup(); }
    void OnUpdate();

    void ListOperations(OperationList& list) override;
    FIELDS(StartupPanelController, UILayer, syncing, loggingIn, cantReachServer, versionOutOfDate,
           updateButton)

private:
    void Show(const Ref<SceneObject>& shown);
    void OnFrame(float seconds) override;
    bool isFinished = false;
};
