#pragma once

#include "app/PaidTaps.h"
#include "engine/TestGame.h"
#include "engine/data/SceneTemplate.h"
#include "engine/render/Screen.h"
#include "engine/widgets/ButtonColors.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Widget.h"
#include "foundation/core/RecordFolder.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "screens/menus/FirstLesson.h"

#include <gtest/gtest.h>

// The game as it starts after the first lesson, without a window; two people play unless a test taps on
// somebody else. Points count from the bottom left of 1280 x 720.
class PlayedGame : public TestGame {
public:
    // With the saves of an earlier evening, if there are any, and what else is ready before it starts.
    explicit PlayedGame(const TestFolder* device = nullptr, const std::function<void()>& prepare = {}) {
        if (device) {
            BringFiles(device->path);
            RecordFolder::Open();
        }
        FirstLesson::SetKnown();
        if (prepare) prepare();
        Scenes::Load("Main");
        Frames(60);
        Tap({628, 184}); // a friend
    }

    Screen screen{1280, 720};
    PaidTaps interface { app, input };

    // By the name of its object. False when there is no such button to touch.
    bool TapButton(const std::string& name) {
        for (const Button* button : GetScene().FindAll<Button>()) {
            if (!button->IsActive() || button->Owner().name != name) continue;
            const Vector3 at = button->Get<Widget>()->WorldCenter();
            Tap({at.x + 640, at.y + 360});
            Frames(40);
            return true;
        }
        return false;
    }
    void TapText(std::string_view text) {
        for (const Label* label : GetScene().FindAll<Label>()) {
            if (!label->IsActive() || label->Text() != text) continue;
            const Vector3 at = label->WorldCenter();
            Tap({at.x + 640, at.y + 360});
            return Frames(90);
        }
        ADD_FAILURE() << "no " << text << " to touch";
    }
    void PressBack() {
        input.Feed({.kind = InputEvent::Kind::KeyDown, .code = Key::Escape});
        Frames(40);
    }

    PoolMatch* Match() { return GetScene().Find<PoolMatch>(); }
    void WaitForTurn() {
        for (int i = 0;
             i < 60 * 60 && !(Match()->GetPlayer(0)->isPlaying || Match()->GetPlayer(1)->isPlaying); i++)
            Frame();
        Frames(120); // the view flies to the ball
    }
    void SkipToResult() { // past the last look at the table
        Frames(30);
        Tap({640, 360});
        Frames(60);
    }
    void Strike(float power) {
        constexpr Vector2 top{1212, 400};
        Drag(top, top - Vector2{0, 253 * power});
    }
};
