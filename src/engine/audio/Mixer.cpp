/*
 * Mixes all playing voices into stereo chunks of 64 frames. Play, Change and Stop only write to
 * the slots, under the mutex that Mix holds as well, so they take effect with the next chunk that
 * is mixed. Mix hands out the finished chunk; once that is used up, MixNextChunk sums the slots
 * and Limit turns the waiting chunk into the finished one. The output is therefore one chunk late,
 * 64 / 48000 or about 1.3 ms, and begins with a chunk of silence.
 */
#include "engine/audio/Mixer.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float silence = 1e-4f;
constexpr float ceiling = 0.97f;
constexpr float approach = 0.5f;   // of the way to a new loudness, in each chunk
// These are 16 chunks, and halving a loudness of 1 sixteen times leaves about 0.000015, well under
// silence.
constexpr int fadeFrames = 1024;   // after that it has arrived
constexpr float recovery = 0.016f; // of the limiter, in each chunk: about a twelfth of a second

// Between samples 1 and 2, through all four.
float Interpolate(float s0, float s1, float s2, float s3, float t) {
    // The curve passes through s1 at t = 0 and s2 at t = 1. Its slope at each end comes from the
    // neighbours on both sides, so successive pieces join without a kink.
    const float slope = 0.5f * (s2 - s0);
    const float c2 = s0 - 2.5f * s1 + 2 * s2 - 0.5f * s3;
    const float c3 = 0.5f * (s3 - s0) + 1.5f * (s1 - s2);
    return ((c3 * t + c2) * t + slope) * t + s1;
}

float SampleAt(const Sound& sound, double position, int channel, bool loop) {
    const auto whole = static_cast<int64_t>(position);
    const auto frames = static_cast<int64_t>(sound.frames);
    const auto at = [&](int64_t frame) {
        // Interpolation reaches one frame back and two ahead. In a loop of 100 frames, frame -1
        // becomes 99 and frame 101 becomes 1; without a loop there is silence outside.
        if (loop)
            frame = (frame + frames) % frames;
        else if (frame < 0 || frame >= frames)
            return 0.0f;
        return sound.samples[frame * sound.channels + channel] / 32768.0f;
    };
    const auto between = static_cast<float>(position - static_cast<double>(whole));
    if (between == 0) return at(whole);
    return Interpolate(at(whole - 1), at(whole), at(whole + 1), at(whole + 2), between);
}

} // namespace

Mixer::Voice Mixer::Play(std::shared_ptr<const Sound> sound, const Start& start) {
    if (!sound || sound->frames == 0) return 0;
    const std::scoped_lock lock(mutex);
    Slot* slot = FreeSlot();
    if (!slot) return 0;
    *slot = {};
    slot->id = ++lastId;
    slot->sound = std::move(sound);
    slot->playing = start.playing;
    slot->group = start.group;
    slot->loop = start.loop;
    slot->wait = std::llround(std::max(0.0, start.delay) * rate);
    // At rest the first sample can come at full loudness, which keeps a sharp attack. Otherwise
    // left and right stay 0 and AddSlot raises them.
    if (slot->sound->startsAtRest) {
        const float gain = groupGain[static_cast<int>(start.group)];
        slot->left = start.playing.left * gain;
        slot->right = start.playing.right * gain;
    }
    return slot->id;
}

// Needs the mutex held. With 64 active voices the softest one that does not loop starts to fade,
// while the new voice takes one of the spare slots. Null when no slot is empty, and then Play
// returns 0.
Mixer::Slot* Mixer::FreeSlot() {
    int active = 0;
    Slot* free = nullptr;
    Slot* softest = nullptr;
    for (Slot& slot : slots) {
        if (slot.hasEnded) slot = {}; // memory is freed here, not on the device's thread
        if (slot.id == 0) {
            free = &slot;
        } else if (!slot.isStopping) {
            active++;
            const auto loudness = [](const Slot& s) { return s.left + s.right; };
            if (!slot.loop && (!softest || loudness(slot) < loudness(*softest))) softest = &slot;
        }
    }
    if (active >= mostVoices && softest) softest->isStopping = true;
    return free;
}

Mixer::Slot* Mixer::Find(Voice voice) {
    // Empty slots have id 0, so a search for voice 0 would find one of them.
    const auto found = voice ? std::ranges::find(slots, voice, &Slot::id) : slots.end();
    // A fading voice already counts as gone: Change no longer reaches it and IsPlaying says false.
    return found == slots.end() || found->hasEnded || found->isStopping ? nullptr : &*found;
}

void Mixer::Change(Voice voice, Playing playing) {
    const std::scoped_lock lock(mutex);
    if (Slot* slot = Find(voice)) slot->playing = playing;
}

void Mixer::Stop(Voice voice) {
    const std::scoped_lock lock(mutex);
    if (Slot* slot = Find(voice)) slot->isStopping = true;
}

bool Mixer::IsPlaying(Voice voice) const {
    const std::scoped_lock lock(mutex);
    return Find(voice);
}

void Mixer::SetDecibels(SoundGroup group, float value) {
    const std::scoped_lock lock(mutex);
    decibels[static_cast<int>(group)] = value;
    // 0 decibels give 1 and -20 give 0.1.
    groupGain[static_cast<int>(group)] = value <= silentBelow ? 0 : std::pow(10.0f, value / 20);
}

void Mixer::Mix(float* stereo, int frames) {
    const std::scoped_lock lock(mutex);
    while (frames > 0) {
        if (finishedFrames == chunkFrames) MixNextChunk();
        // If the first call asks for 100 frames, it takes 64 and then 36 of the next chunk; the
        // other 28 wait for the following call.
        const int count = std::min(frames, chunkFrames - finishedFrames);
        std::copy_n(&finished[2 * finishedFrames], 2 * count, stereo);
        finishedFrames += count;
        stereo += 2 * count;
        frames -= count;
    }
}

void Mixer::MixNextChunk() {
    Chunk next{};
    for (Slot& slot : slots)
        if (slot.id && !slot.hasEnded) AddSlot(slot, next);
    Limit(next);
    finishedFrames = 0;
}

void Mixer::AddSlot(Slot& slot, Chunk& chunk) const {
    // A wait of 100 frames skips one whole chunk, then begins at frame 36 of the next.
    const int first = static_cast<int>(std::min<int64_t>(slot.wait, chunkFrames));
    slot.wait -= first;
    if (slot.isStopping && slot.wait > 0) slot.hasEnded = true;
    if (first == chunkFrames) return;

    const Sound& sound = *slot.sound;
    // A sound at 24000 Hz with pitch 2 advances 0.5 * 2 = 1 of its frames per output frame. The
    // lower bound on pitch keeps the position moving, so that a voice can reach its end.
    const double step = static_cast<double>(sound.rate) / rate * std::max(slot.playing.pitch, 0.01f);
    const auto length = static_cast<double>(sound.frames);
    const bool fades =
        slot.isStopping || (!slot.loop && !sound.endsAtRest && slot.position + fadeFrames * step > length);
    const float group = fades ? 0 : groupGain[static_cast<int>(slot.group)];
    const float toLeft = (slot.playing.left * group - slot.left) * approach / chunkFrames;
    const float toRight = (slot.playing.right * group - slot.right) * approach / chunkFrames;

    for (int i = first; i < chunkFrames; i++) {
        const float left = SampleAt(sound, slot.position, 0, slot.loop);
        const float right = sound.channels == 2 ? SampleAt(sound, slot.position, 1, slot.loop) : left;
        chunk[2 * i] += left * slot.left;
        chunk[2 * i + 1] += right * slot.right;
        slot.left += toLeft;
        slot.right += toRight;
        slot.position += step;
        if (slot.position < length) continue;
        if (!slot.loop) {
            slot.hasEnded = true;
            return;
        }
        // Subtracting, rather than setting 0, keeps the fraction, so the loop does not slip in
        // time.
        slot.position -= length;
    }
    if (slot.isStopping && slot.left < silence && slot.right < silence) slot.hasEnded = true;
}

// Within a chunk the gain moves between two values that both suit it.
void Mixer::Limit(Chunk& next) {
    // Starting from the ceiling leaves quieter chunks at a limit of 1; a peak of 1.94 gives 0.5.
    float peak = ceiling;
    for (const float sample : next)
        peak = std::max(peak, std::abs(sample));
    const float nextLimit = ceiling / peak;
    const float recovered = limiterGain + (1 - limiterGain) * recovery;
    // The last target already respected the chunk that now waits, and so does this one, which
    // keeps the whole ramp between them under the ceiling. Taking the next chunk into account
    // lowers the gain before its peak arrives.
    const float target = std::min({waitingLimit, nextLimit, recovered});
    for (int i = 0; i < chunkFrames; i++) {
        const float gain = limiterGain + (target - limiterGain) * static_cast<float>(i) / chunkFrames;
        finished[2 * i] = waiting[2 * i] * gain;
        finished[2 * i + 1] = waiting[2 * i + 1] * gain;
    }
    waiting = next;
    waitingLimit = nextLimit;
    limiterGain = target;
}
