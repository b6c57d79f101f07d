#include "app/PlayedGame.h"
#include "career/PlayerCareerStages.h"
#include "display/PoolGameScreen.h"
#include "display/result/RewindMenuCenter.h"
#include "engine/render/Camera.h"
#include "match/actions/AttemptedPot.h"
#include "play/PoolGameType.h"
#include "play/PoolMatchUI.h"
#include "table/PoolBall.h"

namespace {

// The offer to take a miss back stands over the lower half of the picture.
TEST(TakeBack, TheMissedBallIsSeenAboveTheOfferFromAViewThatRests) {
    PlayedGame game;
    PoolGameScreen::Open(PlayerCareerStages::instance()->stages[2]->GetPoolGameParams());
    game.WaitForTurn();
    game.Strike(0.4f);
    const auto* offer = game.GetScene().Find<RewindMenuCenter>();
    for (int i = 0; i < 60 * 20 && !(offer && offer->IsActive()); i++) {
        game.Frame();
        offer = game.GetScene().Find<RewindMenuCenter>();
    }
    ASSERT_TRUE(offer && offer->IsActive()) << "it went in";
    const PoolMatch& match = *game.Match();
    const AttemptedPot missed(*match.gameType->currentHit, match);
    ASSERT_TRUE(missed.ball);
    const Camera& camera = *match.ui->perspectiveCamera;
    for (int i = 0; i < 60; i++) {
        const Vector3 eye = camera.GetTransform().Position();
        game.Frame();
        EXPECT_LT((camera.GetTransform().Position() - eye).Magnitude(), 0.02f);
        const Vector3 seen = camera.WorldToViewport(missed.ball->GetTransform().Position());
        EXPECT_GT(seen.y, 0.5f);
        EXPECT_LT(seen.y, 0.86f) << "under the boards";
    }
    game.app.TouchCross();
    game.Frames(60 * 20);
    game.TapText("No");
    EXPECT_TRUE(offer->IsActive()) << "it waits while the game asks something else";
    game.Frames(60 * 20);
    EXPECT_FALSE(offer->IsActive());
}

} // namespace
