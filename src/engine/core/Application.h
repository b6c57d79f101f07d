#pragma once

#include "base/Files.h"
#include "engine/core/Event.h"
#include "engine/core/GameClock.h"
#include "engine/core/PerGame.h"
#include "engine/core/Routines.h"
#include "engine/core/Scene.h"

#include <functional>
#include <string>
#include <vector>

class Application;

// What takes part in every frame besides the scene: input, layout, drawing. Called in the order in
// which they were added. One that goes leaves the frame by itself.
class FramePart {
public:
    FramePart() = default;
    FramePart(const FramePart&) {} // a copy takes part once it is added itself
    FramePart& operator=(const FramePart&) { return *this; }
    virtual ~FramePart();
    virtual void OnInput() {} // poll, then send the events
    virtual void OnLayout() {}
    virtual void OnDraw() {}
    virtual void OnSuspend() {}    // from here on the program may be killed: paused, or at its end
    virtual void OnPaused(bool) {} // the application stopped or went on

private:
    friend class Application;
    Application* application = nullptr;
};

// The running program: its clocks, scene, routines and frame. One at a time; a window, a test or a tool turns
// it.
class Application {
public:
    struct Folders {
        Files::Path assets;  // shipped content, read only
        Files::Path storage; // what the player keeps
    };
    explicit Application(Folders folders, TimeSource& time = MachineTime());
    ~Application();
    Application(const Application&) = delete;
    Application& operator=(const Application&) = delete;
    static Application& Current();
    static bool Exists(); // false in tools and tests that need no frame

    const Folders folders;
    static Files::Path ShippedAssets(); // beside the program's folder
    // A file of the shipped content, also in tools without an application.
    static Files::Path AssetPath(const std::string& file);
    GameValues values; // reached through PerGame
    GameClock clock;
    Routines routines;
    Scene scene;

    void AddPart(FramePart& part);
    void RemovePart(FramePart& part);

    // One frame, as long as the clock says or as long as told. Nothing runs while paused, but what must be
    // finished first.
    void Frame();
    void Frame(float seconds);

    // Minimised or suspended, not merely without focus.
    void SetPaused(bool paused);
    void SetFocused(bool focused);
    bool IsPaused() const { return isPaused; }
    // While paused: frames without a picture go on until this is done, three seconds at most.
    void FinishAway(std::function<bool()> isDone);

    // What must be done before the program may end: when all components know that it does, `begin` is called
    // once, then `isDone` is asked every frame.
    struct QuitWork {
        std::function<void()> begin;
        std::function<bool()> isDone;
    };
    QuitWork quitWork;
    void RequestQuit(); // a second request does nothing
    void CancelQuit();
    void Quit(); // at the end of this frame, without the work
    bool IsQuitting() const { return isQuitting; }
    bool HasEnded() const { return hasEnded; }

    // Asks to quit and hides the window meanwhile.
    void CloseWindow();
    // The window's close button: the same, unless the player is asked first.
    void TouchCross();
    std::function<bool()> asksBeforeClosing; // whoever asks calls CloseWindow when the answer is yes
    Event<bool> onWindowVisible;

    int targetFrameRate = 60; // below 30 the window waits; else the display sets the rhythm
    // While nobody touches anything and nothing moves, to spare battery and fan. Whoever sees something happen
    // says for how many seconds it may go on.
    int restingFrameRate = 60;
    void StayAwake(double seconds);
    int FrameRate() const; // the one that holds now

private:
    bool MayRun();
    void ForEachPart(void (FramePart::*call)());
    void TellPaused(bool paused);
    void RunFrame();
    void RunFixedSteps();
    void TellQuit();
    void End();

    Application* previous;
    std::vector<FramePart*> parts;
    double fixedTime = 0;
    std::function<bool()> isDoneAway;
    double awayUntil = 0, awakeUntil = 0;
    bool isPaused = false, isFocused = true, isQuitting = false, isAwayAtQuit = false, isQuitTold = false,
         quitNow = false, hasEnded = false;
};
