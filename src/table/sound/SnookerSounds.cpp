/*
 * Chooses a sound for each touch, stroke or piece of news by the two kinds of object and a speed,
 * and plays it on a shared ring of audio sources. Cue strokes and touches other than ball on ball
 * sound at once. Touches between balls, and news told through PlaySoundType, wait in `touches` and
 * `told` until OnLateFrame, which thins them out and spaces them. The queues hold pointers to
 * configs, so the configs must stay where they are until then.
 */
#include "table/sound/SnookerSounds.h"

#include "base/Vector3Ex.h"
#include "cues/PoolCueConfig.h"
#include "engine/animation/Animator.h"
#include "engine/core/GameClock.h"
#include "engine/core/Scene.h"
#include "engine/data/Copy.h"
#include "physics/Collision.h"
#include "play/PoolMatchUI.h"
#include "table/PoolBall.h"
#include "table/sound/SoundingBody.h"

#include <algorithm>
#include <functional>
#include <ranges>
#include <utility>

DESCRIBED(SoundingBody)
DESCRIBED(SnookerSounds)

using Vector3Ex::OnGround;

FloatRange SnookerSounds::SoundConfig::velocityRange() const {
    if (!isRelativeToCueStrength) return vRange;
    // A relative range is in shares of the fastest stroke: 0.25 to 0.5 means 2 to 4 if that is 8.
    const float fastest = PoolCueConfig::instance()->MaxSpeed();
    return {vRange.min * fastest, vRange.max * fastest};
}

bool SnookerSounds::SoundConfig::IsFor(HitObject a, HitObject b) const {
    return (hitObject1 == a && hitObject2 == b) || (hitObject1 == b && hitObject2 == a);
}

SnookerSounds::HitObject SnookerSounds::GetHitObject(const KoruPhysics::PhysicsBody& body) {
    // A body's own SoundingBody goes before its tag, so a tagged body can still sound like
    // something else.
    if (const auto* sounding = body.GetUserData<SoundingBody>()) return sounding->soundsLike;
    if (body.tag == "PoolBall") return HitObject::PoolBall;
    if (body.tag == "TableCollidersRail") return HitObject::Cushion;
    if (body.tag == "TableCollidersLip") return HitObject::Lip;
    if (body.tag == "Pocket") return HitObject::Pocket;
    return HitObject::Unknown;
}

const SnookerSounds::SoundConfig* SnookerSounds::GetSoundConfig(float velocity, HitObject object1,
                                                                HitObject object2) const {
    const SoundConfig* nearest = nullptr;
    float least = 0;
    for (const SoundConfig& config : soundConfigs) {
        if (!config.IsFor(object1, object2)) continue;
        const FloatRange range = config.velocityRange();
        // A speed outside all ranges still finds the nearest one: with 0 to 1 and 3 to 5, a speed
        // of 1.5 takes the first. On a tie the earlier config wins, so order matters where ranges
        // overlap. Null means that no config is for this pair.
        const float distance = range.isIncluding(velocity) ? 0
                                                           : std::min(std::fabs(velocity - range.min),
                                                                      std::fabs(velocity - range.max));
        if (nearest && distance >= least) continue;
        nearest = &config;
        least = distance;
    }
    return nearest;
}

void SnookerSounds::OnEnabled() {
    if (auto* display = GetScene().Find<PoolMatchUI>()) display->sounds.Set(this);
}

// -- Playing

void SnookerSounds::MakeSources() {
    if (!audioSourceTemplate) return;
    // Runs before each sound but copies only what the ring still lacks.
    while (static_cast<int>(pool.size()) < poolSize) {
        AudioSource& source = Copy(*audioSourceTemplate, &Owner());
        source.Owner().SetActive(true);
        pool.push_back(&source);
    }
}

AudioSource* SnookerSounds::NextSource(Vector3 position, const SoundConfig& config) {
    MakeSources();
    if (pool.empty()) return nullptr;
    // Sources are taken in turn, whether or not they still play: with four, the fifth sound gets
    // the same one as the first.
    AudioSource* source = pool[audioIndex++ % pool.size()].Get();
    if (!source) return nullptr;
    source->group = config.audioMixerGroup;
    source->pitch = config.IsTouch() ? Variations::Pitch() : 1;
    source->GetTransform().SetLocalPosition(Vector3Ex::IsNaN(position) ? Vector3() : OnGround(position));
    return source;
}

void SnookerSounds::PlaySound(Vector3 position, const SoundConfig* config, float velocity, float delay) {
    if (!config) return;
    // The choice of variation is remembered by the address of the clip list, so moving a config in
    // memory would lose it.
    const auto play = [&](const Clips& clips, float volume, float after) {
        if (clips.empty()) return;
        if (AudioSource* source = NextSource(position, *config))
            source->PlayOneShot(clips[variations[&clips].Next(static_cast<int>(clips.size()))], volume,
                                delay + after);
    };
    // Equal ends mean that the fixed volume counts. Otherwise a speed of 3 in a range of 2 to 4
    // gives 0.6 from volumes of 0.2 to 1.
    const bool isSpeedHeard = config->volumeRange.min != config->volumeRange.max;
    play(config->clips,
         isSpeedHeard ? config->volumeRange.Lerp(config->velocityRange().InverseLerp(velocity))
                      : config->volume,
         0);
    if (config->delayedClips.empty()) return;
    const SoundConfig::DelayedClip& next =
        config->delayedClips[Chance::Looks().Range(0, static_cast<int>(config->delayedClips.size()))];
    play(next.clips, next.volume, next.delay);
}

void SnookerSounds::Tell(const SoundConfig* config, float intensity) {
    if (!config || config->clips.empty()) return;
    // The rest runs from the telling, not from the playing. News that comes too early returns
    // before the erasing below, so it doesn't push out what already waits.
    if (config->rest > 0) {
        const float now = GameClock::Current().Time();
        if (now < restUntil[config]) return;
        restUntil[config] = now + config->rest;
    }
    const auto isOne = [&](const News& earlier) {
        return earlier.config == config || (earlier.config->audioMixerGroup == SoundGroup::Crowd &&
                                            config->audioMixerGroup == SoundGroup::Crowd);
    };
    // The latest news replaces an earlier one of the same config, and of the guests only one
    // reaction is kept.
    std::erase_if(told, isOne);
    told.push_back({config, intensity});
}

void SnookerSounds::OnLateFrame(float) {
    PlayTouches();
    constexpr float apart = 0.45f; // seconds
    float delay = 0;
    // The queue is emptied before anything plays. Two announcements and a cheer start at 0, 0.45
    // and 0 seconds: guests don't wait for the others, nor hold them up.
    for (const News& news : std::exchange(told, {})) {
        const bool isFromGuests = news.config->audioMixerGroup == SoundGroup::Crowd;
        PlaySound({}, news.config, news.intensity, isFromGuests ? 0 : delay);
        if (!isFromGuests) delay += apart;
    }
}

void SnookerSounds::PlaySoundType(HitObject type, float intensity) {
    Tell(GetSoundConfig(intensity, type, type), intensity);
}

void SnookerSounds::PlaySoundTypePriority(HitObject type1, HitObject type2, float intensity) {
    // As any speed finds the nearest config, the second type gets its turn only if the first has
    // no config at all. A first one that is resting or has no clips leaves silence.
    const SoundConfig* first = GetSoundConfig(intensity, type1, type1);
    Tell(first ? first : GetSoundConfig(intensity, type2, type2), intensity);
}

void SnookerSounds::StartAmbience() {
    if (ambience) ambience->Play();
}

void SnookerSounds::StopAllSounds() {
    // The queues go first, or the next late frame would start what was just stopped. Rests run on.
    told.clear();
    touches.clear();
    for (const Ref<AudioSource>& source : pool)
        if (source) source->Stop();
    if (ambience) ambience->Stop();
}

// -- What happens at the table

void SoundingBody::OnHit() {
    if (auto* animator = Get<Animator>()) animator->Play("hit");
}

// Takes the speed that the ball has now, so the stroke must already have set it moving.
void SnookerSounds::CueHitBall(PoolBall& cueBall) {
    const KoruPhysics::PhysicsBody& body = cueBall.body();
    CueHitBall(body.currentTransform.position, body.myMotion.velocity.Magnitude());
}

void SnookerSounds::CueHitBall(Vector3 cuePos, float velocity) {
    PlaySound(cuePos, GetSoundConfig(velocity, HitObject::Cue, HitObject::PoolBall), velocity);
}

// The physics hands a push through balls that touch in one instant, and tells of the first touch alone.
bool SnookerSounds::IsInPack(const KoruPhysics::Collision& collision) const {
    if (!collision.body1.body->GetUserData<PoolBall>() || !collision.body2.body->GetUserData<PoolBall>())
        return false;
    // Where the head ball of a tight triangle is hit, the two behind it lie sqrt(2.73 * 2.73 + 1)
    // = 2.9 radii from the touch, and a ball straight behind lies 3 away. Two such neighbours make
    // a pack.
    constexpr float near = 3.2f; // radii from the touch: that far are those behind the ball that was hit
    const auto isNear = [&](const std::unique_ptr<SceneObject>& object) {
        const auto* ball = object->Get<PoolBall>();
        return ball && ball->inGame && !collision.ContainsBody(&ball->body()) &&
               Vector3Ex::HorizontalDistance(ball->GetTransform().Position(), collision.collisionPoint) <
                   near * ball->radius();
    };
    return std::ranges::count_if(GetScene().Roots(), isNear) >= 2;
}

// Clips that begin at once add up to one hard click, however softly a pack was touched. So the hardest
// touches stand for all, one after the other.
void SnookerSounds::PlayTouches() {
    constexpr size_t heard = 3;
    constexpr float apart = 0.005f; // seconds
    std::ranges::sort(touches, std::greater{}, &Touch::speed);
    float delay = 0;
    // Of ten touches the three hardest start at 0, 5 and 10 ms, and the rest are dropped. One
    // without a config still takes up a place.
    for (const Touch& touch : touches | std::views::take(heard)) {
        PlaySound(touch.place, touch.config, touch.speed, delay);
        delay += apart;
    }
    touches.clear(); // and keeps its room: nothing is allocated while balls roll
}

void SnookerSounds::OnCollision(const KoruPhysics::Collision& collision) {
    const auto &body1 = collision.body1, &body2 = collision.body2;
    const Vector3 relative = body1.motionBeforeCollision.velocity - body2.motionBeforeCollision.velocity;
    float speed = relative.Magnitude();
    if (collision.ContainsTag("PoolBall")) { // only what goes into the touch is heard
        const Vector3 ball = collision.CollidingBodyForTag("PoolBall").transformAtCollision.position;
        // The part of the speed along the line from touch to ball: at 60 degrees to it, a speed of
        // 2 counts as 1.
        speed = std::fabs(Dot(relative, OnGround(ball - collision.collisionPoint).Normalized()));
    }
    const HitObject object1 = GetHitObject(*body1.body), object2 = GetHitObject(*body2.body);
    const SoundConfig* config = GetSoundConfig(speed, object1, object2);
    if (object1 != HitObject::PoolBall || object2 != HitObject::PoolBall)
        PlaySound(collision.collisionPoint, config, speed);
    else
        touches.push_back({collision.collisionPoint, config, speed});
    // Comes on top of the ball's own click and competes with it for the few places in PlayTouches.
    // The speed is tested first, which spares most soft touches the walk over the scene's roots.
    if (pack.vRange.isIncluding(speed) && IsInPack(collision))
        touches.push_back({collision.collisionPoint, &pack, speed});
    for (const KoruPhysics::PhysicsBody* body : {body1.body, body2.body})
        if (auto* sounding = body->GetUserData<SoundingBody>()) sounding->OnHit();
}
