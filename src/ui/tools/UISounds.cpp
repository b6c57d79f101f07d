#include "ui/tools/UISounds.h"

#include "base/Random.h"
#include "engine/audio/Audio.h"
#include "engine/core/GameClock.h"
#include "engine/core/PerGame.h"

#include <map>

namespace {

struct Known {
    int variations = 0; // 0: one without a number
    float lastStart = -1;
};
PerGame<std::map<std::string, Known>> sounds;

constexpr float apart = 0.05f; // seconds: the same sound twice at once is nothing but louder

Known& Find(const std::string& name) {
    const auto [known, isNew] = sounds->try_emplace(name);
    int& count = known->second.variations;
    while (isNew && std::filesystem::exists(
                        Application::AssetPath("sounds/" + name + "-" + std::to_string(count + 1) + ".wav")))
        count++;
    return known->second;
}

} // namespace

void UISounds::Play(const std::string& name, float volume) {
    Audio* audio = Audio::Current();
    if (!audio || name.empty()) return;
    Known& known = Find(name);
    const float now = GameClock::Current().RealTime();
    if (known.lastStart >= 0 && now - known.lastStart < apart) return;
    known.lastStart = now;
    const int count = known.variations;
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
