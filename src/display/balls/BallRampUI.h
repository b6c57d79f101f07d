#pragma once

#include "play/display/BallRampUI.h"
#include "table/PoolBallUI.h"
#include "ui/animation/UIAnimationElement.h"

#include <memory>
#include <vector>

class UISprite;

// The rack that potted balls roll into: from the left end until they rest against those that are there. Only
// modes that ask for it show it.
class BallRampUI : public Component, public MatchDisplay::BallRampUI {
public:
    Ref<SceneObject> ballsContainer; // in the space of the rack
    Ref<UISprite> ballRack;          // as long as sixteen balls
    Ref<UIAnimationElement> inAnimation, outAnimation;
    float velocity = 500;                   // units a second
    float secondsUntillRemovalOfCue = 0.5f; // that a ball stays before it goes
    int renderQueForBalls = 5000;
    bool useCurve = false;
    Curve timeCurve; // of the way of each ball
    FIELDS(BallRampUI, Component, ballsContainer, ballRack, inAnimation, outAnimation, velocity,
           secondsUntillRemovalOfCue, renderQueForBalls, useCurve, timeCurve)

    enum class UIState { Enabled, Disabled, Enabling, Disabling };
    UIState state = UIState::Disabled;

    // One ball on its way. Index 0 is the one at the right end.
    struct RollingBall {
        enum class State { Dirty, Rolling, BeingRemoved, Stopped };
        struct Pair {
            Vector3 begin, end;
        };
        PoolBallUI ballUI;
        State state = State::Dirty;
        bool deleteWhenStopped = false;
        std::vector<Pair> animationsStack; // the ways still to roll
        Pair lastExtremes;                 // the last of them
        float covered = 0;                 // of the first
        float removalTime = 0;
        Quaternion startRotation;

        Transform& Turning() const;
        void SetVisible(bool visible) const;
    };
    const std::vector<std::unique_ptr<RollingBall>>& RollingBalls() const { return rollingBalls; }

    void Init(PoolStarter& newStarter) override;
    void Show() override;
    void Hide() override;
    void SetActive(bool active) override;
    void OnCollision(const std::vector<CollisionEvent*>& events, const SimResult& simResult) override;
    void AddBall(const PoolBall& poolBall);
    void RemoveBall(PoolBall& ball) override; // it leaves once it has stopped
    void AddMissingBallsFromGameType() override;
    void DestroyBalls() override;

private:
    void OnFrame(float seconds) override { Step(seconds); }
    void OnDisabled() override { DestroyBalls(); }
    void Step(float seconds);
    bool CanMove(size_t index) const;
    void Roll(size_t index, float seconds);
    void Remove(size_t index);
    bool Has(PoolBallType type) const;

    Ref<PoolStarter> starter;
    std::vector<std::unique_ptr<RollingBall>> rollingBalls;
};
