// Online events, as a server would send them.

#include "backend/Backend.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Pictures.h"
#include "screens/online/OnlineEventsListScreen.h"

namespace {

// Needs `build/bin/test_backend` beside it and its address in POOL_SERVER; without one it shows how that looks.
const RegisteredPicture events("events", [](Scene&) {
    ConnectBackend();
    Scenes::Load("Main");
    OnlineEventsListScreen::Open();
});

} // namespace
