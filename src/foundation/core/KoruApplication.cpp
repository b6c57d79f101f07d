/*
 * Passes quit requests on to the current Application and hooks one behaviour into its quit work.
 */
#include "foundation/core/KoruApplication.h"

void KoruApplication::AddOnQuitBehaviour(std::shared_ptr<OnQuitBehaviour> behaviour) {
    Log::Info("KoruApplication.instance.AddOnQuitBehaviour");
    Application::QuitWork& work = Application::Current().quitWork;
    // Cleared first, so that a null behaviour simply removes the earlier one.
    work = {};
    if (!behaviour) return;
    // Both lambdas share ownership, which keeps the behaviour alive meanwhile.
    work.begin = [behaviour] { behaviour->Run(); };
    work.isDone = [behaviour] { return behaviour->isFinished; };
}

void KoruApplication::Quit() {
    Log::Info("KoruApplication.instance.Quit");
    Application::Current().RequestQuit();
}

void KoruApplication::CancelQuit() {
    Log::Info("KoruApplication.instance.CancelQuit");
    Application::Current().CancelQuit();
}
