#include "sounds/Recipes.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace {

constexpr double ballRadius = 0.0286, ballMass = 0.17, soundSpeed = 343;

// How long two balls touch, after Hertz: a harder hit is shorter and so brighter.
double BallContact(double speed) {
    constexpr double stiffness = 3.3e9, mass = ballMass / 2, radius = ballRadius / 2;
    return 2.87 * std::pow(mass * mass / (radius * stiffness * stiffness * speed), 0.2);
}

// A ball that is pushed pushes the air. `lag` is the way to the ear that the other ball, pushed the other
// way, has more: it depends on where one stands.
Wave Radiate(const Wave& force, double lag) {
    Wave air = force;
    air.samples.resize(air.samples.size() + 400);
    const double centre = std::numbers::sqrt2 * soundSpeed / ballRadius / (2 * std::numbers::pi);
    air.BandPass(centre, 0.7);
    Wave both = air;
    return both.Add(air, -0.8, lag);
}

// The cushions and the lamp above throw a little of a click back: it then lies on a table, not in the ear.
Wave OnTable(Wave sound, Random& random) {
    const Wave back = Wave(sound).LowPass(3800).LowPass(5000);
    for (const double way : {0.55, 0.95, 1.5, 2.3})
        sound.Add(back, 0.16 / (0.6 + way), way * random.Range(0.85f, 1.15f) / soundSpeed);
    return sound;
}

// Phenolic resin rings high and very briefly. The slate under the cloth answers hard hits with a trace of
// depth.
Wave Balls(double speed, Random& random) {
    const Wave force = Contact(BallContact(speed));
    Wave sound = Radiate(force, random.Range(0.06e-3f, 0.15e-3f)).Scale(9);
    constexpr std::array ball{Mode{7350, 0.0045, 11}, Mode{8260, 0.0040, 9}, Mode{11900, 0.0022, 3}};
    sound.Add(Ring(force, ball, random), std::pow(speed / 2, 0.25));
    constexpr std::array slate{Mode{190, 0.05, 1}, Mode{335, 0.035, 1}, Mode{620, 0.02, 0.8}};
    sound.Add(Ring(force, slate, random), 0.012 * speed);
    return InRoom(OnTable(sound, random), 0.05);
}

// The cue ball runs into the pack: one crack, then the balls rattle apart for a quarter of a second.
Wave Break(Random& random) {
    Wave sound = Balls(9, random);
    double at = 0.001;
    for (double speed = 6; speed > 0.3; speed *= random.Range(0.8f, 0.97f)) {
        sound.Add(Balls(speed, random), speed / 9 * random.Range(0.5f, 1.0f), at);
        at += random.Range(0.001f, 0.008f) * (1 + 2 / speed);
    }
    return sound;
}

// A leather tip touches four times as long as a ball; the wooden shaft behind it hums, held by two hands.
Wave Cue(double speed, Random& random) {
    const Wave force = Contact(0.0008 * std::pow(speed, -0.12));
    constexpr std::array shaft{Mode{230, 0.060, 0.5},  Mode{470, 0.050, 0.9},  Mode{860, 0.034, 1.0},
                               Mode{1340, 0.024, 0.9}, Mode{1980, 0.015, 1.1}, Mode{2750, 0.010, 1.3},
                               Mode{3900, 0.006, 1.5}};
    Wave sound = Ring(force, shaft, random);
    Wave leather = Noise(0.006, random).LowPass(2600).HighPass(500);
    leather.Shape([](double t) { return std::exp(-t / 0.0011) * std::min(1.0, t / 0.0003); });
    sound.Add(leather, 0.6 + 0.06 * speed).Add(Radiate(force, 0.0004), 8);
    return InRoom(sound, 0.05);
}

// Rubber gives way for milliseconds, so the deep modes of the rail and its frame hear most of the ball; the
// cloth over it gives the short slap that small speakers can play.
Wave Cushion(double speed, Random& random) {
    const Wave force = Contact(0.0017 * std::pow(speed, -0.12));
    constexpr std::array rail{Mode{142, 0.10, 0.6},  Mode{218, 0.085, 1.0}, Mode{318, 0.065, 1.4},
                              Mode{455, 0.045, 2.0}, Mode{640, 0.030, 3.0}, Mode{890, 0.020, 4.5}};
    Wave sound = Ring(force, rail, random, 0.05);
    Wave cloth = Noise(0.03, random).BandPass(900, 0.6).LowPass(1800);
    cloth.Shape([](double t) { return std::exp(-t / 0.004) * std::min(1.0, t / 0.001); });
    return InRoom(sound.SetLoudness(0).Add(cloth.SetLoudness(-4)), 0.06);
}

// The hard end of a cushion, close to the wood and the pocket's casting.
Wave Jaw(double speed, Random& random) {
    const Wave force = Contact(0.001 * std::pow(speed, -0.12));
    constexpr std::array corner{Mode{165, 0.08, 0.6},  Mode{262, 0.06, 1.0},   Mode{421, 0.045, 1.4},
                                Mode{655, 0.030, 1.8}, Mode{1010, 0.020, 2.2}, Mode{1490, 0.012, 2.6}};
    return InRoom(Ring(force, corner, random, 0.05), 0.06);
}

// Into the leather, and once or twice more before it lies.
Wave Pocket(double speed, Random& random) {
    constexpr std::array pocket{Mode{138, 0.10, 0.6}, Mode{204, 0.09, 0.9},  Mode{305, 0.07, 1.3},
                                Mode{452, 0.05, 1.8}, Mode{670, 0.035, 2.6}, Mode{980, 0.022, 3.6}};
    Wave sound;
    double at = 0, strength = 1;
    for (int bounce = 0; bounce < 3; bounce++) {
        const Wave force = Contact(0.0014 * std::pow(speed * strength, -0.1));
        Wave slap = Noise(0.05, random).BandPass(800, 0.5).LowPass(1900);
        slap.Shape([](double t) { return std::exp(-t / 0.009) * std::min(1.0, t / 0.0012); });
        sound.Add(Ring(force, pocket, random, 0.06).SetLoudness(0), strength, at);
        sound.Add(slap.SetLoudness(-3), strength, at);
        at += random.Range(0.085f, 0.12f) * std::sqrt(strength) + 0.01 * speed;
        strength *= random.Range(0.22f, 0.36f);
    }
    return InRoom(sound, 0.06);
}

// Down the wooden channel under the table, until it meets the balls that are there already.
Wave Return(Random& random) {
    const double length = random.Range(0.85f, 1.2f);
    Wave bumps(length);
    const double turn = random.Range(4.5f, 6.0f);
    for (size_t i = 0; i < bumps.samples.size(); i++) {
        const double t = static_cast<double>(i) / sampleRate;
        const double wobble = 0.75 + 0.25 * std::sin(2 * std::numbers::pi * turn * t * (1 + 0.25 * t));
        if (random.Value() < 0.012f)
            bumps.samples[i] = random.Range(-1.0f, 1.0f) * static_cast<float>(wobble);
    }
    bumps.LowPass(900);
    constexpr std::array channel{Mode{208, 0.030, 1.2}, Mode{331, 0.026, 1.3}, Mode{472, 0.020, 1.1},
                                 Mode{690, 0.014, 0.8}, Mode{1040, 0.008, 0.5}};
    Wave sound = Ring(bumps, channel, random, 0.06);
    sound.Shape([=](double t) { return std::min({1.0, t / 0.18, std::max(0.0, (length - t) / 0.03)}); });
    sound.SetLoudness(0);
    double at = length - 0.02, loudness = 5;
    for (int click = 0; click < 3; click++) {
        sound.Add(Balls(0.8, random).LowPass(1900).LowPass(2600).SetLoudness(loudness), 1, at);
        at += random.Range(0.05f, 0.09f);
        loudness -= 8;
    }
    return InRoom(sound, 0.08);
}

// Three turns of the cube on the tip: dry, powdery, never a squeak.
Wave Chalk(Random& random) {
    Wave sound;
    double at = 0;
    for (int stroke = 0; stroke < 3; stroke++) {
        const double length = random.Range(0.10f, 0.14f);
        Wave grain = Noise(length, random);
        double grip = 0;
        for (float& sample : grain.samples) { // it sticks and slips
            if (random.Value() < 0.008f) grip = random.Range(0.3f, 1.0f);
            sample *= static_cast<float>(grip *= 0.995);
        }
        grain.BandPass(random.Range(1900.0f, 2500.0f), 0.8).LowPass(4200);
        grain.Shape([=](double t) { return std::pow(std::sin(std::numbers::pi * t / length), 0.8); });
        sound.Add(grain, random.Range(0.7f, 1.0f), at);
        at += length + random.Range(0.03f, 0.06f);
    }
    return InRoom(sound, 0.05);
}

// A ball set down on the cloth.
Wave Place(Random& random) {
    constexpr std::array bed{Mode{205, 0.05, 0.8}, Mode{430, 0.03, 1.4}, Mode{910, 0.014, 2.6}};
    return InRoom(Ring(Contact(0.0012), bed, random, 0.06), 0.05);
}

} // namespace

std::vector<Recipe> TableSounds() {
    const auto at = [](Wave (*make)(double, Random&), double speed) {
        return [=](Random& random) { return make(speed * random.Range(0.9f, 1.1f), random); };
    };
    return {
        {"ball-kiss", 4, -44, at(Balls, 0.15)},
        {"ball-soft", 4, -40.5, at(Balls, 0.6)},
        {"ball-medium", 5, -35.5, at(Balls, 1.8)},
        {"ball-hard", 5, -31, at(Balls, 4.5)},
        {"ball-smash", 4, -29.5, at(Balls, 9)},
        {"break", 4, -28, Break},
        {"cue-soft", 4, -45, at(Cue, 0.6)},
        {"cue-medium", 4, -40.5, at(Cue, 2)},
        {"cue-hard", 4, -36, at(Cue, 5)},
        {"cue-break", 3, -33, at(Cue, 9)},
        {"cushion-soft", 4, -44, at(Cushion, 0.5)},
        {"cushion-medium", 4, -40, at(Cushion, 1.8)},
        {"cushion-hard", 4, -36, at(Cushion, 5)},
        {"jaw-soft", 3, -43, at(Jaw, 0.6)},
        {"jaw-medium", 3, -39, at(Jaw, 2)},
        {"jaw-hard", 3, -35, at(Jaw, 5)},
        {"pocket-soft", 3, -34.5, at(Pocket, 0.6)},
        {"pocket-medium", 3, -31.5, at(Pocket, 2)},
        {"pocket-hard", 3, -29, at(Pocket, 5)},
        {"return", 4, -44, Return},
        {"chalk", 3, -46, Chalk},
        {"place", 3, -45, Place},
    };
}
