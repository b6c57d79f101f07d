/*
 * Holds sounds as 16-bit samples and converts them from and to WAV. Load looks in its map first,
 * then reads the file and passes it to Decode, which walks the chunks of the file and builds the
 * Sound. Both constructors end in the one that takes integers, which works out the frame count and
 * whether the ends are quiet enough to start or stop without a fade.
 */
#include "engine/audio/Sound.h"

#include "base/Log.h"
#include "engine/core/Application.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <map>

namespace {

// In 16-bit steps: 33 / 32768 is about a thousandth of full scale.
constexpr int rest = 33; // too soft a step to hear

bool IsAtRest(std::span<const int16_t> frame) {
    return std::ranges::all_of(frame, [](int16_t sample) { return std::abs(sample) < rest; });
}

std::vector<int16_t> InWholeSteps(std::span<const float> samples) {
    std::vector<int16_t> steps(samples.size());
    std::ranges::transform(samples, steps.begin(), [](float sample) {
        // Without the clamp, a sample of 1.5 would not fit into 16 bits. The factor maps 1 to
        // 32767 and -1 to -32767.
        return static_cast<int16_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767));
    });
    return steps;
}

// WAV files are little-endian, as are all machines that the game runs on.
template<class T> T Read(std::span<const uint8_t> bytes, size_t at) {
    T value{};
    // Past the end it gives 0, so a format chunk that is cut short fails the checks in Decode.
    if (at + sizeof value <= bytes.size()) std::memcpy(&value, &bytes[at], sizeof value);
    return value;
}
template<class T> void Append(Bytes& bytes, T value) {
    const auto* first = reinterpret_cast<const uint8_t*>(&value);
    bytes.insert(bytes.end(), first, first + sizeof value);
}
void AppendTag(Bytes& bytes, std::string_view tag) { bytes.insert(bytes.end(), tag.begin(), tag.end()); }
bool HasTag(std::span<const uint8_t> bytes, size_t at, std::string_view tag) {
    return at + 4 <= bytes.size() && std::memcmp(&bytes[at], tag.data(), 4) == 0;
}

} // namespace

Sound::Sound(std::string name, int rate, int channels, std::span<const float> samples)
    : Sound(std::move(name), rate, channels, InWholeSteps(samples)) {}

// The members are initialised in the order of their declaration, and the later ones need samples
// and frames. They read this->samples because the parameter has been moved from by then. The
// channels must not be 0.
Sound::Sound(std::string name, int rate, int channels, std::vector<int16_t> samples)
    : name(std::move(name)), rate(rate), channels(channels), samples(std::move(samples)),
      frames(this->samples.size() / channels),
      startsAtRest(frames == 0 || IsAtRest(std::span(this->samples).first(channels))),
      endsAtRest(frames == 0 || IsAtRest(std::span(this->samples).last(channels))) {}

std::shared_ptr<const Sound> Sound::Load(const std::string& name) {
    static std::map<Files::Path, std::shared_ptr<const Sound>> sounds;
    const Files::Path path = Application::AssetPath("sounds/" + name + ".wav");
    const auto known = sounds.find(path);
    if (known != sounds.end()) return known->second;

    std::string error = "not a WAV file with 16 bits";
    const std::optional<Bytes> file = Files::Read(path, &error);
    std::shared_ptr<const Sound> sound = file ? Decode(name, *file) : nullptr;
    if (!sound) Log::Warning("No sound \"" + name + "\": " + error);
    // A failure is kept as null too, so a missing sound is read and logged just once.
    return sounds[path] = sound;
}

std::unique_ptr<Sound> Sound::Decode(std::string name, std::span<const uint8_t> file) {
    if (!HasTag(file, 0, "RIFF") || !HasTag(file, 8, "WAVE")) return nullptr;
    int rate = 0, channels = 0;
    for (size_t at = 12; at + 8 <= file.size();) {
        const size_t start = at + 8, size = Read<uint32_t>(file, at + 4);
        if (HasTag(file, at, "fmt ")) {
            if (Read<uint16_t>(file, start) != 1 || Read<uint16_t>(file, start + 14) != 16) return nullptr;
            channels = Read<uint16_t>(file, start + 2);
            rate = static_cast<int>(Read<uint32_t>(file, start + 4));
        } else if (HasTag(file, at, "data")) {
            // This also refuses data that comes before its format, as channels is still 0 then.
            if (channels < 1 || channels > 2 || rate < 8000 || rate > 192000) return nullptr;
            // Takes no more than the file holds, and whole frames only: 10 bytes in stereo are 5
            // samples, of which 4 are kept.
            std::vector<int16_t> samples(std::min(size, file.size() - start) / 2 / channels * channels);
            std::memcpy(samples.data(), file.data() + start, 2 * samples.size());
            return std::make_unique<Sound>(std::move(name), rate, channels, std::move(samples));
        }
        // Chunks are padded to even length, so one of 5 bytes takes 6.
        at = start + size + size % 2;
    }
    return nullptr;
}

Bytes Sound::Encode() const {
    const uint32_t size = static_cast<uint32_t>(samples.size() * 2);
    Bytes file;
    AppendTag(file, "RIFF");
    // The size counts what follows this field: 4 bytes for WAVE, 24 for the format chunk, 8 for
    // the data header, then the samples.
    Append<uint32_t>(file, 36 + size);
    AppendTag(file, "WAVEfmt ");
    Append<uint32_t>(file, 16);
    Append<uint16_t>(file, 1);
    Append<uint16_t>(file, static_cast<uint16_t>(channels));
    Append<uint32_t>(file, rate);
    Append<uint32_t>(file, rate * channels * 2);
    Append<uint16_t>(file, static_cast<uint16_t>(channels * 2));
    Append<uint16_t>(file, 16);
    AppendTag(file, "data");
    Append<uint32_t>(file, size);
    for (const int16_t sample : samples)
        Append(file, sample);
    return file;
}
