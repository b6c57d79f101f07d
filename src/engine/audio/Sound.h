#pragma once

#include "base/Files.h"

#include <memory>
#include <string>
#include <vector>

// A recorded sound in memory, with one channel or two.
class Sound {
public:
    Sound(std::string name, int rate, int channels, std::vector<int16_t> samples);
    Sound(std::string name, int rate, int channels, std::span<const float> samples); // -1 to 1

    // From assets/sounds/NAME.wav; read once, then kept. None, with one line in the log, when it does not
    // read.
    static std::shared_ptr<const Sound> Load(const std::string& name);
    // Uncompressed WAV with 16 bits.
    static std::unique_ptr<Sound> Decode(std::string name, std::span<const uint8_t> file);
    Bytes Encode() const;

    const std::string name;
    const int rate, channels;
    const std::vector<int16_t> samples; // of two channels left and right in turn
    const size_t frames;
    const bool startsAtRest, endsAtRest; // else the mixer fades it, so that it does not click

    float Seconds() const { return static_cast<float>(frames) / rate; }
};
