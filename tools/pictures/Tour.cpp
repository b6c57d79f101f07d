// The moments of a game that its pages show, played with a finger.

#include "engine/core/Scene.h"
#include "engine/data/SceneTemplate.h"
#include "engine/input/Input.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "screens/menus/StartScreen.h"
#include "ui/navigation/NavigationManager.h"

namespace {

// At 1280 x 720.
constexpr Vector2 powerAt{1212, 400}, pauseAt{60, 664};

// A release may leave out the place, which then goes in as zero.
void Touch(InputEvent::Kind kind, Vector2 at = {}) {
    Input::Current().Feed({.kind = kind, .device = 0, .position = at});
}

// Presses the power control and pulls it down, 253 pixels at full strength: 0.6 moves the finger
// 151.8, from y 400 to 248.2. The finger stays down, so the shot remains drawn back until somebody
// lifts it, as Strike does.
Routine PullTo(float strength) {
    Touch(InputEvent::Kind::FingerDown, powerAt);
    // Press and pull go into separate frames, so that the press is handled before the finger
    // moves.
    co_await NextFrame{};
    Touch(InputEvent::Kind::FingerMove, powerAt - Vector2{0, 253 * strength});
    co_await NextFrame{};
}

Routine Strike(float strength) {
    co_await PullTo(strength);
    Touch(InputEvent::Kind::FingerUp);
}

Routine Pause() {
    Touch(InputEvent::Kind::FingerDown, pauseAt);
    co_await NextFrame{};
    Touch(InputEvent::Kind::FingerUp);
}

Routine Win() {
    auto& match = *Application::Current().scene.Find<PoolMatch>();
    // Tells the game type of the win directly instead of playing it out. The cast throws if the
    // match has a type that cannot be won.
    dynamic_cast<WinnableGameType&>(*match.gameType).OnGameWon(true);
    co_return;
}

// Takes the moment by value, so the routine's frame owns it through both waits. It begins at about
// 3 seconds, so a picture registered with 4 has one second left for it.
Routine PlayThen(std::function<Routine()> moment) {
    co_await Seconds{0.3f};
    NavigationManager::instance()->GetObject<StartScreen>()->Play();
    co_await Seconds{2.7f};
    co_await moment();
}

void Register(const char* name, float seconds, std::function<Routine()> moment) {
    // The builder copies name, seconds and moment, because it runs long after Register has
    // returned.
    const RegisteredPicture picture(name, [=](Scene&) {
        Scenes::Load("Main");
        secondsToMoment = seconds;
        RoutineHandle handle;
        Routines::Current().Start(handle, PlayThen(moment), nullptr);
    });
}

// The variable exists so that its initializer registers the pictures as the program starts.
const bool areRegistered = [] {
    Register("tour-aiming", 4, [] { return PullTo(0.6f); });
    Register("tour-shot", 4.4f, [] { return Strike(0.9f); });
    Register("tour-foul", 8, [] { return Strike(0.1f); });
    Register("tour-pause", 4, Pause);
    Register("tour-result", 5, Win);
    return true;
}();

} // namespace
