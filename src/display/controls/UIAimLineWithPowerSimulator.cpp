/*
 * Plays a strike in a simulator of its own and draws the balls' ways as splines. Simulate starts
 * the cue ball's first track, and the simulator then calls back: OnStepStart and OnStepComplete
 * add points, and OnCollision ends tracks or starts new ones. At the first contact the initial
 * track gives way to a rebound track for the cue ball and, if a ball was hit, one for that ball.
 * The run may go on while a track is active.
 */
#include "display/controls/UIAimLineWithPowerSimulator.h"

#include "base/Vector3Ex.h"
#include "engine/data/Copy.h"
#include "play/PoolGameType.h"
#include "table/PoolBall.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UISplineSprite.h"

#include <algorithm>

DESCRIBED(UIAimLineWithPowerSimulator)

using KoruPhysics::Collision;
using KoruPhysics::PhysicsBody;
using KoruPhysics::PhysicsWorld;

void UIAimLineWithPowerSimulator::Hide() {
    UITools::SetActive(splineTemplate, false);
    UITools::SetActive(splines, false);
    usedSplines = 0;
}

void UIAimLineWithPowerSimulator::Simulate(const PhysicsWorld& world, const PoolBall& cueBall,
                                           const KoruPhysics::MotionParams& motion) {
    // Sets usedSplines back to 0, so the lines below take the sprites of the last strike again. It
    // has to come before the first StartTrack.
    Hide();
    isSymOver = false;
    for (BallTrack& track : allTracks)
        track.isActive = false;
    simulator.InitFromWorld(world, &cueBall.body());
    PhysicsBody* struck = simulator.cueBallBody;
    if (!struck || !splineTemplate) return;
    StartTrack(initialCueTrack, *struck, struck->currentTransform.position);
    struck->ApplyForce(motion);
    simulator.Simulate(*this);
}

// -- Lines

UISplineSprite& UIAimLineWithPowerSimulator::GetNewSpline() {
    // Grows only when the sprites made so far are all in use. A strike needs three at most: one up
    // to the first contact and two after it.
    if (usedSplines == splines.size())
        splines.emplace_back(&Copy(*splineTemplate, splineTemplate->Owner().Parent()));
    UISplineSprite& line = *splines[usedSplines++];
    line.Owner().SetActive(true);
    line.ClearPoints();
    return line;
}

void UIAimLineWithPowerSimulator::StartTrack(BallTrack& track, PhysicsBody& body, Vector3 position) {
    // Replaces the whole track, so isMovingAtStart is false again. A track begun by a collision
    // within a step therefore can't count as stopped before the next OnStepStart.
    track = {.isActive = true, .spline = &GetNewSpline(), .body = &body};
    AddPoint(track, position);
}

void UIAimLineWithPowerSimulator::EndTrack(BallTrack& track, const Collision& collision) {
    AddPoint(track, collision.CollidingBodyForBody(track.body).transformAtCollision.position);
    track.isActive = false;
}

// Brings a ball's position to the height of the sprite. Distances are measured between points
// treated this way, so the height of the ball's centre doesn't count.
Vector3 UIAimLineWithPowerSimulator::OnLine(const BallTrack& track, Vector3 position) {
    return Vector3Ex::OnGround(position, track.spline->GetTransform().Position().y);
}

void UIAimLineWithPowerSimulator::AddPoint(BallTrack& track, Vector3 position) {
    track.lastPointWorld = OnLine(track, position);
    track.spline->AddPointWorld(track.lastPointWorld);
}

// -- While it is played

bool UIAimLineWithPowerSimulator::ShouldContinue() {
    return !isSymOver && std::ranges::any_of(allTracks, &BallTrack::isActive);
}

void UIAimLineWithPowerSimulator::OnStepStart(PhysicsWorld&) {
    for (BallTrack& track : allTracks)
        if (track.isActive) track.isMovingAtStart = track.body->myMotion.isMoving();
}

void UIAimLineWithPowerSimulator::OnStepComplete(PhysicsWorld&) {
    for (BallTrack& track : allTracks) {
        if (!track.isActive) continue;
        const Vector3 position = track.body->currentTransform.position;
        // Asks for motion at the start of the step, so a ball at rest doesn't add the same point
        // again and again.
        const bool hasStopped =
            track.isMovingAtStart && track.body->isActive && !track.body->myMotion.isMoving();
        // Compares squares: at 0.1 a new point needs about 0.32 units of way. A ball that stops
        // sooner still gets its last point, or the line would end short of it.
        if (hasStopped ||
            (OnLine(track, position) - track.lastPointWorld).SqrMagnitude() >= minDistanceBetweerLines)
            AddPoint(track, position);
    }
}

void UIAimLineWithPowerSimulator::OnCollision(Collision& collision) {
    // Leaves in either case. If the first contact went on to the checks below, it would at once
    // end the tracks that it has just started.
    if (initialCueTrack.isActive) {
        if (collision.ContainsBody(initialCueTrack.body)) OnFirstContact(collision);
        return;
    }
    // Both this check and the next can hold for one collision, when the two balls meet again; then
    // both lines end there.
    if (cueReboundTrack.isActive && collision.ContainsBody(cueReboundTrack.body)) {
        EndTrack(cueReboundTrack, collision);
        cueReboundTrack.body->isActive = false;
    }
    if (objectReboundTrack.isActive && collision.ContainsBody(objectReboundTrack.body)) {
        EndTrack(objectReboundTrack, collision);
        objectReboundTrack.body->isActive = false;
    }
}

void UIAimLineWithPowerSimulator::OnFirstContact(Collision& collision) {
    PhysicsBody& cueBall = *initialCueTrack.body;
    EndTrack(initialCueTrack, collision);
    const KoruPhysics::CollidingBody& other = collision.OtherCollidingBody(&cueBall);
    // A cue ball that goes straight into a pocket has no way onward, so no rebound track starts
    // and ShouldContinue ends the run.
    if (other.body->tag == PoolGameType::PocketTag) {
        isSymOver = collision.isCanceled = true;
        cueBall.isActive = false;
        return;
    }
    // Any other body, such as a cushion, gets no line; then only the cue ball's way goes on.
    if (other.body->tag == PoolGameType::PoolBallTag)
        StartTrack(objectReboundTrack, *other.body, other.transformAtCollision.position);
    StartTrack(cueReboundTrack, cueBall,
               collision.CollidingBodyForBody(&cueBall).transformAtCollision.position);
}
