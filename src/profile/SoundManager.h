#pragma once

#include "foundation/core/BehaviourSingleton.h"

#include <string_view>

// Brings the player's volumes, 0 to 100, to the sound groups.
class SoundManager : public BehaviourSingleton<SoundManager> {
public:
    static constexpr float maxHumanReadable = 100;

    void SetMusicVolume(float humanReadableVal) { Set("musicVol", humanReadableVal); }
    void SetSfxVolume(float humanReadableVal) { Set("sfxVol", humanReadableVal); }
    void SetCrowdVolume(float humanReadableVal) { Set("crowdVol", humanReadableVal); }
    void SetVolumesToDefault(); // those of the player's record

    static float Decibels(float humanReadableVal);

private:
    static void Set(std::string_view parameter, float humanReadableVal);
};
