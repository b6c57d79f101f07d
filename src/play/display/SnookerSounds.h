#pragma once

#include "base/EnumNames.h"
#include "base/Vector.h"

class PoolBall;
struct CollisionEvent;
struct HitInfo;

namespace KoruPhysics {
struct Collision;
}

namespace MatchDisplay {

class SnookerSounds {
public:
    enum class HitObject {
        Cue,
        PoolBall,
        Cushion,
        Lip,
        Pocket,
        Great,
        Good,
        Bad,
        Unknown,
        Foul,
        Won,
        Lost,
        ChangeTurn,
        SomethingGood,
        TimeoutStart,
        Clocktick5,
        Clocktick4,
        Clocktick3,
        Clocktick2,
        Clocktick1,
        Timeout,
        FoundOpponent
    };
    friend ENUM_NAMES(HitObject, Cue, PoolBall, Cushion, Lip, Pocket, Great, Good, Bad, Unknown, Foul, Won,
                      Lost, ChangeTurn, SomethingGood, TimeoutStart, Clocktick5, Clocktick4, Clocktick3,
                      Clocktick2, Clocktick1, Timeout, FoundOpponent);

    virtual ~SnookerSounds() = default;
    virtual void StartAmbience() {}
    virtual void StopAllSounds() {}
    virtual void CueHitBall(PoolBall& cueBall) {}
    virtual void CueHitBall(Vector3 cuePos, float velocity) {}
    virtual void OnCollision(const KoruPhysics::Collision&) {}
    virtual void OnBallPottedSound(const CollisionEvent& pot, HitInfo&, float matchProgress) {}
    virtual void PlaySoundType(HitObject, float intensity) {}
    virtual void PlaySoundTypePriority(HitObject, HitObject otherwise, float intensity) {}

    // A person's clock: each of the last five seconds ticks, and then his time is over.
    void TellTimeRemaining(float seconds, float before) {
        constexpr HitObject kinds[] = {HitObject::Timeout,    HitObject::Clocktick1, HitObject::Clocktick2,
                                       HitObject::Clocktick3, HitObject::Clocktick4, HitObject::Clocktick5};
        float left = 0;
        for (const HitObject kind : kinds) {
            if (before > left && seconds <= left) PlaySoundType(kind, 1);
            left++;
        }
    }
};

} // namespace MatchDisplay
