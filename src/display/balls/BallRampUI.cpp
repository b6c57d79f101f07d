/*
 * Rolls potted balls into the rack and closes the gap when one leaves. AddBall queues a way for a
 * new ball, and Step carries the balls on: Dirty begins a way, Rolling follows it, Stopped rests,
 * and BeingRemoved counts down to Remove. The order of the list is the order in the rack from the
 * right, and the resting places, CanMove and Remove all build on it. Init has to come before
 * AddBall, which needs the starter.
 */
#include "display/balls/BallRampUI.h"

#include "base/Log.h"
#include "base/Vector3Ex.h"
#include "engine/core/GameClock.h"
#include "engine/render/MeshRenderer.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "table/PoolBall.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(BallRampUI)

using State = BallRampUI::RollingBall::State;

static PoolBallType TypeOf(const std::unique_ptr<BallRampUI::RollingBall>& ball) {
    return ball->ballUI.ball()->myType;
}

// -- Coming and going

void BallRampUI::Init(PoolStarter& newStarter) {
    starter = &newStarter;
    DestroyBalls();
}

void BallRampUI::Show() {
    Owner().SetActive(true);
    state = UIState::Enabling;
    UITools::StopAnimations(outAnimation);
    UITools::PlayAnimation(inAnimation);
    // One step at once, so that balls begin to move in the frame of showing.
    Step(GameClock::Current().Delta());
}

void BallRampUI::Hide() {
    // From here on OnCollision takes no more balls. The balls go at once, while the rack stays
    // until Step finds the out animation ended.
    state = UIState::Disabling;
    DestroyBalls();
    if (!Owner().IsActive()) return;
    UITools::StopAnimations(inAnimation);
    UITools::PlayAnimation(outAnimation);
}

// Switches without animations and, unlike Hide, keeps the balls in the list.
void BallRampUI::SetActive(bool active) {
    UITools::SetActive(ballRack, active);
    for (const auto& ball : rollingBalls)
        ball->ballUI.ball()->Owner().SetActive(active);
    state = active ? UIState::Enabled : UIState::Disabled;
}

void BallRampUI::DestroyBalls() {
    for (const auto& ball : rollingBalls)
        if (PoolBall* shown = ball->ballUI.ball()) shown->Owner().Destroy();
    rollingBalls.clear();
}

// -- Balls

void BallRampUI::OnCollision(const std::vector<CollisionEvent*>& events, const SimResult&) {
    // A pot that comes now is not kept for later; AddMissingBallsFromGameType can still add its
    // ball from the board.
    if (state == UIState::Disabled || state == UIState::Disabling) return;
    for (const CollisionEvent* event : events) {
        if (event->type != CollisionEvent::Type::BallPotted) continue;
        if (const PoolBall* ball = event->ball1 ? event->ball1.Get() : event->ball2.Get())
            AddBall(*ball);
        else
            Log::Error("BallRampUI: pot event without ball info");
    }
}

void BallRampUI::AddBall(const PoolBall& poolBall) {
    constexpr float places = 16;
    const Rect rack = ballRack->LocalRect();
    // A rack 640 wide gives a radius of 20, so that sixteen balls fill it.
    const float radius = rack.width / (2 * places);
    auto ball = std::make_unique<RollingBall>();
    ball->ballUI.Init(poolBall.myType, *starter,
                      {.parent = ballsContainer.Get(), .radius = radius, .renderQueue = renderQueForBalls});
    const PoolBall& shown = *ball->ballUI.ball();
    shown.GetTransform().SetLocalRotation(shown.GetTransform().LocalRotation() *
                                          Quaternion::Euler(347, 0, 0));
    shown.ballRenderer->GetTransform().SetLocalRotation(Quaternion::Euler(0, 90, 0)); // its number in front

    // Each ball in the list takes one diameter from the right end: with two there and a radius of
    // 20, taken is 80 and the third stops at xMax - 90. Balls about to leave count too, since
    // Remove later moves those behind them up.
    const float taken = static_cast<float>(rollingBalls.size()) * 2 * radius, front = -0.2f * radius;
    ball->lastExtremes = {{rack.xMin() - radius / 2, rack.Center().y, front},
                          {rack.xMax() - radius / 2 - taken, rack.Center().y, front}};
    ball->animationsStack = {ball->lastExtremes};
    rollingBalls.push_back(std::move(ball));
}

bool BallRampUI::Has(PoolBallType type) const { return std::ranges::count(rollingBalls, type, TypeOf) > 0; }

void BallRampUI::RemoveBall(PoolBall& ball) {
    // Compares types, not objects, so the ball may be the one on the table or the one in the rack.
    // It is only marked; Step begins the removal once it has stopped.
    const auto found = std::ranges::find(rollingBalls, ball.myType, TypeOf);
    if (found != rollingBalls.end()) (*found)->deleteWhenStopped = true;
}

void BallRampUI::AddMissingBallsFromGameType() {
    if (!starter || !starter->match) return;
    // Brings the rack in line with the board as it was at the start of the current hit: balls out
    // of the game are added if they are not here, and those here that are not among them are
    // marked to leave.
    const BoardState& board = starter->match->gameType->currentHit->stateAtStart;
    std::vector<PoolBallType> potted;
    for (const BallState& state : board.state) {
        if (state.isInGame || !state.ball) continue;
        potted.push_back(state.ball->myType);
        if (!Has(potted.back())) AddBall(*state.ball);
    }
    for (const auto& ball : rollingBalls)
        if (!std::ranges::count(potted, TypeOf(ball))) RemoveBall(*ball->ballUI.ball());
}

// -- Every frame

void BallRampUI::Step(float seconds) {
    if (state == UIState::Disabled) return;
    for (size_t i = 0; i < rollingBalls.size(); i++) {
        RollingBall& ball = *rollingBalls[i];
        if (ball.state == State::Stopped && ball.deleteWhenStopped) {
            ball.state = State::BeingRemoved;
            ball.removalTime = 0;
        } else if (ball.state == State::BeingRemoved) {
            ball.removalTime += seconds;
            // Remove erases this entry and the next ball takes its index, so i steps back to give
            // that ball its turn in this frame. At 0 it wraps around, and the loop's i++ brings it
            // back to 0.
            if (ball.removalTime >= secondsUntillRemovalOfCue) Remove(i--);
        } else if (ball.state != State::Stopped) {
            Roll(i, seconds);
        }
    }
    const auto hasEnded = [](const Ref<UIAnimationElement>& animation) {
        return !animation || !animation->isPlaying();
    };
    // This comes after the loop because switching off the owner leads to OnDisabled, which empties
    // the list.
    if (state == UIState::Disabling && hasEnded(outAnimation)) {
        state = UIState::Disabled;
        Owner().SetActive(false);
    } else if (state == UIState::Enabling && hasEnded(inAnimation)) {
        state = UIState::Enabled;
    }
}

// Where there is a parent, that one turns, and the renderer keeps the rotation that AddBall gave
// it.
Transform& BallRampUI::RollingBall::Turning() const {
    const PoolBall& ball = *ballUI.ball();
    return ball.ballRendererParent ? ball.ballRendererParent->transform : ball.ballRenderer->GetTransform();
}

void BallRampUI::RollingBall::SetVisible(bool visible) const {
    const PoolBall& ball = *ballUI.ball();
    ball.ballRenderer->SetOn(visible);
    if (ball.shadowRenderer) ball.shadowRenderer->SetOn(visible);
}

// The ball ahead must have left the place where this one starts.
bool BallRampUI::CanMove(size_t index) const {
    if (index == 0) return true;
    const PoolBallUI& ahead = rollingBalls[index - 1]->ballUI;
    // With a radius of 20 the ball ahead must be more than 40 away. Balls potted together thus
    // come in one after another.
    return Distance(ahead.ball()->GetTransform().LocalPosition(),
                    rollingBalls[index]->animationsStack.front().begin) > 2 * ahead.radius();
}

void BallRampUI::Roll(size_t index, float seconds) {
    RollingBall& ball = *rollingBalls[index];
    const RollingBall::Pair way = ball.animationsStack.front();
    Transform& place = ball.ballUI.ball()->GetTransform();
    // Done before CanMove is asked, so a ball that has to wait already stands at its start, with
    // nothing covered yet.
    if (ball.state == State::Dirty) {
        ball.state = State::Rolling;
        ball.covered = 0;
        ball.startRotation = ball.Turning().LocalRotation();
        place.SetLocalPosition(way.begin);
    }
    if (!CanMove(index)) return;
    ball.SetVisible(true);
    ball.covered += seconds * velocity;

    const float length = Distance(way.begin, way.end);
    // A way without length counts as finished, which avoids dividing by zero.
    float part = length > 0 ? Clamp01(ball.covered / length) : 1;
    // The curve changes only the place, while the end of the way depends on the distance covered.
    // It has to give 1 at 1, or the ball rests short of its place.
    if (useCurve) part = Clamp01(timeCurve(part));
    place.SetLocalPosition(Lerp(way.begin, way.end, part));
    // It rolls without slipping, and comes to rest as it was before.
    const float left = -length / ball.ballUI.radius() * (1 - part);
    // With a length of 400, a radius of 20 and half the way done, left is -10 radians. It shrinks
    // to 0 at the end, which leaves startRotation.
    ball.Turning().SetLocalRotation(Quaternion::AngleAxis(left * radiansToDegrees, {0, 0, -1}) *
                                    ball.startRotation);
    if (ball.covered < length) return;
    ball.animationsStack.erase(ball.animationsStack.begin());
    // Dirty makes the next frame begin the following way from its own start.
    ball.state = ball.animationsStack.empty() ? State::Stopped : State::Dirty;
}

// Those behind it close up.
void BallRampUI::Remove(size_t index) {
    for (size_t i = index + 1; i < rollingBalls.size(); i++) {
        RollingBall& behind = *rollingBalls[i];
        // The new way begins where the last queued one ends, not where the ball is now: with an
        // end at 300 and a radius of 20 it leads to 340. A ball still rolling gets to it after its
        // present way.
        const Vector3 begin = behind.lastExtremes.end;
        behind.lastExtremes = {begin, begin + Vector3{2 * behind.ballUI.radius(), 0, 0}};
        behind.animationsStack.push_back(behind.lastExtremes);
        // Only a resting ball needs waking. One that is BeingRemoved keeps its state, and so its
        // countdown.
        if (behind.state == State::Stopped) behind.state = State::Dirty;
    }
    rollingBalls[index]->ballUI.ball()->Owner().SetActive(false);
    rollingBalls[index]->ballUI.ball()->Owner().Destroy();
    rollingBalls.erase(rollingBalls.begin() + static_cast<std::ptrdiff_t>(index));
}
