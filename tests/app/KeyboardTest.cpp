#include "app/PlayedGame.h"

#include "engine/render/Camera.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Label.h"
#include "ui/keyboard/OnScreenKeyboard.h"

#include <gtest/gtest.h>

namespace {

TEST(Keyboard, TypesANameByFingers) {
    PlayedGame game;
    std::string typed;
    OnScreenKeyboard::Open({"", 3, true, [&](const std::string& text) { typed = text; }, ""});
    game.Frames(30);
    const auto press = [&](const std::string& key) {
        for (const auto* button : game.GetScene().FindAll<OnScreenKeyboardButton>()) {
            if (!button->Owner().IsActive() || button->keyLabel->Text() != key) continue;
            const Vector3 place =
                InterfaceRoot::Current()->GetCamera().WorldToScreen(button->Get<Widget>()->WorldCenter());
            game.Tap({place.x, place.y});
            return game.Frames(5);
        }
        ADD_FAILURE() << "no key " << key;
    };
    press("O"); // the first letter is a capital, the next ones are not
    press("s");
    press("k");
    press("a"); // at the limit, in place of the last one
    press("123");
    press("ö");
    press("<");
    press("Aa");
    press("É");
    game.GetScene().Find<OnScreenKeyboard>()->OnDonePressed();
    EXPECT_EQ(typed, "OsÉ");

    OnScreenKeyboard::Open({"", 9, true, [&](const std::string& text) { typed = text; }, "digits"});
    game.Frames(30);
    press("7");
    game.GetScene().Find<OnScreenKeyboard>()->OnDonePressed();
    EXPECT_EQ(typed, "7");
}

} // namespace
