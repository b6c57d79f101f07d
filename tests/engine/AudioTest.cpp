/*
 * Listens to what the mixer puts out and measures it. The fixture writes two sine tones as sound
 * files and has the game's audio record into a buffer; a test plays something, steps the game by
 * frames and then looks at the loudest sample or the largest jump. The last test leaves the mixer
 * out and examines the sounds that ship with the game.
 */
#include "engine/TestGame.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Camera.h"

#include <SDL.h>
#include <cmath>
#include <gmock/gmock.h>

namespace {

// A game whose only sounds are a high tone, and a low one that begins and ends in the middle of a wave.
struct AudioTest : testing::Test {
    TestFolder assets;
    TestGame game{assets.path};
    AudioSource& source = game.GetScene().Make("source").Add<AudioSource>();
    std::vector<float> out;

    AudioTest() {
        // The high tone holds 2000 * 0.5 = 1000 whole waves, so it begins and ends near zero. The
        // low one begins at 0.5 * sin(1.5), about 0.5, and stops after 6.06 waves, again near its
        // crest.
        Write("high", 2000, 0.5, 0);
        Write("low", 60, 0.101, 1.5);
        source.isPlaced = false;
        game.audio.recording = &out;
    }
    void Write(const std::string& name, double hertz, double seconds, double phase) {
        std::vector<float> samples(static_cast<size_t>(seconds * 48000));
        // The amplitude is 0.5, the peak to expect at full volume. A wave of 2000 hertz takes 24
        // samples, and the sixth falls on its crest, so the peak is really met.
        for (size_t i = 0; i < samples.size(); i++)
            samples[i] = static_cast<float>(0.5 * std::sin(phase + i * hertz / 48000 * 6.283185307));
        const Sound sound(name, 48000, 1, std::move(samples));
        EXPECT_TRUE(Files::WriteAtomically(assets.path / "sounds" / (name + ".wav"), sound.Encode()));
    }
    // The loudest sample, in both ears, of what came out since the last call.
    std::pair<float, float> Peak() {
        float left = 0, right = 0;
        for (size_t i = 0; i + 1 < out.size(); i += 2) {
            left = std::max(left, std::abs(out[i]));
            right = std::max(right, std::abs(out[i + 1]));
        }
        // Emptying the buffer starts the next measurement; a bare call of Peak() therefore throws
        // away what has sounded so far.
        out.clear();
        return {left, right};
    }
    // Left and right alternate, so the sample before in the same ear is two places back. The
    // buffer is kept, and Peak() can still be asked afterwards.
    float LargestStep() const {
        float step = 0;
        for (size_t i = 2; i < out.size(); i++)
            step = std::max(step, std::abs(out[i] - out[i - 2]));
        return step;
    }
};

TEST_F(AudioTest, OneShotsOfOneSourceSoundTogether) {
    for (int i = 0; i < 3; i++)
        source.PlayOneShot("high", 0.5f);
    game.Frame(0.1);
    EXPECT_NEAR(Peak().first, 3 * 0.25f, 0.01f);
    // 0.6 seconds in all outlast the half second of the tone. The rest is thrown away, and the
    // next frame must be silent.
    game.Frame(0.5);
    Peak();
    game.Frame();
    EXPECT_EQ(Peak().first, 0);
    ASSERT_EQ(game.heard.size(), 3);
    EXPECT_EQ(game.heard[2].clip, "high");
    EXPECT_EQ(game.heard[2].volume, 0.5f);
}

TEST_F(AudioTest, AGroupActsOnWhatAlreadySounds) {
    source.clip = Sound::Load("high");
    source.loop = true;
    source.Play();
    game.Frame(0.2);
    // The values act as decibels: -80 leaves 0.5 * 0.0001, below the limit of 1e-4, and -20 leaves
    // 0.5 * 0.1 = 0.05. The short frame after each change keeps the passage between the levels out
    // of the measurement.
    ASSERT_TRUE(game.audio.SetParameter("sfxVol", -80));
    game.Frame(0.05);
    Peak();
    game.Frame(1);
    EXPECT_LT(Peak().first, 1e-4f);
    EXPECT_TRUE(game.audio.SetParameter("sfxVol", -20));
    game.Frame(0.05);
    Peak();
    game.Frame(1); // the loop is twice as short
    EXPECT_NEAR(Peak().first, 0.05f, 0.001f);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_FALSE(game.audio.SetParameter("hornVol", 0));
}

TEST_F(AudioTest, NothingClicks) {
    // The buffer is not emptied before the end, so one measurement covers every start, stop, loop,
    // change of volume and switching off. A bare cut near the crest would jump by almost 0.5.
    source.PlayOneShot("low"); // begins and ends far from zero
    game.Frame(0.2);
    source.clip = Sound::Load("low");
    source.loop = true;
    source.Play(0.05f);
    game.Frame(0.09);
    source.volume = 0.2f;
    game.Frame(0.01);
    source.GetScene().Find("source")->SetActive(false);
    game.Frame(0.1);
    source.GetScene().Find("source")->SetActive(true);
    source.PlayOneShot("low");
    game.Frame(0.05);
    source.Stop();
    game.Frame(0.1);
    EXPECT_LT(LargestStep(), 0.01f); // the wave itself steps by 0.004
    // Silence would pass the check for steps too, so the tone must also have been loud.
    EXPECT_GT(Peak().first, 0.4f);
}

TEST_F(AudioTest, ManyAtOnceAreHeldBelowFullScale) {
    // Added up plainly, 100 tones of 0.5 would reach 50.
    for (int i = 0; i < 100; i++)
        source.PlayOneShot("high");
    game.Frame(0.3);
    const auto [left, right] = Peak();
    EXPECT_GT(left, 0.9f);
    EXPECT_LT(left, 1);
    EXPECT_EQ(left, right);
}

TEST_F(AudioTest, DistanceAndSideAreThoseOfTheMainCamera) {
    game.GetScene().Make("camera").Add<Camera>();
    source.isPlaced = true;
    const auto at = [&](Vector3 position) {
        source.GetTransform().SetPosition(position);
        source.PlayOneShot("high");
        // Longer than the tone, so that each shot is over before the next is measured.
        game.Frame(0.6);
        return Peak();
    };
    const auto near = at({0, 0, 1}), far = at({0, 0, 4}), right = at({2, 0, 2});
    // Loudness falls with distance: 0.5 at 1 and 0.5 / 4 = 0.125 at 4. A sound at the right is
    // louder in the right ear but not gone from the left.
    EXPECT_NEAR(near.first, 0.5f, 0.01f);
    EXPECT_NEAR(far.first, 0.125f, 0.01f);
    EXPECT_NEAR(far.first, far.second, 1e-4f);
    EXPECT_GT(right.second, 1.5f * right.first);
    EXPECT_GT(right.first, 0);
    EXPECT_EQ(game.heard[2].position, (Vector3{2, 0, 2}));
}

TEST_F(AudioTest, AMissingOrBrokenSoundIsSilentAndSaidOnce) {
    // Both sizes in the header claim 4294967295 bytes, and nothing follows them.
    ASSERT_TRUE(Files::WriteTextAtomically(assets.path / "sounds/broken.wav",
                                           "RIFF\xff\xff\xff\xffWAVEdata\xff\xff\xff\xff"));
    Log::Capture log;
    for (int i = 0; i < 2; i++) {
        source.PlayOneShot("missing");
        source.PlayOneShot("broken");
    }
    game.Frame(0.1);
    EXPECT_EQ(Peak().first, 0);
    EXPECT_TRUE(game.heard.empty());
    // Each name was asked for twice, but only one line for each may be logged.
    EXPECT_EQ(std::ranges::count(log.lines, '\n'), 2) << log.lines;
}

TEST_F(AudioTest, ADeviceThatIsFoundLaterIsUsed) {
    SDL_SetHint(SDL_HINT_AUDIODRIVER, "none such");
    // Declared before the audio that records into it, so it is destroyed after it.
    std::vector<float> unheard;
    Audio audio(Audio::Output::Device);
    audio.recording = &unheard;
    game.app.AddPart(audio);
    game.Frame(0.1);
    EXPECT_FALSE(unheard.empty());   // it runs on in silence
    while (audio.IsAwaitingDevice()) // which reads the name that is about to change
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
    SDL_Event found{};
    found.type = SDL_AUDIODEVICEADDED;
    SDL_PushEvent(&found);
    const auto isSilent = [&] { // else the device asks for its sound itself
        unheard.clear();
        game.Frame(0.1);
        return !unheard.empty();
    };
    // Waits up to 500 rounds of at least 10 milliseconds for the device to take over.
    for (int i = 0; i < 500 && isSilent(); i++)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_FALSE(isSilent());
    SDL_SetHint(SDL_HINT_AUDIODRIVER, nullptr);
}

TEST(ShippedSounds, BeginAndEndInSilenceAndAreNeverCut) {
    int count = 0;
    for (const auto& entry : std::filesystem::directory_iterator(Application::ShippedAssets() / "sounds")) {
        const auto sound = Sound::Decode(entry.path().stem(), Files::Read(entry.path()).value_or(Bytes()));
        ASSERT_TRUE(sound) << entry;
        const bool isLoop = sound->name == "room" || sound->name == "night";
        EXPECT_TRUE(isLoop || (sound->startsAtRest && sound->endsAtRest)) << entry;
        const auto [low, high] = std::ranges::minmax(sound->samples);
        // Negated as an int, so that even -32768 has its positive counterpart.
        const int loudest = std::max(-low, int{high});
        // A peak at the very end of the 16-bit range would be a sign of cut waves; one below 0.004
        // of it could hardly be heard.
        EXPECT_LT(loudest, 0.999 * 32768) << entry;
        EXPECT_GT(loudest, 0.004 * 32768) << entry;
        count++;
    }
    EXPECT_GT(count, 100);
}

} // namespace
