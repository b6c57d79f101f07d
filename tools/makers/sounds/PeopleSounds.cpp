#include "sounds/Recipes.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace {

// One clap: air between two hands, of its own size for everybody.
Wave Clap(double pitch, Random& random) {
    Wave burst = Noise(0.012, random);
    burst.Shape([](double t) { return std::exp(-t / 0.0016) * std::min(1.0, t / 0.0002); });
    const std::array palms{Mode{760 * pitch, 0.012, 1.0}, Mode{1240 * pitch, 0.010, 0.9},
                           Mode{2150 * pitch, 0.006, 0.6}};
    return Ring(burst, palms, random, 0.08);
}

// A few guests who sit in the dark around the table. They start when they notice, and stop one by one.
Wave Applause(int people, double seconds, Random& random) {
    Wave all(seconds + 1);
    for (int person = 0; person < people; person++) {
        const double pitch = random.Range(0.75f, 1.3f), pace = random.Range(0.21f, 0.29f);
        const double distance = random.Range(1.0f, 2.6f), eager = random.Range(0.6f, 1.0f);
        const double end = seconds * random.Range(0.55f, 1.0f);
        Wave claps;
        for (double t = random.Range(0.02f, 0.45f); t < end; t += pace * random.Range(0.93f, 1.07f)) {
            const double tiring = std::min(1.0, (end - t) / (0.4 * seconds) + 0.25);
            claps.Add(Clap(pitch, random), eager * tiring * random.Range(0.75f, 1.0f), t);
        }
        all.Add(claps.LowPass(5200 / distance), 1 / distance);
    }
    return InRoom(all, 0.22, 0.7).HighPass(150);
}
std::function<Wave(Random&)> Guests(int people, double seconds) {
    return [=](Random& random) { return Applause(people, seconds, random); };
}

} // namespace

std::vector<Recipe> PeopleSounds() {
    return {
        {"applause-polite", 3, -46.5, Guests(3, 1.6), true},
        {"applause-warm", 3, -45, Guests(6, 2.4), true},
        {"applause-great", 2, -41, Guests(12, 3.6), true},
    };
}

namespace {

// Two channels of the same kind, never the same. The end runs into the beginning, at the same loudness.
Sound Loop(const char* name, double seconds, double loudness, Random& random,
           const std::function<Wave(double seconds)>& make) {
    constexpr double overlap = 2;
    std::array<Wave, 2> sides;
    for (Wave& side : sides) {
        side = make(seconds + overlap).SetLoudness(loudness);
        const size_t length = static_cast<size_t>(seconds * sampleRate), fade = side.samples.size() - length;
        for (size_t i = 0; i < fade; i++) {
            const double t = static_cast<double>(i) / static_cast<double>(fade);
            side.samples[i] = static_cast<float>(side.samples[i] * std::sqrt(t) +
                                                 side.samples[length + i] * std::sqrt(1 - t));
        }
        side.samples.resize(length);
    }
    return {name, static_cast<int>(sampleRate), 2, InTwoChannels(sides[0], sides[1])};
}

} // namespace

// Air that moves somewhere, and nothing else.
Sound QuietRoom(Random& random) {
    return Loop("room", 20, -62, random, [&](double seconds) {
        Wave air = Noise(seconds, random).LowPass(140).LowPass(420).HighPass(45);
        return air.Add(Noise(seconds, random).BandPass(900, 0.4).LowPass(1500), 0.03);
    });
}

// Wind over roofs and trees, which comes and goes twice in the loop.
Sound NightWind(Random& random) {
    constexpr double length = 16;
    const auto gust = [](double t) { return 0.5 - 0.5 * std::cos(4 * std::numbers::pi * t / length); };
    return Loop("night", length, -60, random, [&](double seconds) {
        Wave low = Noise(seconds, random).BandPass(260, 0.7).LowPass(600);
        Wave leaves = Noise(seconds, random).BandPass(900, 0.6).LowPass(1600);
        low.Shape([&](double t) { return 0.5 + 0.5 * gust(t); });
        leaves.Shape([&](double t) { return 0.25 * gust(t) * gust(t); });
        return low.Add(leaves);
    });
}
