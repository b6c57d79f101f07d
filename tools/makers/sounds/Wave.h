#pragma once

#include "base/Random.h"

#include <functional>
#include <span>
#include <vector>

inline constexpr double sampleRate = 48000;

// A sound in the making, one channel.
class Wave {
public:
    std::vector<float> samples;

    Wave() = default;
    explicit Wave(double seconds) : samples(static_cast<size_t>(seconds * sampleRate)) {}
    double Seconds() const { return static_cast<double>(samples.size()) / sampleRate; }

    Wave& Add(const Wave& other, double gain = 1, double at = 0); // grows as needed
    Wave& Scale(double gain);
    Wave& Shape(const std::function<double(double seconds)>& gain);

    // Gentle filters of one pole; several in a row are steeper.
    Wave& LowPass(double hertz);
    Wave& HighPass(double hertz);
    Wave& BandPass(double hertz, double q);

    // As loud as the ear finds it in its loudest moment, in decibels.
    double Loudness() const;
    Wave& SetLoudness(double decibels);
    // The hardest clicks reach full scale for a tenth of a millisecond; rounded there they are as loud.
    Wave& RoundPeaks();
    // Cuts the end that nobody hears and lets the rest run out into silence.
    Wave& Finish(double fadeSeconds = 0.02);
};

std::vector<float> InTwoChannels(const Wave& left, const Wave& right);

Wave Noise(double seconds, Random& random);

// The force between two things that meet, as long as they touch.
Wave Contact(double seconds);

// One way in which a body swings: its pitch, the time to fall by 60 decibels, and how strongly it is heard.
struct Mode {
    double hertz, decay, gain;
};
// What a body with these modes sounds like under a force. Every sound gets its own slight differences.
Wave Ring(const Wave& force, std::span<const Mode> modes, Random& random, double spread = 0.03);

// The same sound in a quiet furnished room.
Wave InRoom(Wave wave, double level, double seconds = 0.35);
