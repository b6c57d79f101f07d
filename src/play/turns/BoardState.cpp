/*
 * Copies the live balls of a match into a list of states and puts them back, either fully with
 * their physics or only as a picture. The states refer to the live balls, so restoring writes into
 * the same objects that were recorded. Balls that the list does not know are taken out of play
 * first.
 */
#include "play/turns/BoardState.h"

#include "engine/core/SceneObject.h"
#include "engine/render/MeshRenderer.h"
#include "play/PoolMatch.h"
#include "table/PoolBall.h"
#include "table/TableConfig.h"

#include <algorithm>

void BallState::SetFromBall(PoolBall& liveBall) {
    ball = &liveBall;
    isInGame = liveBall.inGame;
    transform = liveBall.body().currentTransform;
    isTypeSet = true;
    ballType = liveBall.myType;
}

void BallState::SetBallToState(PoolMatch& match) const {
    // The move in or out of play goes first, so that the recorded transform, written below, has
    // the last word on the ball's place.
    if (isInGame)
        ball->MoveInGame(match);
    else
        ball->MoveOutOfGame(match, false);
    KoruPhysics::PhysicsBody& body = ball->body();
    match.RemoveFallingBody(body);
    body.Stop();
    body.currentTransform = transform;
    // A state that was not filled by SetFromBall leaves the ball its present type.
    if (isTypeSet) ball->myType = ballType;
}

BallState BallState::Clone() const {
    BallState clone = *this;
    clone.userData = nullptr;
    return clone;
}

void BoardState::RecordStatesFromMatch(PoolMatch& match) {
    state.clear();
    for (const Ref<PoolBall>& ball : match.balls)
        state.emplace_back().SetFromBall(*ball);
}

void BoardState::SetState(PoolMatch& match) const {
    for (const Ref<PoolBall>& ball : match.balls) {
        if (std::ranges::find(state, ball, &BallState::ball) != state.end()) continue;
        ball->MoveOutOfGame(match, false); // it came with a later rack
        match.RemoveFallingBody(ball->body());
    }
    for (const BallState& ballState : state)
        ballState.SetBallToState(match);
    match.KeepBallsInOrder();
}

void BoardState::SetTransforms(const TableConfig& tableConfig) const {
    for (const BallState& ballState : state) {
        Vector3 position = ballState.transform.position;
        // The height comes from the table, so a ball recorded while dropping is still drawn at
        // ball height.
        position.y = tableConfig.ballY();
        ballState.ball->GetTransform().SetPosition(position);
        ballState.ball->ballRenderer->GetTransform().SetRotation(ballState.transform.rotation);
        ballState.ball->Owner().SetActive(ballState.isInGame);
    }
}

void BoardState::CopyFrom(const BoardState& other) {
    // Clearing the list would otherwise empty the source before it is read.
    if (this == &other) return;
    state.clear();
    for (const BallState& ballState : other.state)
        state.push_back(ballState.Clone());
}

BoardState BoardState::Clone() const {
    BoardState clone;
    clone.CopyFrom(*this);
    clone.score = score;
    return clone;
}

// The pointer leads into the list, so recording or copying into this board makes it invalid. Null
// when the ball was not recorded.
BallState* BoardState::GetBallState(const PoolBall* ball) {
    const auto found = std::ranges::find_if(state, [&](const BallState& s) { return s.ball == ball; });
    return found == state.end() ? nullptr : &*found;
}

BallState* BoardState::GetCueBallState() {
    // Goes by the type the ball has now, not by the recorded one.
    const auto found = std::ranges::find_if(
        state, [](const BallState& s) { return s.ball->myType == PoolBallType::CueBall; });
    return found == state.end() ? nullptr : &*found;
}

int BoardState::numBallsInGame() const {
    return static_cast<int>(std::ranges::count_if(
        state, [](const BallState& s) { return s.ball->inGame && s.ball->myType != PoolBallType::CueBall; }));
}
