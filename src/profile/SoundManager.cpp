/*
 * Turns volumes from 0 to 100 into levels between the config's minAudioVal and maxAudioVal and
 * sets them on the mixer. Without a current Audio nothing is set.
 */
#include "profile/SoundManager.h"

#include "base/MathEx.h"
#include "engine/audio/Audio.h"
#include "foundation/core/ConfigBase.h"
#include "profile/KoruPlayerSettings.h"

#include <cmath>
#include <numbers>

float SoundManager::Decibels(float humanReadableVal) {
    const ConfigBase& config = *ConfigBase::instance();
    // An exponential curve scaled to run from 0 to 1: volume 50 gives (e^0.5 - 1) / (e - 1), about
    // 0.38 of the way up. Values outside 0 to 100 are clamped first.
    const float part =
        (std::exp(Clamp01(humanReadableVal / maxHumanReadable)) - 1) / (std::numbers::e_v<float> - 1);
    return Lerp(static_cast<float>(config.minAudioVal), static_cast<float>(config.maxAudioVal), part);
}

void SoundManager::Set(std::string_view parameter, float humanReadableVal) {
    Audio* audio = Audio::Current();
    if (!audio) return;
    // This is the level that volume 0 gives, so the mixer's limit and the curve's lower end agree.
    audio->mixer.silentBelow = static_cast<float>(ConfigBase::instance()->minAudioVal);
    audio->SetParameter(parameter, Decibels(humanReadableVal));
}

void SoundManager::SetVolumesToDefault() {
    const KoruPlayerSettings::PlayerModel& player = KoruPlayerSettings::instance()->Model();
    SetMusicVolume(player.musicVolume);
    SetSfxVolume(player.sfxVolume);
    SetCrowdVolume(player.ambientVolume);
}
