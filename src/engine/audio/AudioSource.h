#pragma once

#include "engine/audio/Audio.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// Sounds from where its object stands: one clip of its own, which can loop, and any number of one-shots at
// the same time. Hiding or destroying it ends them all.
class AudioSource : public Component {
public:
    std::shared_ptr<const Sound> clip;
    float volume = 1;
    float pitch = 1;
    bool loop = false;
    bool playWhenShown = false;
    SoundGroup group = SoundGroup::Sfx;
    bool isPlaced = true;   // else equally loud in both ears, wherever it is
    float nearDistance = 1; // up to there it is as loud as recorded
    FIELDS(AudioSource, Component, clip, volume, pitch, loop, playWhenShown, group, isPlaced, nearDistance)

    // Its own clip from the beginning, also when it was playing.
    void Play(float delaySeconds = 0);
    void PlayOneShot(const std::shared_ptr<const Sound>& clip, float volumeScale = 1, float delaySeconds = 0);
    void PlayOneShot(const std::string& name, float volumeScale = 1) {
        PlayOneShot(Sound::Load(name), volumeScale);
    }
    void Stop(); // everything
    bool IsPlaying() const;

    void OnCreated() override { oneShots.reserve(16); }
    void OnEnabled() override;
    void OnDisabled() override { Stop(); }
    void OnLateFrame(float) override;

private:
    Mixer::Playing Heard(float loudness) const;
    Mixer::Voice Begin(const std::shared_ptr<const Sound>& sound, float loudness, float delay, bool looping);

    Mixer::Voice own = 0;
    std::vector<Mixer::Voice> oneShots;
};
