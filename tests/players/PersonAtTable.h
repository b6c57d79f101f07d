/*
 * Sets up a playable table for tests: two seats, touch controls, ball markers, a bare rule set and
 * a match that records strikes. PersonAtTable wires these together in its constructor, then offers
 * helpers that lay balls, start turns and move fingers. A pull on the power strip goes through the
 * real controls to the seat, from there to WatchedMatch::PlayerHit, which notes it, and on to
 * PottingGame, which pushes the cue ball. Tests read the outcome from match.hits and the positions
 * of the balls.
 */
#pragma once

#include "aiming/AimingControls.h"
#include "aiming/UICueStrength.h"
#include "engine/render/Camera.h"
#include "engine/widgets/Interface.h"
#include "engine/widgets/InterfaceRoot.h"
#include "multiplayer/MRemotePosInfoLook.h"
#include "play/PoolMatchUI.h"
#include "play/TestMatch.h"
#include "players/OverPocketNominationManager.h"
#include "players/PoolPlayerExtendedPos.h"
#include "table/BallMarkersOptimal.h"

#include <gtest/gtest.h>
#include <set>

// Remembers what the seats do to it.
class WatchedMatch : public TestMatch {
public:
    std::vector<HitBallParams> hits;
    std::vector<PoolPlayerBase*> strikers;
    MRemotePosInfoLook aim; // the last report of somebody who plays, else of anybody

    // The two expectations hold for every strike in every test that uses this table: the balls are
    // at rest, and the player has already ended his playing state when the strike arrives. hits
    // and strikers grow together, so equal indices belong to the same strike.
    void PlayerHit(PoolPlayerBase& player, const HitBallParams& hit) override {
        EXPECT_FALSE(IsAnyBallMoving()) << "whoever rolls the balls sets them in motion";
        EXPECT_FALSE(player.isPlaying);
        strikers.push_back(&player);
        hits.push_back(hit);
        TestMatch::PlayerHit(player, hit);
    }
    void OnAimUpdate(const MRemotePosInfoLook& report) override {
        // A report from a player in turn replaces whatever is kept. One from a player who is not
        // in turn is taken only while none from a player in turn has been stored.
        if (report.isMyTurn || !aim.isMyTurn) aim = report;
    }
};

// No rules but one: potted balls are out.
class PottingGame : public PoolGameType {
public:
    std::set<PoolBall*> potted;

    void OnPlayerHitBall(PoolPlayerBase&, const HitBallParams& hit) override { match->ApplyForceToCue(hit); }
    // Only contacts with a pocket matter here. Cancelling the collision keeps the pocket from
    // pushing the ball back. The ball is stopped before it leaves the world, so it carries no
    // speed if Put brings it back.
    void OnCollision(KoruPhysics::Collision& collision) override {
        if (!collision.ContainsTag(PocketTag)) return;
        collision.isCanceled = true;
        KoruPhysics::PhysicsBody& body = *collision.CollidingBodyForTag(PoolBallTag).body;
        body.Stop();
        match->world->RemovePhysicsBody(&body);
        potted.insert(body.GetUserData<PoolBall>());
        body.GetUserData<PoolBall>()->inGame = false;
    }
};

// The controls that a person's fingers find: the whole picture to aim, a strip at its right edge for the
// power.
class FingerControls : public PoolMatchUI {
public:
    Camera* activeCamera() const override { return perspectiveCamera.Get(); }
    void SetPerspectiveCamera(Vector3 position) override {
        perspectiveCamera->GetTransform().SetPosition(position);
    }
};

// Two people at the game's own table, sharing one screen. Lay balls, start a turn, and touch:
//     PersonAtTable table;
//     table.StartTurn(0);
//     table.PullAndRelease(0.5f);
class PersonAtTable : public TestTable {
public:
    explicit PersonAtTable(const std::string& seat = "players/Person") {
        root.Add<InterfaceRoot>();
        // The camera has to be set before anything asks the controls for it, since activeCamera
        // and SetPerspectiveCamera both go through this pointer.
        controls.perspectiveCamera = &GetScene().Make("Camera").Add<Camera>();
        Copy(*SceneTemplates::Find("aiming/Controls"), &root).Get<AimingControls>()->GiveTo(controls);
        Copy(*SceneTemplates::Find("aiming/AimDisplay")).Get<AimingControls>()->GiveTo(controls);
        controls.ballMarkers = &marks.Add<BallMarkersOptimal>([this](BallMarkersOptimal& made) {
            made.markerTemplate = &marks.AddChild("Mark").Add<BallMarker>();
        });
        controls.overPocketNominationManager = &GetScene().Make("Pockets").Add<OverPocketNominationManager>();

        starter.ui = &controls;
        // The name is captured by value: match.seats keeps these functions, while the string
        // passed to the constructor may be a temporary.
        const auto person = [seat](SceneObject&) -> PoolPlayerBase& {
            return *Copy(*SceneTemplates::Find(seat)).Get<PoolPlayerExtendedPos>();
        };
        // The seats are in place before the two players are created, and the match and game know
        // each other before the cue ball is moved into play.
        match.seats = {person, person};
        game.Init(match, nullptr);
        match.Init(starter, game);
        match.CreatePlayer1();
        match.CreatePlayer2();
        match.cueBall->MoveInGame(match);
    }

    // The order of these members counts: the screen exists before the interface, and the
    // references below are bound before the constructor's body uses them.
    Screen screen{1280, 720};
    Interface widgets{app, input};
    SceneObject& root = GetScene().Make("Interface");
    SceneObject& marks = GetScene().Make("Marks"); // on the cloth
    FingerControls& controls = GetScene().Make("Controls").Add<FingerControls>();
    PottingGame& game = GetScene().Make("Game").Add<PottingGame>();
    WatchedMatch& match = GetScene().Make("Match").Add<WatchedMatch>();
    PoolPlayerExtendedPos& Seat(int seat) {
        // The cast is valid because both seats are copied from templates that must hold a
        // PoolPlayerExtendedPos.
        return static_cast<PoolPlayerExtendedPos&>(*match.GetPlayer(seat));
    }
    PoolBall& white() { return *match.cueBall; }

    PoolBall& AddBall(PoolBallType type, Vector3 place) {
        PoolBall& ball = match.CreateBall(1);
        ball.Init(type, &match);
        ball.MoveInGame(match);
        Put(ball, place);
        config().ApplyPhysicsDefinitionsToWorld(*match.world);
        // Recorded last, so the start state contains the new ball at its place. Put alone does not
        // record, so a test that moves balls and relies on that state must do it itself.
        game.currentHit->stateAtStart.RecordStatesFromMatch(match);
        return ball;
    }
    void Put(PoolBall& ball, Vector3 place) { // back into play, if it was potted
        ball.inGame = true;
        match.world->AddPhysicsBody(&ball.body());
        // The height passed in is ignored, so tests can give 0 and the ball still rests on the
        // cloth. Body and scene object are set to the same place, since either may be read before
        // the next frame.
        place.y = config().ballY();
        ball.body().Stop();
        ball.body().currentTransform = {place, {}};
        ball.GetTransform().SetPosition(place);
    }

    // Plays the flight to the ball, too.
    void StartTurn(int seat, StartTurnParams turn = {}) {
        // The turn is a copy, so the player set here does not reach the caller's own parameters.
        turn.player = &Seat(seat);
        game.SetActivePlayerTag(seat);
        match.StartTurn(turn);
        Frames(180);
    }

    int MarkedBalls() const {
        return static_cast<int>(
            std::ranges::count_if(marks.GetAllBelow<BallMarker>(), &BallMarker::IsActive));
    }

    // The finger goes down on the power, and up when it is let go.
    void Pull(float power) {
        const Vector2 from{1212, 300};
        // Any power above 0 begins 6% along the way of 253 pixels. A power of 0.5 becomes 253 *
        // 0.53, about 134 pixels, and 1 the whole 253. A power of 0 only presses and holds,
        // without moving.
        const float way = power > 0 ? 253 * Lerp(0.06f, 1, power) : 0;
        Press(from, 7);
        for (int i = 1; i <= 10; i++)
            Move(from - Vector2{0, way * static_cast<float>(i) / 10}, 7);
    }
    bool IsSwinging() { return Seat(0).inDoHitBall || Seat(1).inDoHitBall; }
    void PullAndRelease(float power) {
        Pull(power);
        Release(7);
        // Runs until the swing is over. The limit of 120 frames keeps a swing that does not end
        // from hanging the test.
        for (int i = 0; i < 120 && IsSwinging(); i++)
            Frame();
    }
};
