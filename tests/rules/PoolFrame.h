#pragma once

#include "engine/render/Camera.h"
#include "engine/text/Format.h"
#include "play/ActionManager.h"
#include "play/PoolMatchUI.h"
#include "play/display/Moments.h"
#include "play/display/ReplayShotMini.h"
#include "play/display/RewindRequest.h"
#include "play/shots/ShownShot.h"
#include "rules/HandedShots.h"
#include "rules/eightball/ActionEightBallGameType.h"
#include "rules/framework/RulesConfig.h"

#include <gtest/gtest.h>

// A frame of pool whose shots are written in words, or struck and left to the physics.

// A shot that is known beforehand, or else is left to the physics.
class PlayedShot : public ActionBase {
public:
    PlayedShot(PoolMatch& match, ShownShot shot, std::optional<std::string> written)
        : match(match), shot(std::move(shot)), written(std::move(written)) {}

    void Start(ActionManager& startedBy) override {
        ActionBase::Start(startedBy);
        if (written)
            HandedShots(match).Write(*match.gameType->currentHit, *written);
        else
            Simulate();
        match.OnShotComplete(false);
        EndAction();
        if (shot.onComplete) shot.onComplete();
    }

private:
    void Simulate() {
        match.world->onCollision.Add<&PlayedShot::OnCollision>(*this);
        match.ApplyForceToCue(shot.hit);
        for (int step = 0; step < 400 && match.IsAnyBallMoving(); step++)
            match.world->Step(0.5f, 1.0f / 60, 0);
        match.world->onCollision.Remove<&PlayedShot::OnCollision>(*this);
    }
    void OnCollision(KoruPhysics::Collision& collision) {
        HitInfo& hit = *match.gameType->currentHit;
        auto* ball1 = collision.collidingBody1()->GetUserData<PoolBall>();
        auto* ball2 = collision.collidingBody2()->GetUserData<PoolBall>();
        if (collision.ContainsTag("Pocket")) {
            collision.isCanceled = true;
            PoolBall& ball = ball1 ? *ball1 : *ball2;
            hit.BallPotted(ball, *collision.OtherBody(&ball.body()));
            ball.body().Stop();
            ball.MoveOutOfGame(match, false);
        } else if (ball1 && ball2) {
            hit.BallHitBall(*ball1, *ball2, collision);
        } else if (ball1 || ball2) {
            PoolBall& ball = ball1 ? *ball1 : *ball2;
            hit.BallHitSide(ball, *collision.OtherBody(&ball.body()));
        }
    }

    PoolMatch& match;
    ShownShot shot;
    std::optional<std::string> written;
};

class PlayedMatch : public TestMatch {
public:
    std::optional<std::string> nextShot;
    std::string result;
    std::shared_ptr<HitInfo> shownAgain;
    Completion<> onShownAgain;
    float greynessWhileTakenBack = 0;

    void ReplayLastShot(ActionManager&, std::shared_ptr<HitInfo> shot, Completion<> onComplete,
                        bool) override {
        shownAgain = std::move(shot);
        onShownAgain = std::move(onComplete);
    }
    void RewindLastShot(ActionManager&, Completion<> onComplete) override {
        if (ui && ui->perspectiveCamera) greynessWhileTakenBack = ui->perspectiveCamera->view.grayscale;
        onComplete();
    }
    std::shared_ptr<ActionBase> CreateShotAction(const ShownShot& shot) override {
        return std::make_shared<PlayedShot>(*this, shot, std::exchange(nextShot, {}));
    }
    void OnGameFinished(bool isPlayerWinner) override { result = isPlayerWinner ? "win" : "lose"; }
};

class Seat : public PoolPlayerBase {
public:
    bool isHuman = true;
    bool isHumanPlayer() const override { return isHuman; }
    void StartTurn(PoolBall&, const StartTurnParams& turn) override {
        isPlaying = true;
        turnParams = turn;
    }
    void StopTurn() override { isPlaying = false; }
};

// Shows messages one at a time and holds each back until it is let go; so it does with the offer to take a
// shot back.
class HeldDisplay : public Component,
                    public MatchDisplay::Moments,
                    public MatchDisplay::RewindRequest,
                    public MatchDisplay::ReplayShotMini {
public:
    std::string shown; // "Foul 1: Potted Cue Ball!, ball in hand": the seat whose turn it is
    Completion<> onShown;
    Completion<MatchDisplay::RewindAnswer> onAnswer;

    void Tell(const PoolMatch&, const MatchDisplay::Moment& moment, Completion<> onRead) override {
        shown = EnumText(moment.kind) + " " + std::to_string(moment.seat) +
                (moment.what.empty() ? "" : ": " + moment.what) +
                (moment.isBallInHand ? ", ball in hand" : "") + (moment.isOnEight ? ", on the eight" : "");
        onShown = std::move(onRead);
    }
    void Show(const MatchDisplay::RewindOffer&, Completion<MatchDisplay::RewindAnswer> answer) override {
        onAnswer = std::move(answer);
    }

    MatchDisplay::ReplayShotMini::Offer offer;
    Completion<bool> onAgain;
    void Show(const MatchDisplay::ReplayShotMini::Offer& newOffer, Completion<bool> answer) override {
        offer = newOffer;
        onAgain = std::move(answer);
    }
    void Hide() override { onAgain.Clear(); }
};

class PoolFrame : public testing::Test {
protected:
    void Begin(RulesName rules, int numBalls = 15) {
        PoolGameParams& params = *table.starter.gameParams;
        params.rulesName = rules;
        params.numBalls = numBalls;
        params.numLines = 5;
        using Rack = PoolGameParams::RedsConfiguration;
        params.redsConfiguration = rules == RulesName::NineBallRules ? Rack::Diamond : Rack::Triangle;
        table.GetScene().Make("Rules").Add<FoulRules>().GiveRuleSet(rules, game);
        for (const bool isHuman : {true, isOpponentHuman})
            match.seats.push_back([isHuman](SceneObject& object) -> PoolPlayerBase& {
                return object.Add<Seat>([isHuman](Seat& seat) { seat.isHuman = isHuman; });
            });
        game.Init(match, nullptr);
        match.Init(table.starter, game);
        Release();
    }
    void ShowDisplay() {
        display = &table.GetScene().Make("Display").Add<HeldDisplay>();
        PoolMatchUI& ui = match.Owner().Add<PoolMatchUI>();
        table.starter.ui = &ui;
        ui.moments.Set(display);
        ui.rewindRequest.Set(display);
        ui.replayShotMini.Set(display);
    }
    void Release() {
        if (display) display->onShown();
    }

    // Whoever is at the table strikes; the answer tells how the next turn begins.
    std::string Play(const std::string& shot) {
        match.nextShot = shot;
        return Strike({});
    }
    std::string Strike(HitBallParams hit) {
        if (display) display->shown.clear();
        PoolPlayerBase& player = *match.GetActivePlayer();
        if (hit.cueBallPosition == Vector3{}) hit.cueBallPosition = CuePlace();
        EXPECT_TRUE(player.isPlaying);
        player.isPlaying = false;
        player.MatchHitBall(hit);
        Release();
        return Turn();
    }
    Vector3 CuePlace() const { return match.cueBall->body().currentTransform.position; }
    std::string Turn() const {
        if (!match.result.empty()) return match.result;
        const PoolPlayerBase& player = *match.GetActivePlayer();
        if (!player.isPlaying) return "waiting";
        return Text::Format("seat {0} +{1}{2}", player.playerTag, game.currentHit->additionalTime,
                            player.turnParams.canMoveCueBall ? " ball in hand" : "");
    }
    std::string Group(int seat) const { return EnumText(game.currentHit->PoolBallGroupForPlayer(seat)); }

    TestTable table;
    PlayedMatch& match = table.GetScene().Make("Match").Add<PlayedMatch>();
    ActionEightBallGameType& game = table.GetScene().Make("Game").Add<ActionEightBallGameType>();
    HeldDisplay* display = nullptr;
    bool isOpponentHuman = false;
};
