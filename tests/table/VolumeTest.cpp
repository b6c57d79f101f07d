/*
 * Checks how volumes from 0 to 100 become decibels in the mixer, and how a slider changes the
 * effects volume. Player settings hold the stored values and SoundManager turns them into mixer
 * parameters. The slider acts on the label and the sound at once, while the stored setting waits
 * until its row is deactivated.
 */
#include "engine/TestGame.h"
#include "engine/widgets/Label.h"
#include "profile/SoundManager.h"
#include "profile/VolumeToggles.h"

#include <gtest/gtest.h>

TEST(Volume, BendsToDecibels) {
    TestGame game;
    struct Case {
        float shown, decibels;
    };
    // -5 and 130 lie outside the scale and give the same decibels as 0 and 100.
    for (const Case& c :
         {Case{-5, -30}, {0, -30}, {25, -25}, {50, -18.7f}, {75, -10.5f}, {100, 0}, {130, 0}}) {
        SoundManager::instance()->SetSfxVolume(c.shown);
        EXPECT_NEAR(*game.audio.GetParameter("sfxVol"), c.decibels, 0.05f) << c.shown;
    }
}

TEST(Volume, ASliderIsHeardAtOnceAndKeptWhenItCloses) {
    TestGame game;
    const auto& player = KoruPlayerSettings::instance()->Model();
    EXPECT_EQ(player.sfxVolume, 100); // a new player hears everything
    KoruPlayerSettings::instance()->model.Change([](auto& changed) {
        changed.musicVolume = 250;
        changed.ambientVolume = 40;
    });
    SoundManager::instance()->SetVolumesToDefault();
    EXPECT_EQ(*game.audio.GetParameter("musicVol"), 0);
    EXPECT_NEAR(*game.audio.GetParameter("crowdVol"), SoundManager::Decibels(40), 1e-4f);

    SceneObject& row = game.GetScene().Make("Effects");
    // Inactive while it is wired, so the toggle has its label, slider and sound when the row
    // wakes.
    row.SetActive(false);
    auto& label = row.Add<Label>();
    auto& slider = row.Add<UISlider>();
    auto& sample =
        row.Add<AudioSource>([](AudioSource& source) { source.clip = Sound::Load("ball-soft-1"); });
    row.Add<SfxToggleManager>([&](SfxToggleManager& toggle) {
        toggle.value = &label;
        toggle.slider = &slider;
        toggle.sound = &sample;
    });
    row.SetActive(true);
    EXPECT_EQ(label.Text(), "100");
    slider.SetValue(0);
    EXPECT_EQ(label.Text(), "Mute");
    std::vector<float> heard;
    game.audio.recording = &heard;
    sample.Play();
    game.Frame(0.1);
    // The floor of -30 dB would still let about 3% of the amplitude through, so Mute has to mean
    // real silence.
    EXPECT_EQ(std::ranges::max(heard), 0);
    game.audio.recording = nullptr;
    game.heard.clear();
    slider.SetValue(0.755f);
    // 0.755 is 75.5 on the scale: the label cuts off the half, the setting keeps it.
    EXPECT_EQ(label.Text(), "75");
    slider.dragFinished();
    EXPECT_EQ(game.heard.size(), 1);
    EXPECT_EQ(player.sfxVolume, 100);
    row.SetActive(false);
    EXPECT_FLOAT_EQ(player.sfxVolume, 75.5f);
}
