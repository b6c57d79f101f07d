/*
 * Computes the sounds of the interface instead of playing recordings. Most start with a short
 * Contact that makes a few modes ring, and InRoom is laid over the result; Brush shapes filtered
 * noise instead. InterfaceSounds only lists the recipes: each holds a function that makes its wave
 * when it is called with a Random. Tune, Knocks and Bell build such functions from their
 * arguments, while the other sounds are listed directly.
 */
#include "sounds/Recipes.h"

#include <array>
#include <cmath>
#include <numbers>

namespace {

// Equal temperament with A4 at 440 Hz, so that A5 is exactly 880.
constexpr double C4 = 261.63, C5 = 523.25, E5 = 659.26, G5 = 784, A5 = 880, C6 = 1046.5, D6 = 1174.66;

// A wooden bar under a soft mallet.
Wave Bar(double hertz, Random& random, double softness = 0.0009) {
    // The second value of the lowest mode shrinks as the pitch rises: 0.55 at C5, about 0.39 an
    // octave higher. The upper modes are no whole multiples of the first, as is usual for a struck
    // bar and unlike a string.
    const std::array modes{Mode{hertz, 0.55 * std::sqrt(C5 / hertz), 1}, Mode{hertz * 3.93, 0.09, 0.35},
                           Mode{hertz * 9.2, 0.03, 0.12}};
    return Ring(Contact(softness), modes, random, 0.0015);
}

struct Note {
    double hertz, at, gain = 1;
};
Wave Bars(std::span<const Note> notes, Random& random) {
    Wave tune;
    // Notes are added on top of each other, so one may still ring when the next begins. The room
    // comes once, over the whole tune.
    for (const Note& note : notes)
        tune.Add(Bar(note.hertz, random), note.gain, note.at);
    return InRoom(tune, 0.07, 0.5);
}
std::function<Wave(Random&)> Tune(std::vector<Note> notes) {
    // The function owns its notes, because the list given to Tune is gone by the time it is
    // called.
    return [notes = std::move(notes)](Random& random) { return Bars(notes, random); };
}

// A short knock on wood.
Wave Knock(double hertz, Random& random, double softness = 0.0008) {
    const std::array modes{Mode{hertz, 0.028, 1}, Mode{hertz * 1.62, 0.018, 0.7},
                           Mode{hertz * 2.71, 0.010, 0.5}};
    return InRoom(Ring(Contact(softness), modes, random, 0.01), 0.04);
}
std::function<Wave(Random&)> Knocks(double hertz, double softness = 0.0008) {
    return [=](Random& random) { return Knock(hertz, random, softness); };
}

// Two balls touch, far softer than on the table.
Wave BallClick(Random& random) {
    constexpr std::array ball{Mode{1750, 0.012, 1}, Mode{3100, 0.007, 0.8}, Mode{5200, 0.004, 0.5}};
    return InRoom(Ring(Contact(0.0005), ball, random, 0.01), 0.04);
}

// A hand over cloth.
Wave Brush(Random& random) {
    constexpr double length = 0.16;
    Wave cloth = Noise(length, random).BandPass(1300, 0.5).LowPass(2400).LowPass(3200);
    // Starts and ends at zero, so the noise does not click. The peak is at a quarter of the
    // length, 0.04 of 0.16, where the root is one half: a quick rise and a slower fall.
    return cloth.Shape(
        [](double t) { return std::pow(std::sin(std::numbers::pi * std::sqrt(t / length)), 2); });
}

// A ball falls on cloth, or might as well have.
Wave Thud(Random& random) {
    constexpr std::array cloth{Mode{196, 0.09, 0.7}, Mode{294, 0.07, 1}, Mode{446, 0.045, 1.4},
                               Mode{670, 0.025, 2}};
    // Left without a room, since Pity and Foul add one themselves, Foul only after mixing in its
    // bars.
    return Ring(Contact(0.0014), cloth, random);
}
Wave Pity(Random& random) { return InRoom(Thud(random), 0.06); }
Wave Foul(Random& random) {
    // The second bar is a fourth lower, 660 Hz after 880, and comes later and louder.
    const Wave high = Bar(A5, random, 0.001), low = Bar(A5 * 0.75, random, 0.001);
    return InRoom(Thud(random).Add(high, 0.3, 0.03).Add(low, 0.45, 0.17), 0.07);
}

// Chips fall on wood, one on another.
Wave Coins(Random& random) {
    Wave sound;
    double at = 0;
    for (int chip = 0; chip < 4; chip++) {
        const double pitch = random.Range(0.92f, 1.1f);
        // Each chip has its own pitch, but the mode at 640 stays put, like the one surface they
        // all fall on.
        const std::array clay{Mode{2150 * pitch, 0.018, 1}, Mode{3480 * pitch, 0.012, 0.8},
                              Mode{5200 * pitch, 0.007, 0.5}, Mode{640, 0.02, 0.8}};
        sound.Add(Ring(Contact(0.0004), clay, random), random.Range(0.55f, 1.0f), at);
        // Three random gaps lie between the four chips, so the last one starts 0.135 to 0.255
        // after the first.
        at += random.Range(0.045f, 0.085f);
    }
    return InRoom(sound, 0.05);
}

std::function<Wave(Random&)> Bell(double hertz) {
    return [=](Random& random) {
        const std::array bell{Mode{hertz, 0.7, 1}, Mode{hertz * 2.0, 0.45, 0.35},
                              Mode{hertz * 2.76, 0.3, 0.3}, Mode{hertz * 5.4, 0.12, 0.12}};
        return InRoom(Ring(Contact(0.0007), bell, random, 0.001), 0.06, 0.5);
    };
}

// A warm low note that nobody has to be ashamed of. Small speakers tell it by its overtones.
Wave Loss(Random& random) {
    // Whole multiples of C4, with the third the strongest at about 785 Hz; the ear still takes
    // them together as the low note.
    constexpr std::array warm{Mode{C4, 0.7, 0.5}, Mode{C4 * 2, 0.5, 0.8}, Mode{C4 * 3, 0.45, 1},
                              Mode{C4 * 4, 0.35, 0.8}};
    return InRoom(Ring(Contact(0.0015), warm, random, 0.001), 0.07, 0.5);
}

} // namespace

std::vector<Recipe> InterfaceSounds() {
    return {
        {"tick", 3, -46, Knocks(1650, 0.0005)},
        {"press", 3, -43, BallClick},
        {"back", 2, -46, Knocks(1180, 0.0007)},
        {"locked", 2, -43, Knocks(680, 0.0010)},
        {"panel", 2, -47, Brush},
        {"turn", 1, -38.5, Tune({{G5, 0}, {C6, 0.12}})},
        {"found", 1, -39, Tune({{C5, 0}, {E5, 0.10}, {G5, 0.20}})},
        {"good", 1, -37, Tune({{E5, 0, 0.8}, {A5, 0.09}})},
        {"pity", 2, -46, Pity},
        {"foul", 1, -40, Foul},
        {"win", 1, -37, Tune({{C5, 0}, {E5, 0.14}, {G5, 0.28}, {C6, 0.28, 0.35}})},
        {"loss", 1, -40, Loss},
        {"clock-5", 1, -41, Knocks(780)},
        {"clock-4", 1, -40.5, Knocks(820)},
        {"clock-3", 1, -40, Knocks(870)},
        {"clock-2", 1, -39, Knocks(930)},
        {"clock-1", 1, -38, Knocks(1000)},
        {"timeout", 1, -38, Tune({{D6, 0}, {G5, 0.14}})},
        {"star-1", 1, -36.5, Bell(C6)},
        {"star-2", 1, -36.5, Bell(C6 * 1.25)},
        {"star-3", 1, -36.5, Bell(C6 * 1.5)},
        {"coins", 3, -38, Coins},
    };
}
