/*
 * Ties switches on a page to the player's settings. The base class shows what IsOn reads and hands
 * later changes to Choose, while each subclass knows just its own setting. Notifications and
 * replays are stored as what is turned off, so their values are reversed both ways.
 */
#include "screens/menus/PlayerToggles.h"

#include "profile/KoruPlayerSettings.h"
#include "social/Notifications.h"
#include "ui/widgets/SpriteButton.h"

DESCRIBED(PlayerToggle)
DESCRIBED(LeftHandToggleManager)
DESCRIBED(NotificationsToggleManager)
DESCRIBED(PublicProfileToggleManager)
DESCRIBED(ReplayToggleManager)

void PlayerToggle::OnEnabled() {
    // Set before subscribing, so that showing the stored value does not run Choose, which could
    // clear notifications.
    toggle->Set(IsOn(), true);
    changing = toggle->changed.Subscribe([this](bool isOn) { Choose(isOn); });
}

bool LeftHandToggleManager::IsOn() const {
    return KoruPlayerSettings::instance()->Model().handedness == ProtoModels::HandednessSettings::LeftHand;
}

void LeftHandToggleManager::Choose(bool isOn) {
    KoruPlayerSettings::instance()->model.Change([isOn](auto& player) {
        // Off always writes the right hand; IsOn takes everything but the left hand as off.
        player.handedness =
            isOn ? ProtoModels::HandednessSettings::LeftHand : ProtoModels::HandednessSettings::RightHand;
    });
}

bool NotificationsToggleManager::IsOn() const {
    return !KoruPlayerSettings::instance()->Model().notificationsOff;
}

void NotificationsToggleManager::Choose(bool isOn) {
    KoruPlayerSettings::instance()->model.Change([isOn](auto& player) { player.notificationsOff = !isOn; });
    // Switching off also drops what is already there; switching on brings nothing back here.
    if (!isOn) Notifications::instance()->ClearNotifications();
}

bool PublicProfileToggleManager::IsOn() const {
    return KoruPlayerSettings::instance()->isAvatarVisibleToOtherUsers();
}

void PublicProfileToggleManager::Choose(bool isOn) {
    KoruPlayerSettings::instance()->SetAvatarVisibleToOtherUsers(isOn);
}

bool ReplayToggleManager::IsOn() const { return !KoruPlayerSettings::instance()->Model().disableReplays; }

void ReplayToggleManager::Choose(bool isOn) {
    KoruPlayerSettings::instance()->model.Change([isOn](auto& player) { player.disableReplays = !isOn; });
}
