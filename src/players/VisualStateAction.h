#pragma once

#include "base/Range.h"
#include "engine/core/Curve.h"
#include "players/CueStroke.h"
#include "players/PlayerVisualState.h"

#include <functional>

// One movement of a player who is watched. It changes the pose from its start time on, by the clock of the
// queue that holds it.
class VisualStateAction {
public:
    enum class State { NotStarted, Running, Ended };

    explicit VisualStateAction(PlayerVisualState& visualState) : visualState(visualState) {}
    virtual ~VisualStateAction() = default;

    std::function<void()> onEnd;
    State state = State::NotStarted;
    float startTime = 0, duration = 0;
    int tag = 0; // for RemoveWithTag
    bool shouldBeRemoved = false;

    float endTime() const { return startTime + duration; }
    float TimeForProgress(float progress) const { return startTime + Clamp01(progress) * duration; }

    virtual void StartAction() {}
    virtual void UpdateAction(float localTime) = 0; // seconds since the start, up to the duration
    void EndAction() const {
        if (onEnd) onEnd();
    }

protected:
    PlayerVisualState& visualState;
};

// One value of the pose goes from here to there.
template<class T> class FromToVisualAction : public VisualStateAction {
public:
    FromToVisualAction(PlayerVisualState& visualState, T PlayerVisualState::*value)
        : VisualStateAction(visualState), value(value) {}

    bool useCurrentValueForStart = false;
    bool isEndValueRelativeToStart = false;
    const Curve* timeCurve = nullptr; // of the way; none: evenly
    T fromValue{}, toValue{};
    float speed = 0; // per second

    // Lasts as long as the way takes at that speed. Without a speed nothing changes.
    void Speed(float newSpeed, T from, T to) {
        if (!(newSpeed > 0)) return;
        speed = newSpeed;
        fromValue = from;
        toValue = to;
        duration = Way(from, to) / speed;
    }

    float GetNormalizedTime(float localTime) const {
        const float t = duration > 0 ? Clamp01(localTime / duration) : 0;
        return timeCurve ? timeCurve->Evaluate(t) : t;
    }
    void StartAction() override {
        if (useCurrentValueForStart) fromValue = visualState.*value;
    }
    void UpdateAction(float localTime) override {
        const T to = isEndValueRelativeToStart ? fromValue + toValue : toValue;
        visualState.*value = Between(fromValue, to, Clamp01(GetNormalizedTime(localTime)));
    }

protected:
    virtual float Way(T from, T to) const {
        if constexpr (std::is_same_v<T, float>)
            return std::fabs(to - from);
        else
            return Distance(from, to);
    }
    virtual T Between(T from, T to, float t) const { return Lerp(from, to, t); }

private:
    T PlayerVisualState::*const value;
};

template<auto value> class ChangeAction;
template<class T, T PlayerVisualState::*value> class ChangeAction<value> : public FromToVisualAction<T> {
public:
    explicit ChangeAction(PlayerVisualState& visualState) : FromToVisualAction<T>(visualState, value) {}
};
using ChangePowerAction = ChangeAction<&PlayerVisualState::power>;
using ChangePowerOffsetAction = ChangeAction<&PlayerVisualState::powerOffset>;
using ChangeStandingAction = ChangeAction<&PlayerVisualState::standupAngle>;
using ChangeDistanceFromTableAction = ChangeAction<&PlayerVisualState::distanceFromTable>;
using ChangeCuePositionAction = ChangeAction<&PlayerVisualState::cuePosition>;
using ChangeSpinAction = ChangeAction<&PlayerVisualState::spin>;

// The shorter way round.
class ChangeAimingAction : public ChangeAction<&PlayerVisualState::aimAngle> {
public:
    using ChangeAction::ChangeAction;

protected:
    float Way(float from, float to) const override { return std::fabs(DeltaAngle(from, to)); }
    float Between(float from, float to, float t) const override { return LerpAngle(from, to, t); }
};

// Practice strokes: the cue goes back and forth so many times.
class RockCueAction : public VisualStateAction {
public:
    using VisualStateAction::VisualStateAction;

    float repeats = 1; // fewer count as one
    const Curve* timeCurve = nullptr;
    bool useCurrentValueForStart = false;
    float startOffset = 0;
    FloatRange amplitudeRange;

    void StartAction() override;
    void UpdateAction(float localTime) override;
};

// The stroke itself. It lasts until the tip touches the ball; whoever sets a later time sees it run on.
class RealisticBallHitAction : public VisualStateAction {
public:
    RealisticBallHitAction(PlayerVisualState& visualState, const CueStroke& stroke)
        : VisualStateAction(visualState), stroke(stroke) {
        duration = stroke.durationTillHit();
    }

    void SetToTime(float time) { visualState.power = stroke.OffsetAt(time); }
    void UpdateAction(float localTime) override { SetToTime(localTime); }

private:
    const CueStroke stroke;
};
