/*
 * Ties each volume slider to a field of the player's record and a setter of SoundManager. Opening
 * loads the slider from the record, each move updates label and sound, and closing or pausing
 * writes the value back. The derived toggles only choose the field and setter, and some add a test
 * sound.
 */
#include "profile/VolumeToggles.h"

#include "foundation/localisation/L10NString.h"
#include "profile/SoundManager.h"

#include <cmath>

DESCRIBED(VolumeToggleManager)
DESCRIBED(AudibleVolumeToggleManager)
DESCRIBED(MusicToggleManager)
DESCRIBED(SfxToggleManager)
DESCRIBED(CrowdToggleManager)

void VolumeToggleManager::OnEnabled() {
    const float kept = KoruPlayerSettings::instance()->Model().*volume;
    // Set before subscribing, so that loading doesn't count as a move. UpdateValue is then called
    // by hand to fill label, sound and chosen, which Keep relies on.
    slider->SetValue(Clamp01(kept / SoundManager::maxHumanReadable));
    changing = slider->changed.Subscribe([this](float) { UpdateValue(); });
    UpdateValue();
}

void VolumeToggleManager::UpdateValue() {
    chosen = SoundManager::maxHumanReadable * slider->Value();
    // Label and sound get the whole number, chosen keeps the fraction: 37.9 shows and plays as 37,
    // and 0.6 is already mute.
    const int shown = static_cast<int>(chosen);
    Loc::ChangeText(value, shown == 0 ? Loc::Str("mute").ToTitle() : Loc::StrNotLoc(std::to_string(shown)));
    (SoundManager::instance()->*setter)(static_cast<float>(shown));
}

void VolumeToggleManager::OnDisabled() {
    // Let go of the slider before saving, so that its own closing can't alter chosen.
    changing = {};
    Keep();
}

void VolumeToggleManager::OnApplicationPause(bool paused) {
    if (paused) Keep();
}

// Who only looks has changed nothing: another device would take that for a newer save.
void VolumeToggleManager::Keep() const {
    auto& model = KoruPlayerSettings::instance()->model;
    // Less than half a step is no change: from 40, a value of 40.3 isn't saved, but 40.5 is.
    if (std::abs((*model).*volume - chosen) < 0.5f) return;
    model.Change([&](KoruPlayerSettings::PlayerModel& player) { player.*volume = chosen; });
}

void AudibleVolumeToggleManager::OnEnabled() {
    VolumeToggleManager::OnEnabled();
    finishing = slider->dragFinished.Subscribe([this] { OnDragFinished(); });
}

void AudibleVolumeToggleManager::OnDragFinished() {
    if (sound) sound->Play();
}

void AudibleVolumeToggleManager::OnDisabled() {
    // Undone in the reverse order of OnEnabled; the base then saves.
    finishing = {};
    VolumeToggleManager::OnDisabled();
}

MusicToggleManager::MusicToggleManager()
    : VolumeToggleManager(&KoruPlayerSettings::PlayerModel::musicVolume, &SoundManager::SetMusicVolume) {}
SfxToggleManager::SfxToggleManager()
    : AudibleVolumeToggleManager(&KoruPlayerSettings::PlayerModel::sfxVolume, &SoundManager::SetSfxVolume) {}
CrowdToggleManager::CrowdToggleManager()
    : AudibleVolumeToggleManager(&KoruPlayerSettings::PlayerModel::ambientVolume,
                                 &SoundManager::SetCrowdVolume) {}
