#pragma once

#include "engine/data/SceneTemplate.h"
#include "engine/render/Screen.h"
#include "engine/widgets/Interface.h"
#include "online/ServedGame.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "screens/menus/FirstLesson.h"

// The whole game with its screens, of a player who knows the lesson.
struct ServedScreens : ServedGame {
    explicit ServedScreens(const TestBackend& server, const std::filesystem::path& files = {})
        : ServedGame(server, files) {
        FirstLesson::SetKnown();
        Scenes::Load("Main");
        Frames(10);
    }
    Screen screen{1280, 720};
    Interface interface { app, input };

    // By touches, at the ball that the cue points at when the turn begins.
    void Strike(float power) {
        const auto isTurn = [this] {
            const PoolMatch* match = GetScene().Find<PoolMatch>();
            return match && match->GetPlayer(0)->isPlaying;
        };
        for (int i = 0; i < 60 * 30 && !isTurn(); i++)
            Frame();
        Frames(120); // the view flies to the ball
        constexpr Vector2 top{1212, 400};
        Drag(top, top - Vector2{0, 253 * power});
    }
};
