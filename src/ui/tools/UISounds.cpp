#include "ui/tools/UISounds.h"

#include "base/Random.h"
#include "engine/audio/Audio.h"
#include "engine/core/PerGame.h"

#include <map>

namespace {

// How many there are, by name; 0: one without a number.
PerGame<std::map<std::string, int>> variations;

int VariationsOf(const std::string& name) {
    const auto [known, isNew] = variations->try_emplace(name, 0);
    while (isNew && std::filesystem::exists(Application::AssetPath(
                        "sounds/" + name + "-" + std::to_string(known->second + 1) + ".wav")))
        known->second++;
    return known->second;
}

} // namespace

void UISounds::Play(const std::string& name, float volume) {
    Audio* audio = Audio::Current();
    if (!audio || name.empty()) return;
    const int count = VariationsOf(name);
    const std::string clip =
        count > 0 ? name + "-" + std::to_string(Chance::Looks().Range(1, count + 1)) : name;
    audio->Play({.clip = clip,
                 .position = {},
                 .volume = volume,
                 .pitch = 1,
                 .delay = 0,
                 .group = SoundGroup::Sfx,
                 .loop = false},
                {.left = volume, .right = volume});
}
