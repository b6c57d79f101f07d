/*
 * Follows the call of a pocket from the mark to the other side. The nomination manager raises an
 * event, the player notes the pocket, and the next frame reports its index with the aim. Until a
 * pocket is called the stroke is blocked and the cue is hidden. The tests also cover running out
 * of time, the way the camera comes down afterwards, and the choice of a whole long rail.
 */
#include "aiming/UICue.h"
#include "cameras/GameCamera.h"
#include "players/PersonAtTable.h"

#include <gmock/gmock.h>

using Pockets = OverPocketNominationManager;

TEST(CalledPocket, IsReportedToTheOtherSide) {
    PersonAtTable table;
    Pockets& pockets = *table.controls.overPocketNominationManager;
    PoolPlayerExtendedPos& player = table.Seat(0);
    StartTurnParams turn;
    turn.isNominationOfPocketNeeded = true;
    table.StartTurn(0, turn);
    EXPECT_EQ(table.match.aim.nominatedPocketIndex, MRemotePosInfoLook::isNominating);
    EXPECT_TRUE(player.nominatedPockets.empty());
    // The same pull that strikes further down must do nothing here, as no pocket has been called
    // yet.
    table.PullAndRelease(0.5f);
    EXPECT_TRUE(player.isPlaying) << "the pocket comes first";

    pockets.NotifyPocketNominationEvent(*pockets.NominationForIndex(3));
    table.Frame();
    EXPECT_EQ(table.match.aim.nominatedPocketIndex, 3);
    EXPECT_THAT(player.nominatedPockets, testing::ElementsAre(&table.table().pockets[3]));

    table.PullAndRelease(0.5f);
    // Wipes the report that still holds pocket 3, so the value checked next cannot be a leftover
    // from before the strike.
    table.match.aim = {};
    table.Frame();
    EXPECT_EQ(table.match.aim.nominatedPocketIndex, MRemotePosInfoLook::noNomination);
    pockets.NotifyPocketNominationEvent(*pockets.NominationForIndex(1)); // too late
    EXPECT_THAT(player.nominatedPockets, testing::ElementsAre(&table.table().pockets[3]));
}

// The lines of whoever plays next are drawn with the same cue.
TEST(CalledPocket, WhoCallsNoneInTimeSeesTheNextAim) {
    PersonAtTable table;
    StartTurnParams turn;
    turn.isNominationOfPocketNeeded = true;
    table.StartTurn(0, turn);
    table.Frame();
    EXPECT_FALSE(table.controls.cue->IsActive());
    // Time runs out with no pocket called, and this path too has to bring the cue back.
    table.Seat(0).OnTimeout();
    EXPECT_TRUE(table.controls.cue->IsActive());
}

// To the first aim, though a finger has slid over the cloth meanwhile.
TEST(CalledPocket, FromThereTheViewComesDownWithoutAWhirl) {
    PersonAtTable table;
    table.controls.perspectiveCamera->Owner().Add<GameCamera>();
    PoolPlayerExtendedPos& player = table.Seat(0);
    StartTurnParams turn;
    turn.isNominationOfPocketNeeded = true;
    table.StartTurn(0, turn);
    // Sets the wanted aim and the present one 90 degrees apart. A view that followed in one jump
    // would break the limit of 8 degrees a frame; by the last frame the aim must have arrived at
    // 110.
    player.desiredAimAngle = 110;
    player.aimAngle = 200;
    Pockets& pockets = *table.controls.overPocketNominationManager;
    pockets.NotifyPocketNominationEvent(*pockets.NominationForIndex(3));
    table.Frame();
    const Transform& view = table.controls.perspectiveCamera->GetTransform();
    for (int frame = 0; frame < 120; frame++) {
        const Quaternion before = view.Rotation();
        table.Frame();
        ASSERT_LT(AngleBetween(before, view.Rotation()), 8) << "frame " << frame;
    }
    EXPECT_NEAR(player.aimAngle, 110, 0.01f);
}

// The middle pocket of a long rail stands for the whole rail, before any mark was ever shown.
TEST(CalledPocket, LongRails) {
    PersonAtTable table;
    Pockets& pockets = *table.controls.overPocketNominationManager;
    const auto place = [&](const TablePocket& pocket) {
        return pocket.definition->GetTransform().Position();
    };
    const Pockets::Nominations options = pockets.GetOptions(Pockets::PocketNominationType::LongRail);
    ASSERT_EQ(options.size(), 2u);
    for (const OverPocketNomination* option : options)
        EXPECT_EQ(table.table().pockets[static_cast<size_t>(option->pocketIndex)].type,
                  TablePocket::Type::Middle);

    // Choosing one middle pocket selects three: itself and the two corners on its side, here the
    // side with positive z.
    pockets.NotifyPocketNominationEvent(*options[0]);
    const auto rail = pockets.GetSelectedPockets(Pockets::PocketNominationType::LongRail);
    EXPECT_EQ(rail.size(), 3u);
    for (const TablePocket* pocket : rail)
        EXPECT_GT(place(*pocket).z, 0);
    // -1 and 6 lie just outside the indexes 0 to 5 of the six pockets, and give null rather than a
    // nomination.
    EXPECT_EQ(pockets.NominationForIndex(-1), nullptr);
    EXPECT_EQ(pockets.NominationForIndex(6), nullptr);
}
