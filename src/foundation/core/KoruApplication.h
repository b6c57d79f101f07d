#pragma once

#include "foundation/core/BehaviourSingleton.h"

// Quits in an orderly way: first what must not be lost is brought home, however long it takes.
class KoruApplication : public BehaviourSingleton<KoruApplication> {
public:
    // Work to do before the game may end. Its owner sets `isFinished` when it is done.
    class OnQuitBehaviour {
    public:
        std::function<void()> action;
        bool isFinished = false;

        void Run() {
            if (action)
                action();
            else
                isFinished = true;
        }
    };

    static void SetTargetFrameRate(int rate) { Application::Current().targetFrameRate = rate; }

    void AddOnQuitBehaviour(std::shared_ptr<OnQuitBehaviour> behaviour); // replaces the one before
    void Quit();                                                         // a second call does nothing
    void CancelQuit();
};
