#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/widgets/UISlider.h"
#include "profile/KoruPlayerSettings.h"

class Label;
class SoundManager;

// A volume on the settings screen. It is heard at once and kept when the screen closes or the game is left.
class VolumeToggleManager : public Component {
public:
    Ref<Label> value;
    Ref<UISlider> slider;
    FIELDS(VolumeToggleManager, Component, value, slider)

    void UpdateValue();

protected:
    using Volume = float KoruPlayerSettings::PlayerModel::*;
    using Setter = void (SoundManager::*)(float);
    VolumeToggleManager(Volume volume, Setter setter) : volume(volume), setter(setter) {}

    void OnEnabled() override;
    void OnDisabled() override;
    void OnApplicationPause(bool paused) override;

private:
    void Keep() const;

    const Volume volume;
    const Setter setter;
    float chosen = 0; // when the window closes, the slider may go first
    Subscription changing;
};

// Plays something when the finger lets go, to hear the new level by.
class AudibleVolumeToggleManager : public VolumeToggleManager {
public:
    Ref<AudioSource> sound;
    FIELDS(AudibleVolumeToggleManager, VolumeToggleManager, sound)

    void OnDragFinished();

protected:
    using VolumeToggleManager::VolumeToggleManager;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Subscription finishing;
};

class MusicToggleManager : public VolumeToggleManager {
public:
    MusicToggleManager();
    FIELDS(MusicToggleManager, VolumeToggleManager)
};

class SfxToggleManager : public AudibleVolumeToggleManager {
public:
    SfxToggleManager();
    FIELDS(SfxToggleManager, AudibleVolumeToggleManager)
};

class CrowdToggleManager : public AudibleVolumeToggleManager {
public:
    CrowdToggleManager();
    FIELDS(CrowdToggleManager, AudibleVolumeToggleManager)
};
