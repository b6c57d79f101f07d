// Makes all sounds of the game from models of what swings in them.
//   make_sounds FOLDER [NAME]      the ones whose name begins with NAME

#include "sounds/Recipes.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <iterator>
#include <utility>

namespace {

// Decibels that a match needs to be as loud as the other games on a phone. RoundPeaks bends what stands out.
constexpr double gain = 10;

void Write(const Files::Path& folder, const Sound& sound) {
    std::string error;
    if (Files::WriteAtomically(folder / (sound.name + ".wav"), sound.Encode(), &error)) return;
    std::fprintf(stderr, "%s\n", error.c_str());
    std::exit(1);
}

uint64_t SeedOf(std::string_view name) { // a new sound must not change the others
    uint64_t seed = 1469598103934665603u;
    for (const char c : name)
        seed = (seed ^ static_cast<uint8_t>(c)) * 1099511628211u;
    return seed;
}

Sound Make(const std::string& name, const Recipe& recipe) {
    Random random(SeedOf(name));
    const auto finish = [&](Wave wave) {
        return wave.SetLoudness(recipe.loudness + gain).RoundPeaks().Finish();
    };
    const Wave left = recipe.make(random);
    if (!recipe.isAround) return {name, static_cast<int>(sampleRate), 1, finish(left).samples};
    constexpr double acrossTheHead = 0.4; // what sounds on one side reaches the other ear softer
    const Wave right = recipe.make(random);
    return {name, static_cast<int>(sampleRate), 2,
            InTwoChannels(finish(Wave(left).Add(right, acrossTheHead)),
                          finish(Wave(right).Add(left, acrossTheHead)))};
}

} // namespace

int main(int count, char** arguments) {
    if (count < 2 || arguments[1][0] == '-') {
        std::fputs("make_sounds FOLDER [NAME]\n", stderr);
        return 2;
    }
    const Files::Path folder = arguments[1];
    const std::string only = count > 2 ? arguments[2] : "";

    std::vector<Recipe> recipes = TableSounds();
    std::ranges::move(InterfaceSounds(), std::back_inserter(recipes));
    std::ranges::move(PeopleSounds(), std::back_inserter(recipes));
    for (const Recipe& recipe : recipes)
        for (int i = 1; i <= recipe.variations; i++) {
            const std::string name =
                recipe.variations > 1 ? recipe.name + '-' + std::to_string(i) : recipe.name;
            if (name.starts_with(only)) Write(folder, Make(name, recipe));
        }
    constexpr std::pair<std::string_view, Sound (*)(Random&)> loops[] = {{"night", NightWind},
                                                                         {"room", QuietRoom}};
    for (const auto& [name, make] : loops) {
        if (!name.starts_with(only)) continue;
        Random random(SeedOf(name));
        Write(folder, make(random));
    }
}
