#pragma once

#include "base/Range.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Variations.h"
#include "play/display/SnookerSounds.h"

#include <map>

namespace KoruPhysics {
class PhysicsBody;
}

// What is heard at the table: tip, balls, cushions and pockets as hard as they meet, the guests when a pot
// was worth it, the signals of a turn, and the quiet room. Its object stands at the height of the balls, in
// the middle of the table. Shown, it gives itself to the display of the match.
class SnookerSounds : public Component, public MatchDisplay::SnookerSounds {
public:
    using HitObject = MatchDisplay::SnookerSounds::HitObject;
    using Clips = std::vector<std::shared_ptr<const Sound>>; // variations of one sound

    struct SoundConfig {
        struct DelayedClip {
            float delay = 0; // seconds after the main one
            float volume = 1;
            Clips clips;
            FIELDS(DelayedClip, NoBase, delay, volume, clips)
        };

        HitObject hitObject1 = HitObject::Unknown, hitObject2 = HitObject::Unknown; // in either order
        bool isRelativeToCueStrength = false; // vRange counts in parts of the fastest strike there is
        FloatRange vRange;                    // of speeds that it is meant for
        float volume = 1;
        FloatRange volumeRange; // over vRange, in place of the volume when the two differ
        Clips clips;
        std::vector<DelayedClip> delayedClips; // one of them follows
        float rest = 0;                        // seconds in which the same news is not told again
        SoundGroup audioMixerGroup = SoundGroup::Sfx;
        FIELDS(SoundConfig, NoBase, hitObject1, hitObject2, isRelativeToCueStrength, vRange, volume,
               volumeRange, clips, delayedClips, rest, audioMixerGroup)

        FloatRange velocityRange() const;
        bool IsFor(HitObject a, HitObject b) const;
        bool IsTouch() const { return hitObject1 < HitObject::Great; } // of two things, and not news
    };

    Ref<AudioSource> audioSourceTemplate;
    int poolSize = 10; // sources, used in turn
    Ref<AudioSource> ambience;
    float m3AngleDistWeight = 1, m3BlindWeight = 1, m3PotSizeDistWeight = 1; // of a pot's difficulty
    // What moves the guests: the match's progress by itself, the pot's difficulty by the progress, and the
    // speed of the ball.
    FloatRange addExcitabilityOfTheCrowd, excitabilityOfTheCrowd, velocityRangeExcitementRange;
    std::vector<SoundConfig> soundConfigs;
    SoundConfig pack; // heard besides, when the two balls that meet lie among others
    FIELDS(SnookerSounds, Component, audioSourceTemplate, poolSize, ambience, m3AngleDistWeight,
           m3BlindWeight, m3PotSizeDistWeight, addExcitabilityOfTheCrowd, excitabilityOfTheCrowd,
           velocityRangeExcitementRange, soundConfigs, pack)

    void CueHitBall(PoolBall& cueBall) override;
    void CueHitBall(Vector3 cuePos, float velocity) override;
    void OnCollision(const KoruPhysics::Collision& collision) override;
    void OnBallPottedSound(const CollisionEvent& pot, HitInfo& hit, float matchProgress) override;
    void PlaySoundType(HitObject type, float intensity) override;
    void PlaySoundTypePriority(HitObject type1, HitObject type2, float intensity) override;
    void StartAmbience() override;
    void StopAllSounds() override;

    float GetDifficulty(float normDistance, float angleDifficulty, float blind, float potSize) const {
        return m3BlindWeight * blind +
               (m3AngleDistWeight * angleDifficulty + m3PotSizeDistWeight * potSize) * normDistance;
    }
    // Of those for the pair the nearest in speed; none without any.
    const SoundConfig* GetSoundConfig(float velocity, HitObject object1, HitObject object2) const;
    void PlaySound(Vector3 position, const SoundConfig* config, float velocity, float delay = 0);
    static HitObject GetHitObject(const KoruPhysics::PhysicsBody& body);

protected:
    void OnEnabled() override;
    void OnStarted() override { MakeSources(); }
    void OnLateFrame(float) override;

private:
    void MakeSources();
    AudioSource* NextSource(Vector3 position, const SoundConfig& config);
    void Tell(const SoundConfig* config, float intensity);
    bool IsInPack(const KoruPhysics::Collision& collision) const;
    void PlayTouches();

    std::vector<Ref<AudioSource>> pool;
    size_t audioIndex = 0;
    std::map<const Clips*, Variations> variations;
    // What has happened in this frame. It is heard in turn, each once; and guests clap once, for the last.
    struct News {
        const SoundConfig* config;
        float intensity;
    };
    std::vector<News> told;
    struct Touch {
        Vector3 place;
        const SoundConfig* config;
        float speed;
    };
    std::vector<Touch> touches; // of balls, in this frame
    std::map<const SoundConfig*, float> restUntil;
};
