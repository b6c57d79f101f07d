#include "sounds/Wave.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace {

constexpr double pi = std::numbers::pi;

// Spreads a click over some milliseconds without colouring it.
void Diffuse(std::vector<float>& samples, size_t delay) {
    std::vector<float> line(delay);
    for (size_t i = 0; i < samples.size(); i++) {
        float& late = line[i % delay];
        const float in = samples[i] + 0.6f * late;
        samples[i] = late - 0.6f * in;
        late = in;
    }
}

double Pole(double hertz) { return std::exp(-2 * pi * hertz / sampleRate); }

} // namespace

Wave& Wave::Add(const Wave& other, double gain, double at) {
    const size_t start = static_cast<size_t>(std::max(0.0, at) * sampleRate);
    samples.resize(std::max(samples.size(), start + other.samples.size()));
    for (size_t i = 0; i < other.samples.size(); i++)
        samples[start + i] += static_cast<float>(other.samples[i] * gain);
    return *this;
}

Wave& Wave::Scale(double gain) {
    for (float& sample : samples)
        sample *= static_cast<float>(gain);
    return *this;
}

Wave& Wave::Shape(const std::function<double(double)>& gain) {
    for (size_t i = 0; i < samples.size(); i++)
        samples[i] *= static_cast<float>(gain(static_cast<double>(i) / sampleRate));
    return *this;
}

Wave& Wave::LowPass(double hertz) {
    const double pole = Pole(hertz);
    double low = 0;
    for (float& sample : samples)
        sample = static_cast<float>(low = sample + (low - sample) * pole);
    return *this;
}

Wave& Wave::HighPass(double hertz) {
    const double pole = Pole(hertz);
    double low = 0;
    for (float& sample : samples) {
        low = sample + (low - sample) * pole;
        sample -= static_cast<float>(low);
    }
    return *this;
}

Wave& Wave::BandPass(double hertz, double q) {
    const double angle = 2 * pi * hertz / sampleRate, alpha = std::sin(angle) / (2 * q);
    const double b = alpha / (1 + alpha), a1 = -2 * std::cos(angle) / (1 + alpha),
                 a2 = (1 - alpha) / (1 + alpha);
    double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
    for (float& sample : samples) {
        const double x = sample, y = b * (x - x2) - a1 * y1 - a2 * y2;
        x2 = x1, x1 = x;
        y2 = y1, y1 = y;
        sample = static_cast<float>(y);
    }
    return *this;
}

// The curve of the ear's sensitivity at low levels, averaged over the tenth of a second in which it adds up.
double Wave::Loudness() const {
    Wave heard = *this;
    heard.HighPass(20.6).HighPass(20.6).HighPass(107.7).HighPass(737.9).LowPass(12194).LowPass(12194);
    const double pole = std::exp(-1 / (0.1 * sampleRate));
    double power = 0, most = 1e-12;
    for (const float sample : heard.samples) {
        power = sample * sample + (power - sample * sample) * pole;
        most = std::max(most, power);
    }
    return 10 * std::log10(most) + 2;
}

Wave& Wave::SetLoudness(double decibels) { return Scale(std::pow(10, (decibels - Loudness()) / 20)); }

Wave& Wave::RoundPeaks() {
    constexpr float bend = 0.7f, rest = 0.97f - bend;
    for (float& sample : samples)
        if (const float over = std::abs(sample) - bend; over > 0)
            sample = std::copysign(bend + rest * std::tanh(over / rest), sample);
    return *this;
}

Wave& Wave::Finish(double fadeSeconds) {
    float peak = 0;
    for (const float sample : samples)
        peak = std::max(peak, std::abs(sample));
    const float unheard = peak * 1e-3f;
    while (!samples.empty() && std::abs(samples.back()) < unheard)
        samples.pop_back();
    const double end = Seconds();
    return Shape([=](double t) { return std::min(1.0, (end - t) / fadeSeconds); });
}

std::vector<float> InTwoChannels(const Wave& left, const Wave& right) {
    std::vector<float> both(2 * std::max(left.samples.size(), right.samples.size()));
    for (size_t i = 0; i < left.samples.size(); i++)
        both[2 * i] = left.samples[i];
    for (size_t i = 0; i < right.samples.size(); i++)
        both[2 * i + 1] = right.samples[i];
    return both;
}

Wave Noise(double seconds, Random& random) {
    Wave noise(seconds);
    for (float& sample : noise.samples)
        sample = random.Range(-1.0f, 1.0f);
    return noise;
}

Wave Contact(double seconds) {
    Wave force(seconds + 2 / sampleRate);
    double sum = 0;
    for (size_t i = 0; i < force.samples.size(); i++) {
        const double phase = static_cast<double>(i) / sampleRate / seconds;
        force.samples[i] = phase < 1 ? static_cast<float>(std::pow(std::sin(pi * phase), 1.5)) : 0;
        sum += force.samples[i];
    }
    return force.Scale(1 / sum); // a shorter touch passes on the same push
}

Wave Ring(const Wave& force, std::span<const Mode> modes, Random& random, double spread) {
    double longest = 0;
    for (const Mode& mode : modes)
        longest = std::max(longest, mode.decay);
    Wave sound(force.Seconds() + longest * 1.3);
    const auto forceAt = [&](size_t i) { return i < force.samples.size() ? force.samples[i] : 0; };
    for (const Mode& mode : modes) {
        const auto vary = [&] { return 1 + spread * random.Range(-1.0f, 1.0f); };
        const double angle = 2 * pi * mode.hertz * vary() / sampleRate;
        const double radius = std::pow(1e-3, 1 / (mode.decay * vary() * sampleRate));
        const double a1 = 2 * radius * std::cos(angle), a2 = -radius * radius;
        const double input = mode.gain * (1 + 5 * spread * random.Range(-1.0f, 1.0f)) / 2;
        double y1 = 0, y2 = 0;
        for (size_t i = 0; i < sound.samples.size(); i++) {
            const double change = forceAt(i) - forceAt(i - 2); // a steady push makes no sound
            const double y = change * input + a1 * y1 + a2 * y2;
            y2 = y1, y1 = y;
            sound.samples[i] += static_cast<float>(y);
        }
    }
    return sound;
}

// Eight echoes that feed one another, each duller with every turn.
Wave InRoom(Wave wave, double level, double seconds) {
    constexpr std::array<int, 8> delays{397, 521, 683, 797, 941, 1129, 1327, 1511};
    std::array<std::vector<double>, 8> lines;
    std::array<double, 8> dull{};
    for (size_t i = 0; i < 8; i++)
        lines[i].resize(delays[i]);
    Wave into = wave;
    into.samples.resize(into.samples.size() + 2000);
    std::vector<float> dry = into.HighPass(250).HighPass(250).samples; // small rooms have no bass
    for (const size_t delay : {113, 173, 241, 337})
        Diffuse(dry, delay);
    wave.samples.resize(wave.samples.size() + static_cast<size_t>(seconds * sampleRate));
    for (size_t n = 0; n < wave.samples.size(); n++) {
        std::array<double, 8> out;
        double sum = 0, heard = 0;
        for (size_t i = 0; i < 8; i++) {
            const double echo = lines[i][n % delays[i]] * std::pow(1e-3, delays[i] / (seconds * sampleRate));
            out[i] = dull[i] = echo + (dull[i] - echo) * 0.35;
            sum += out[i];
            heard += i % 2 ? out[i] : -out[i];
        }
        const double in = n < dry.size() ? dry[n] : 0;
        for (size_t i = 0; i < 8; i++)
            lines[i][n % delays[i]] = in + out[i] - sum / 4;
        wave.samples[n] += static_cast<float>(heard * level);
    }
    return wave;
}
