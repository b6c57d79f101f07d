#include "app/PlayedGame.h"
#include "screens/talk/TalkScreen.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/widgets/UISprite.h"

TEST(Talk, ARemarkWithALimitEndsByItselfAndOnlyItself) {
    PlayedGame game;
    auto& talk = *NavigationManager::instance()->GetObject<TalkScreen>();
    int ended = 0;
    const auto tell = [&](float seconds) {
        TalkScreen::Tell(
            {{{{.text = "Nice.", .speaker = "vera"}}}}, [&] { ended++; }, seconds);
    };
    tell(3);
    game.Frames(90);
    EXPECT_TRUE(talk.timerWidget->IsActive());
    EXPECT_NEAR(talk.timerFillSprite->FillAmount(), 0.5f, 0.05f);
    game.Frames(100);
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(talk.IsActive());

    tell(3);
    game.Frames(60);
    talk.GoBack();
    tell(0);
    game.Frames(240);
    EXPECT_EQ(ended, 2) << "the time of the one before is not its own";
    EXPECT_TRUE(talk.IsActive());
    EXPECT_FALSE(talk.timerWidget->IsActive());
}
