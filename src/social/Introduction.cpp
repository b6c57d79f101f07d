/*
 * Gathers rating, name and country from three singletons into a value of its own, so later changes
 * of the profile do not reach an Introduction already made.
 */
#include "social/Introduction.h"

#include "engine/text/Casing.h"
#include "foundation/core/GameConstants.h"
#include "profile/KoruPlayerSettings.h"
#include "social/FriendProfilesManager.h"

Introduction Introduction::OfPlayer() {
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    const auto& country = GameConstants::Instance().CountryForFlag(player.Model().flag);
    return {player.GetDisplayEloRating(), FriendProfilesManager::instance()->PlayerName(),
            Text::Lower(country.countryName)};
}
