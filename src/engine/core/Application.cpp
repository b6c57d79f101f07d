/*
 * Runs the program frame by frame and decides when it pauses and ends. Both forms of Frame ask
 * MayRun, advance the clock and go through RunFrame, where input, scene steps, routines, layout
 * and drawing follow in a fixed order. Quitting is a request that later frames carry out:
 * RequestQuit tells the components and begins the work, RunFrame asks whether it is done, and End
 * clears the scene. Calls into parts and quit work go through Guarded.
 */
#include "engine/core/Application.h"

#include "engine/core/Guarded.h"

#include <algorithm>
#include <cassert>
#include <utility>

namespace {

Application* currentApplication = nullptr;
constexpr float fixedStep = 0.02f;
constexpr int mostFixedSteps = 10;
constexpr double mostSecondsAway = 3;

} // namespace

Application::Application(Folders folders, TimeSource& time)
    : folders(std::move(folders)), clock(time), routines(clock), previous(currentApplication) {
    currentApplication = this;
}

Application::~Application() {
    // The scene is cleared while the parts are still listed and this application is still current.
    // RemovePart then cuts each part's pointer back, so a part that lives longer does not call
    // into a dead application.
    if (!hasEnded) End();
    while (!parts.empty())
        RemovePart(*parts.back());
    values.Clear();
    currentApplication = previous;
}

Application& Application::Current() {
    assert(currentApplication);
    return *currentApplication;
}

bool Application::Exists() { return currentApplication; }

Files::Path Application::ShippedAssets() { return Files::ProgramFolder().parent_path() / "assets"; }

Files::Path Application::AssetPath(const std::string& file) {
    return (currentApplication ? currentApplication->folders.assets : ShippedAssets()) / file;
}

// Must come after the pause has begun, since SetPaused clears isDoneAway. The pause callbacks and
// OnSuspend are late enough.
void Application::FinishAway(std::function<bool()> isDone) {
    isDoneAway = std::move(isDone);
    awayUntil = clock.SteadySeconds() + mostSecondsAway;
}

bool Application::MayRun() {
    if (hasEnded || !isPaused) return !hasEnded;
    if (!isDoneAway) return false;
    // Stays true if the call fails, so a failing check ends the waiting at once.
    bool isDone = true;
    Guarded("isDoneAway", typeid(isDoneAway), [&] { isDone = isDoneAway(); });
    if (!isDone && clock.SteadySeconds() < awayUntil) return true;
    // Emptied before the parts are called, so that an OnSuspend may ask for more time with
    // FinishAway.
    isDoneAway = nullptr;
    ForEachPart(&FramePart::OnSuspend); // once more, with what came meanwhile
    return false;
}

void Application::Frame() {
    if (!MayRun()) return;
    clock.BeginFrame();
    RunFrame();
}

void Application::Frame(float seconds) {
    if (!MayRun()) return;
    clock.BeginFrame(seconds);
    RunFrame();
}

FramePart::~FramePart() {
    if (application) application->RemovePart(*this);
}

void Application::AddPart(FramePart& part) {
    part.application = this;
    parts.push_back(&part);
}

void Application::RemovePart(FramePart& part) {
    part.application = nullptr;
    std::erase(parts, &part);
}

void Application::ForEachPart(void (FramePart::*call)()) {
    // By index, because a call may add a part and so move the vector's memory; the added part
    // still gets its turn in this pass.
    for (size_t i = 0; i < parts.size(); i++)
        Guarded("frame part", typeid(*parts[i]), [&] { (parts[i]->*call)(); });
}

void Application::RunFrame() {
    ForEachPart(&FramePart::OnInput);
    RunFixedSteps();
    scene.Step(StepLists::Kind::Frame, clock.Delta());
    routines.RunFrame();
    scene.Step(StepLists::Kind::Animate, clock.Delta());
    scene.Step(StepLists::Kind::Late, clock.Delta());
    ForEachPart(&FramePart::OnLayout);
    routines.RunEndOfFrame();
    ForEachPart(&FramePart::OnLayout); // of what those waits changed
    ForEachPart(&FramePart::OnDraw);
    // Last, so that objects destroyed during the frame stay in memory through the layout and
    // drawing above.
    scene.FreeDestroyed();

    if (isQuitting) {
        bool isDone = true; // also when the work fails: the window is gone already
        // Without an isDone there is nothing to wait for, and the program ends with this frame.
        if (quitWork.isDone) Guarded("isDone", typeid(quitWork), [&] { isDone = quitWork.isDone(); });
        quitNow |= isDone;
    }
    if (quitNow) End();
}

void Application::RunFixedSteps() {
    // The remainder carries over: a frame of 0.05 seconds runs two steps and leaves 0.01 for the
    // next.
    fixedTime += clock.Delta();
    int steps = 0;
    for (; fixedTime >= fixedStep && steps < mostFixedSteps; steps++, fixedTime -= fixedStep)
        scene.Step(StepLists::Kind::Fixed, fixedStep);
    // A frame of half a second runs ten steps, 0.2 seconds, and drops the rest. Otherwise slow
    // steps would make the next frame longer still.
    if (steps == mostFixedSteps) fixedTime = 0; // a long frame is not caught up with
}

void Application::SetPaused(bool paused) {
    // A pause during quitting is ignored, as it would stop the frames in which the quit work
    // finishes.
    if (isPaused == paused || (paused && isQuitting)) return;
    isPaused = paused;
    isDoneAway = nullptr;
    clock.PauseChanged();
    TellPaused(paused);
}

void Application::TellPaused(bool paused) {
    for (size_t i = 0; i < parts.size(); i++)
        Guarded("OnPaused", typeid(*parts[i]), [&] { parts[i]->OnPaused(paused); });
    scene.ForEachActive("OnApplicationPause",
                        [=](Component& component) { component.OnApplicationPause(paused); });
    // After the components, so that the parts also see what those did in OnApplicationPause.
    if (paused) ForEachPart(&FramePart::OnSuspend);
}

void Application::SetFocused(bool focused) {
    if (isFocused == focused) return;
    isFocused = focused;
    scene.ForEachActive("OnApplicationFocus",
                        [=](Component& component) { component.OnApplicationFocus(focused); });
}

void Application::StayAwake(double seconds) {
    // A shorter request does not cut a longer one short.
    awakeUntil = std::max(awakeUntil, clock.SteadySeconds() + seconds);
}

int Application::FrameRate() const {
    const bool isAwake = clock.SteadySeconds() < awakeUntil;
    return isAwake ? targetFrameRate : std::min(targetFrameRate, restingFrameRate);
}

void Application::RequestQuit() {
    if (isQuitting) return;
    isQuitting = true;
    // The way out takes frames, also for a window closed while it was minimised. But nobody has come back.
    isAwayAtQuit = std::exchange(isPaused, false);
    if (isAwayAtQuit) clock.PauseChanged();
    TellQuit(); // first: the work carries out what they leave
    if (quitWork.begin) Guarded("begin", typeid(quitWork), quitWork.begin);
}

void Application::CancelQuit() {
    if (!isQuitting) return;
    // Clearing isQuitTold lets the components hear of the next quit as well.
    isQuitting = isQuitTold = false;
    // RequestQuit lifted the pause without telling anyone, so the news that it is over is made up
    // for here.
    if (std::exchange(isAwayAtQuit, false)) TellPaused(false);
    onWindowVisible(true);
}

void Application::Quit() { quitNow = true; }

void Application::CloseWindow() {
    onWindowVisible(false);
    RequestQuit();
}

void Application::TouchCross() {
    // While paused or already quitting the question is skipped, and the window closes directly.
    const bool isSeen = !isPaused && !isQuitting;
    if (!isSeen || !asksBeforeClosing || !asksBeforeClosing()) CloseWindow();
}

void Application::TellQuit() {
    // RequestQuit and End both come here, but the components must hear it once per quit.
    if (std::exchange(isQuitTold, true)) return;
    scene.ForEachActive("OnApplicationQuit", [](Component& component) { component.OnApplicationQuit(); });
}

void Application::End() {
    TellQuit();
    // Three passes at most, so that objects which keep making new ones cannot hold up the end.
    for (int pass = 0; pass < 3 && !scene.Roots().empty(); pass++) { // what goes may still make something
        scene.Clear(true);
        scene.FreeDestroyed();
    }
    hasEnded = true;
    ForEachPart(&FramePart::OnSuspend);
}
