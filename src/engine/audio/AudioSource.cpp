/*
 * Turns the component's fields into mixer voices and remembers their numbers, one in own and the
 * others in oneShots. Both ways to play go through Begin, which returns 0 without audio or while
 * the component is inactive. Each late frame sends the own voice its new loudness and pitch;
 * one-shots get no such update from here.
 */
#include "engine/audio/AudioSource.h"

#include "engine/core/SceneObject.h"

DESCRIBED(AudioSource)

void AudioSource::Play(float delaySeconds) {
    if (Audio* audio = Audio::Current()) audio->mixer.Stop(own);
    own = Begin(clip, volume, delaySeconds, loop);
}

void AudioSource::PlayOneShot(const std::shared_ptr<const Sound>& oneShot, float volumeScale,
                              float delaySeconds) {
    const Mixer::Voice voice = Begin(oneShot, volume * volumeScale, delaySeconds, false);
    if (!voice) return;
    // Ended voices are dropped only when a new one comes, which keeps the list short. A voice
    // other than 0 proves that there is an Audio to ask.
    std::erase_if(oneShots, [](Mixer::Voice v) { return !Audio::Current()->mixer.IsPlaying(v); });
    oneShots.push_back(voice);
}

void AudioSource::Stop() {
    Audio* audio = Audio::Current();
    if (!audio) return;
    audio->mixer.Stop(own);
    for (const Mixer::Voice voice : oneShots)
        audio->mixer.Stop(voice);
    own = 0;
    oneShots.clear();
}

bool AudioSource::IsPlaying() const { return own && Audio::Current()->mixer.IsPlaying(own); }

void AudioSource::OnEnabled() {
    if (playWhenShown) Play();
}

void AudioSource::OnLateFrame(float) {
    if (own) Audio::Current()->mixer.Change(own, Heard(volume));
}

Mixer::Playing AudioSource::Heard(float loudness) const {
    Mixer::Playing heard;
    // When not placed, both ears keep the default 1, so a loudness of 0.5 gives 0.5 left and
    // right.
    if (isPlaced) heard = Audio::Current()->HeardFrom(GetTransform().Position(), nearDistance);
    return {heard.left * loudness, heard.right * loudness, pitch};
}

Mixer::Voice AudioSource::Begin(const std::shared_ptr<const Sound>& sound, float loudness, float delay,
                                bool looping) {
    Audio* audio = Audio::Current();
    if (!audio || !IsActive()) return 0;
    return audio->Play(sound, {{}, GetTransform().Position(), loudness, pitch, delay, group, looping},
                       Heard(loudness));
}
