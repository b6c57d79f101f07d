#pragma once

#include "base/EnumNames.h"
#include "engine/audio/Sound.h"

#include <array>
#include <mutex>

enum class SoundGroup { Music, Sfx, Crowd };
ENUM_NAMES(SoundGroup, Music, Sfx, Crowd)
inline constexpr int soundGroups = 3;

// Adds up what sounds, in stereo at 48 kHz. The sound device calls Mix on its own thread, or whoever wants
// the samples. Every change of loudness is smoothed, so nothing clicks, and a limiter keeps the sum below
// full scale.
class Mixer {
public:
    static constexpr int rate = 48000;
    static constexpr int mostVoices = 64; // beyond that the softest ends

    struct Playing {
        float left = 1, right = 1; // loudness, 1 as recorded
        float pitch = 1;           // 2 is twice as fast and an octave up
    };
    struct Start {
        Playing playing;
        double delay = 0; // seconds
        bool loop = false;
        SoundGroup group = SoundGroup::Sfx;
    };
    using Voice = uint64_t; // 0 is none

    Voice Play(std::shared_ptr<const Sound> sound, const Start& start);
    void Change(Voice voice, Playing playing);
    void Stop(Voice voice);
    bool IsPlaying(Voice voice) const; // also while it waits for its start

    float silentBelow = -80; // decibels; a group that is set to them, or to less, is not heard at all
    void SetDecibels(SoundGroup group, float decibels);
    float Decibels(SoundGroup group) const { return decibels[static_cast<int>(group)]; }

    void Mix(float* stereo, int frames);

private:
    // Work goes in short chunks; a limiter that sees one chunk ahead needs no more delay than that.
    static constexpr int chunkFrames = 64;
    using Chunk = std::array<float, 2 * chunkFrames>;
    struct Slot {
        Voice id = 0;
        std::shared_ptr<const Sound> sound;
        Playing playing;
        SoundGroup group = SoundGroup::Sfx;
        bool loop = false, isStopping = false, hasEnded = false;
        int64_t wait = 0;    // frames before it starts
        double position = 0; // in frames of the sound
        float left = 0, right = 0;
    };

    Slot* Find(Voice voice);
    const Slot* Find(Voice voice) const { return const_cast<Mixer*>(this)->Find(voice); }
    Slot* FreeSlot();
    void MixNextChunk();
    void AddSlot(Slot& slot, Chunk& chunk) const;
    void Limit(Chunk& next);

    mutable std::mutex mutex;
    std::array<Slot, mostVoices + 16> slots; // the rest fades out when there are too many
    Voice lastId = 0;
    std::array<float, soundGroups> decibels{}, groupGain{1, 1, 1};

    Chunk waiting{}, finished{};
    int finishedFrames = chunkFrames; // of the finished chunk, already handed out
    float waitingLimit = 1, limiterGain = 1;
};
