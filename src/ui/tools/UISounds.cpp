#include "ui/tools/UISounds.h"

#include "engine/audio/Audio.h"
#include "engine/audio/Variations.h"
#include "engine/core/GameClock.h"
#include "engine/core/PerGame.h"

#include <map>

namespace {

struct Known {
    int count = 0; // 0: one without a number
    Variations variations;
    float lastStart = -1;
};
PerGame<std::map<std::string, Known>> sounds;

constexpr float apart = 0.05f; // seconds: the same sound twice at once is nothing but louder

Known& Find(const std::string& name) {
    const auto [known, isNew] = sounds->try_emplace(name);
    int& count = known->second.count;
    while (isNew && std::filesystem::exists(
                        Application::AssetPath("sounds/" + name + "-" + std::to_string(count + 1) + ".wav")))
        count++;
    return known->second;
}

} // namespace

void UISounds::Play(const std::string& name, float volume, float delaySeconds) {
    Audio* audio = Audio::Current();
    if (!audio || name.empty()) return;
    Known& known = Find(name);
    const float now = GameClock::Current().RealTime();
    if (known.lastStart >= 0 && now - known.lastStart < apart) return;
    known.lastStart = now;
    const bool varies = known.count > 0;
    const std::string clip =
        varies ? name + "-" + std::to_string(known.variations.Next(known.count) + 1) : name;
    const float pitch = varies ? Variations::Pitch() : 1;
    audio->Play({.clip = clip,
                 .position = {},
                 .volume = volume,
                 .pitch = pitch,
                 .delay = delaySeconds,
                 .group = SoundGroup::Sfx,
                 .loop = false},
                {.left = volume, .right = volume, .pitch = pitch});
}
